using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Starts the services that know which advert has led a player here, and passes on the links that they find.</summary>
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

    /// <summary>Where to, and the token that came with it; empty when none did.</summary>
    public event Action<string, string>? OnDeepLinkResolved;

    /// <summary>Once the player has been asked for consent. Nobody has to wait for it.</summary>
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
