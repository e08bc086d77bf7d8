namespace Kestrane.Ombrix;

/// <summary>The way to the album's grand prize, and the time that is left for it.</summary>
public sealed class CollectionTopPanel : Component
{
    [SceneData] internal GaeBar gaeBar = null!;
    [SceneData] internal PrizePanel prizePanel = null!;
    [SceneData] internal Timer timeLeftTimer = null!;

    public GaeBar GaeBar => gaeBar;

    /// <param name="endTime">Local time. Without one, the countdown stays as it was.</param>
    public Task Render(DateTime? endTime, IReadOnlyDictionary<string, object?> prizes)
    {
        if (endTime is { } end)
            timeLeftTimer.StartTimer(end);
        return prizePanel.Render(prizes);
    }

    public void Reset(IReadOnlyDictionary<string, object?> albumCompletePrizes) =>
        prizePanel.Render(albumCompletePrizes).Forget("Showing the album's prize");
}
