using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A piece that may be earned instead of paid: then it shows what has to be done for it, and how far that is.</summary>
public sealed class StoreTaskInOfferItem : StoreMultiOfferItem
{
    private const int MAX_DIGITS = 3;

    /// <summary>Stands where the price would be, until all is done.</summary>
    [SceneData] internal Component taskPanel = null!;
    [SceneData] internal Label descriptionText = null!, progressText = null!;
    [SceneData] internal fillAnimation progressBar = null!;

    /// <summary>All was done: it waits to be taken.</summary>
    public readonly SceneEvent OnTaskBecomesClaimable = new();

    private bool isTask, isDone;

    public override async Task RenderComponents(Dictionary<string, object?> iapItem)
    {
        isTask = iapItem.GetValueOrDefault("is_task") is true;
        await base.RenderComponents(iapItem);
        ShowProgress(iapItem);
    }

    /// <summary>The player may have done something for it meanwhile.</summary>
    public void UpdateTaskProgress(Dictionary<string, object?> iapItem)
    {
        if (!isTask || IsPermanentlyBlocked || itemUsages > 0)
            return;

        bool wasDone = isDone;
        ShowProgress(iapItem);
        if (isDone && !wasDone)
            OnTaskBecomesClaimable.Raise();
    }

    private void ShowProgress(Dictionary<string, object?> iapItem)
    {
        isDone = iapItem.GetValueOrDefault("task_is_completed") is true;
        taskPanel.SceneObject.SetActive(isTask && !isDone);
        if (!isTask)
            return;

        plainButton?.SceneObject.SetActive(isDone);
        descriptionText.Text = iapItem.GetValueOrDefault("task_description") as string ?? "";
        long score = Read("task_score"), goal = Read("task_goal");
        progressText.Text = $"{Format(score)}/{Format(goal)}";
        progressBar.Set(score, goal);

        long Read(string key) => Convert.ToInt64(iapItem.GetValueOrDefault(key) ?? 0L, CultureInfo.InvariantCulture);
        static string Format(long amount) => Conversion.FormatNumber(amount, NumberFormat.Billion, MAX_DIGITS);
    }
}
