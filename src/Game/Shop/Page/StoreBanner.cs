namespace Kestrane.Ombrix;

/// <summary>A thing for sale that is there for a while only, and says for how long. With a pack in it, it can be asked about.</summary>
public sealed class StoreBanner : StoreItem
{
    [SceneData] internal Timer timer = null!;

    public override async Task Render(Dictionary<string, object?> iapItem)
    {
        infoButton?.SceneObject.SetActive(((Dictionary<string, object?>)iapItem["prizes"]!).ContainsKey("PackTicket"));
        await base.Render(iapItem);
        if (iapItem["seconds_remaining"] is > 0 and int seconds)
            timer.StartTimer(seconds);
    }
}
