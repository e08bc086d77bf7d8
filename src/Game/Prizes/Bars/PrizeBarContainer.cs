namespace Kestrane.Ombrix;

/// <summary>Several bars, each with an id of its own.</summary>
public sealed class PrizeBarContainer : Component
{
    [SceneData] internal List<PrizeBar> prizeBars = [];

    /// <summary>Renders the bars one after the other. Bars that the map doesn't name stay as they are.</summary>
    public async Task Render(IReadOnlyDictionary<string, PrizeBarData> bars)
    {
        foreach (PrizeBar bar in prizeBars)
        {
            if (bars.TryGetValue(bar.Id, out PrizeBarData? data))
                await bar.Render(data.goal, data.amount, data.prizes, data.isLock);
        }
    }

    public PrizeBar? Find(string id) => prizeBars.Find(bar => bar.Id == id);
}
