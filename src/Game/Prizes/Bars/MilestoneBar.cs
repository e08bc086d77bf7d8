namespace Kestrane.Ombrix;

/// <summary>A marker on a bar, with prizes of its own.</summary>
public sealed class MilestoneBar : Component
{
    [SceneData] internal PrizePanel prizePanel = null!;

    /// <summary>Stands at the marker's place along the bar.</summary>
    [SceneData] internal Rect milestonePrizeHolder = null!;
    [SceneData] internal CanvasGroup group = null!;

    /// <summary>Seconds for which the bar pauses after it has reached the marker.</summary>
    [SceneData] internal float completeDelay;

    public readonly SceneEvent OnMilestoneCompleted = new(), OnNotCompleted = new();

    public int Goal { get; private set; }
    public float CompleteDelay => completeDelay;

    /// <param name="share">The marker's place, as a share of the bar.</param>
    /// <param name="showCompleted">Whether the marker stays visible when it was reached already.</param>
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

    /// <summary>At both ends, the marker stays within the bar.</summary>
    private void Place(float share)
    {
        Rect holder = milestonePrizeHolder;
        holder.AnchorMin = holder.AnchorMin with { X = share };
        holder.AnchorMax = holder.AnchorMax with { X = share };
        holder.Pivot = holder.Pivot with { X = share };
    }
}
