using Brumedo.Http;
using Jorn.Metronome;

namespace Brumedo.Loyalty.Metronome;

/// <summary>Receives the program's reports. The client in whose configuration it is initializes and disposes it.</summary>
public interface ILoyaltyMetronome : IMetronome, IDisposable
{
    void Initialize(LoyaltyMetronomeConfiguration configuration);
}

/// <summary>The services for sending reports to the gateway, and the data of their sender.</summary>
public sealed class LoyaltyMetronomeConfiguration(
    IHttpService authHttpService, IHttpService nonAuthHttpService, string gatewayUrl, string studioCode, string studioUserId)
{
    /// <summary>Sends requests with the player's login.</summary>
    public IHttpService AuthHttpService { get; } = authHttpService;
    public IHttpService NonAuthHttpService { get; } = nonAuthHttpService;
    public string GatewayUrl { get; } = gatewayUrl;
    public string StudioCode { get; } = studioCode;
    public string StudioUserId { get; } = studioUserId;
}

/// <summary>Discards all reports.</summary>
public sealed class NullLoyaltyMetronome : ILoyaltyMetronome
{
    public void Initialize(LoyaltyMetronomeConfiguration configuration)
    {
    }

    public void Publish(IMetronomeEvent e)
    {
    }

    public void Dispose()
    {
    }
}
