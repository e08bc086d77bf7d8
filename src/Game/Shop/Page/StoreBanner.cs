namespace Kestrane.Ombrix;

/// <summary>An item that is sold for a limited time, with a timer. If it contains a card pack, it has an info button.</summary>
public sealed class StoreBanner : StoreItem
{
    [SceneData] internal Timer timer = null!;

    public override async Task Render(Dictionary<string, object?> iapItem)
    {
        infoButton?.SceneObject.SetActive(((Dictionary<string, object?>)iapItem["prizes"]!).ContainsKey("PackTicket"));
        await base.Render(iapItem);
        timer.StopTimer(hideTimer: true);
        if (iapItem.GetValueOrDefault("show_timer") is true && iapItem["seconds_remaining"] is > 0 and int seconds)
            timer.StartTimer(seconds);
    }
}
