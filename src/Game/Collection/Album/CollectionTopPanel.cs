namespace Kestrane.Ombrix;

/// <summary>The progress towards the prize for the full album, and the time left.</summary>
public sealed class CollectionTopPanel : Component
{
    [SceneData] internal GaeBar gaeBar = null!;
    [SceneData] internal PrizePanel prizePanel = null!;
    [SceneData] internal Timer timeLeftTimer = null!;

    public GaeBar GaeBar => gaeBar;

    /// <param name="endTime">Local time. If null, the countdown doesn't change.</param>
    public Task Render(DateTime? endTime, IReadOnlyDictionary<string, object?> prizes)
    {
        if (endTime is { } end)
            timeLeftTimer.StartTimer(end);
        return prizePanel.Render(prizes);
    }

    public void Reset(IReadOnlyDictionary<string, object?> albumCompletePrizes) =>
        prizePanel.Render(albumCompletePrizes).Forget("Showing the album's prize");
}
