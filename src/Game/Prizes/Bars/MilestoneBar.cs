namespace Kestrane.Ombrix;

/// <summary>A marker on a bar, with prizes of its own.</summary>
public sealed class MilestoneBar : Component
{
    [SceneData] internal PrizePanel prizePanel = null!;

    /// <summary>Stands at the marker's place along the bar.</summary>
    [SceneData] internal Rect milestonePrizeHolder = null!;
    [SceneData] internal CanvasGroup group = null!;

    /// <summary>Seconds that the bar leaves to it once it was reached.</summary>
    [SceneData] internal float completeDelay;

    public readonly SceneEvent OnMilestoneCompleted = new(), OnNotCompleted = new();

    public int Goal { get; private set; }
    public float CompleteDelay => completeDelay;

    /// <param name="share">Of the way, where it stands.</param>
    /// <param name="showCompleted">One that was reached already stays, and says so.</param>
    public async Task Render(MilestoneBarData data, float share, long score, bool showCompleted)
    {
        Goal = data.goal;
        milestonePrizeHolder.Show();
        Place(share);
        if (data.prizes != null)
            await prizePanel.Render(data.prizes);

        if (score < Goal)
            OnNotCompleted.Raise();
        else if (showCompleted)
            Complete();
        else
            Close();
    }

    public void Complete() => OnMilestoneCompleted.Raise();

    public void Close()
    {
        prizePanel.CloseAllPrizes();
        milestonePrizeHolder.Hide();
    }

    /// <summary>At both ends of the bar it stays within.</summary>
    private void Place(float share)
    {
        Rect holder = milestonePrizeHolder;
        holder.AnchorMin = holder.AnchorMin with { X = share };
        holder.AnchorMax = holder.AnchorMax with { X = share };
        holder.Pivot = holder.Pivot with { X = share };
    }
}
