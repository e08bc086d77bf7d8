using Brumedo.Http;
using Jorn.Metronome;

namespace Brumedo.Loyalty.Metronome;

/// <summary>Gets the program's own reports. The client that it is configured for initializes and disposes it.</summary>
public interface ILoyaltyMetronome : IMetronome, IDisposable
{
    void Initialize(LoyaltyMetronomeConfiguration configuration);
}

/// <summary>The ways to the gateway, and whose reports they are.</summary>
public sealed class LoyaltyMetronomeConfiguration(
    IHttpService authHttpService, IHttpService nonAuthHttpService, string gatewayUrl, string studioCode, string studioUserId)
{
    /// <summary>This service logs in by itself.</summary>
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
