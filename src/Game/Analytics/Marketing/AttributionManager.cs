using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Starts the services that know which advert brought the player here, and passes on the deep links that they find.</summary>
internal sealed class AttributionManager : IFeature, IDisposable
{
    private readonly GameConfig config;
    private readonly GameHost host;
    private readonly IAttributionKit[] kits;

    public AttributionManager(PlatformServices platform, GameConfig config, GameHost host)
    {
        (this.config, this.host) = (config, host);
        kits = [.. new[] { platform.Singular, platform.AppsFlyer }.OfType<IAttributionKit>()];
        foreach (IAttributionKit kit in kits)
            kit.OnLinkFound += TakeLink;
    }

    /// <summary>Raised with the link's target and its token; the token is empty when there was none.</summary>
    public event Action<string, string>? OnDeepLinkResolved;

    /// <summary>Call this after the player has been asked for consent. The services start in the background.</summary>
    public void StartTracking()
    {
        foreach (IAttributionKit kit in kits)
            Start(kit).Forget($"Starting {kit.GetType().Name}");
    }

    public void Dispose()
    {
        foreach (IAttributionKit kit in kits)
            kit.OnLinkFound -= TakeLink;
    }

    private async Task Start(IAttributionKit kit)
    {
        await kit.Initialize(isDebug: !config.IsProduction);
        await kit.StartTracking();
    }

    private void TakeLink(string destination, string token)
    {
        if (destination == "")
            host.Note("A link that leads nowhere is ignored");
        else
            OnDeepLinkResolved.Raise(destination, token);
    }
}
