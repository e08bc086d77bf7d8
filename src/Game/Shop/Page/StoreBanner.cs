namespace Kestrane.Ombrix;

/// <summary>A thing for sale that is there for a while only, and says for how long.</summary>
public sealed class StoreBanner : StoreItem
{
    [SceneData] internal Timer timer = null!;

    public override async Task Render(Dictionary<string, object?> iapItem)
    {
        await base.Render(iapItem);
        if (iapItem["seconds_remaining"] is > 0 and int seconds)
            timer.StartTimer(seconds);
    }
}
