using Kestrane.Ombrix;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Passes each link to the handler for its type, and queues its popup.</summary>
internal sealed class DeepLinkRouter : IFeature, IDisposable
{
    private readonly Dictionary<DeeplinkType, IDeepLinkHandler> handlers = [];
    private readonly DeepLinkPopupQueue popupQueue;
    private readonly LinkSenderManager senders;
    private readonly IHomeWidget? widget;
    private readonly GameHost host;

    public DeepLinkRouter(
        DeepLinkPopupQueue popupQueue, RewardLinkManager rewards, LinkSenderManager senders, WidgetDeepLinkManager widgets,
        AttributionManager attribution, PlatformServices platform, GameHost host)
    {
        (this.popupQueue, this.senders, this.host, widget) = (popupQueue, senders, host, platform.HomeWidget);
        foreach (IDeepLinkHandler handler in (IDeepLinkHandler[])[rewards, senders, widgets])
        {
            handlers.Add(handler.DeeplinkType, handler);
            popupQueue.Add(handler);
        }
        attribution.OnDeepLinkResolved += (destination, token) => Route(new(destination, token));
        widget?.OnTapped += RouteWidget;
    }

    public void Dispose() => widget?.OnTapped -= RouteWidget;

    public void OnSceneLoaded(Router router) => OnReturn();

    /// <summary>A link that was opened outside the game brings the player back to it.</summary>
    public void OnReturn()
    {
        if (LeftLink.Take(host) is { } link)
            Route(link);
    }

    private void RouteWidget(string token) => Route(new($"{DeeplinkType.widget}", token));

    public void Route(LinkAddress link)
    {
        if (!Enum.TryParse(link.Destination, out DeeplinkType type) || !Enum.IsDefined(type) || link.Token == "")
        {
            host.Note($"[DeepLinkRouter] Ignoring link with unknown destination '{link.Destination}', or without a token");
            return;
        }

        if (type == senders.DeeplinkType)
            senders.StoreProof(link.Proof);
        handlers[type].StoreToken(link.Token);
        popupQueue.Add(handlers[type]);
    }
}
