using Brumedo.Loyalty.Metronome;
using Jorn.Metronome;

namespace Brumedo.Loyalty.Deeplinks;

/// <summary>Reports the links that come, and those that were dealt with.</summary>
internal sealed class MetronomeDeepLinkHandler(ILoyaltyDeeplinkHandler inner, IMetronome metronome) : ILoyaltyDeeplinkHandler
{
    public bool CanHandle(Uri? deeplink) => inner.CanHandle(deeplink);

    public async Task HandleAsync(Uri deeplink, CancellationToken cancellation)
    {
        var query = DeeplinkParameters.Parse(deeplink);

        // Reported without the query: the handoff in it is as good as a login.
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
