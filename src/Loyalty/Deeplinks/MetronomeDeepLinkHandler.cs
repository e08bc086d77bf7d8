using Brumedo.Loyalty.Metronome;
using Jorn.Metronome;

namespace Brumedo.Loyalty.Deeplinks;

/// <summary>Reports each link that arrives, and each that was handled.</summary>
internal sealed class MetronomeDeepLinkHandler(ILoyaltyDeeplinkHandler inner, IMetronome metronome) : ILoyaltyDeeplinkHandler
{
    public bool CanHandle(Uri? deeplink) => inner.CanHandle(deeplink);

    public async Task HandleAsync(Uri deeplink, CancellationToken cancellation)
    {
        var query = DeeplinkParameters.Parse(deeplink);

        // The query isn't reported, because the handoff in it gives access to the player's account.
        string url = deeplink.OriginalString.Split('?')[0];
        metronome.Publish(new DeepLinkReceivedEvent(url, query.GetValueOrDefault(DeeplinkParameters.Type, "UKNOWN")));
        await inner.HandleAsync(deeplink, cancellation).ConfigureAwait(false);
        metronome.Publish(new DeepLinkProceedEvent(url, query.ContainsKey(DeeplinkParameters.RedirectUri)));
    }
}

internal static class DeepLinkHandlerExtensions
{
    public static ILoyaltyDeeplinkHandler WithMetronome(this ILoyaltyDeeplinkHandler handler, IMetronome metronome) =>
        new MetronomeDeepLinkHandler(handler, metronome);
}
