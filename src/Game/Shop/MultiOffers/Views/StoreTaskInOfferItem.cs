using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A section that can be earned by a task. It shows the task and its progress instead of a price.</summary>
public sealed class StoreTaskInOfferItem : StoreMultiOfferItem
{
    private const int MAX_DIGITS = 3;

    /// <summary>Covers the price until the task is done.</summary>
    [SceneData] internal Component taskPanel = null!;
    [SceneData] internal Label descriptionText = null!, progressText = null!;
    [SceneData] internal fillAnimation progressBar = null!;

    /// <summary>Raised when the player's actions begin to count for the task, or don't count yet.</summary>
    public readonly SceneEvent OnTaskProgressUnlocked = new(), OnTaskProgressLocked = new();

    /// <summary>Raised when the task is done before its section opens.</summary>
    public readonly SceneEvent OnTaskProgressCompleted = new();

    public readonly SceneEvent OnTaskBecomesClaimable = new();

    private bool isTask;
    private TaskInOfferState state;

    public enum TaskInOfferState
    {
        /// <summary>The section isn't open, and the player's actions don't count yet.</summary>
        LockedProgress,

        /// <summary>The section isn't open, but the player's actions count already.</summary>
        UnlockedProgress,
        UnlockedProgressCompleted,

        /// <summary>The section is open, and the task isn't done.</summary>
        Active,
        ReadyToClaim,
        Claimed,
    }

    public override async Task RenderComponents(Dictionary<string, object?> iapItem)
    {
        isTask = Is(iapItem, "is_task");
        await base.RenderComponents(iapItem);
        ShowProgress(iapItem);
        Enter(FindState(iapItem));
    }

    public void UpdateTaskProgress(Dictionary<string, object?> iapItem)
    {
        if (!isTask || IsPermanentlyBlocked || itemUsages > 0)
            return;

        ShowProgress(iapItem);
        TaskInOfferState before = state, now = FindState(iapItem);

        // A locked section changes its state only when <see cref="ShowUnlocking"/> removes the padlock.
        if (IsLocked && now is TaskInOfferState.Active or TaskInOfferState.ReadyToClaim)
            now = Is(iapItem, "task_is_completed") ? TaskInOfferState.UnlockedProgressCompleted : before;
        if (now != before)
            Enter(now);
        if (now == TaskInOfferState.ReadyToClaim && before != now)
            OnTaskBecomesClaimable.Raise();
    }

    public override async Task ShowUnlocking()
    {
        if (IsPermanentlyBlocked)
            return;

        await base.ShowUnlocking();
        if (!isTask)
            return;

        bool isDone = state is TaskInOfferState.UnlockedProgressCompleted or TaskInOfferState.ReadyToClaim;
        Enter(isDone ? TaskInOfferState.ReadyToClaim : TaskInOfferState.Active);
        if (isDone)
            OnTaskBecomesClaimable.Raise();
    }

    protected override IReadOnlyList<Dictionary<string, object?>>? FindPictures(Dictionary<string, object?> iapItem) =>
        iapItem.GetValueOrDefault("task_images") as IReadOnlyList<Dictionary<string, object?>> ?? base.FindPictures(iapItem);

    private static bool Is(Dictionary<string, object?> iapItem, string key) => iapItem.GetValueOrDefault(key) is true;

    private static TaskInOfferState FindState(Dictionary<string, object?> iapItem) =>
        (Is(iapItem, "task_is_claimed"), Is(iapItem, "task_is_step_reached"), Is(iapItem, "task_is_completed"), Is(iapItem, "task_is_locked")) switch
        {
            (true, _, _, _) => TaskInOfferState.Claimed,
            (_, true, true, _) => TaskInOfferState.ReadyToClaim,
            (_, true, _, _) => TaskInOfferState.Active,
            (_, _, _, true) => TaskInOfferState.LockedProgress,
            (_, _, true, _) => TaskInOfferState.UnlockedProgressCompleted,
            _ => TaskInOfferState.UnlockedProgress,
        };

    private void Enter(TaskInOfferState next)
    {
        state = next;
        taskPanel.SceneObject.SetActive(isTask && state is not (TaskInOfferState.ReadyToClaim or TaskInOfferState.Claimed));
        if (!isTask)
            return;

        plainButton?.SceneObject.SetActive(state == TaskInOfferState.ReadyToClaim);
        (state == TaskInOfferState.LockedProgress ? OnTaskProgressLocked : OnTaskProgressUnlocked).Raise();
        if (state == TaskInOfferState.UnlockedProgressCompleted)
            OnTaskProgressCompleted.Raise();
    }

    private void ShowProgress(Dictionary<string, object?> iapItem)
    {
        if (!isTask)
            return;

        descriptionText.Text = iapItem.GetValueOrDefault("task_description") as string ?? "";
        long score = Read("task_score"), goal = Read("task_goal");
        progressText.Text = $"{Format(score)}/{Format(goal)}";
        progressBar.Set(score, goal);

        long Read(string key) => Convert.ToInt64(iapItem.GetValueOrDefault(key) ?? 0L, CultureInfo.InvariantCulture);
        static string Format(long amount) => Conversion.FormatNumber(amount, NumberFormat.Billion, MAX_DIGITS);
    }
}
