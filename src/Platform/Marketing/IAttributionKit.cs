namespace Kestrane.Platform;

/// <summary>A vendor's service that knows which advert has led a player to the game. It keeps to itself what it can't send.</summary>
public interface IAttributionKit
{
    /// <summary>A link that leads into the game was followed: where to, and the token that it carries. Either may be empty.</summary>
    event Action<string, string>? OnLinkFound;

    Task Initialize(bool isDebug);

    /// <summary>Completes as soon as the service has a session, however long that takes.</summary>
    Task StartTracking();

    Task Send(string name, IReadOnlyDictionary<string, object> values);
    Task SendPurchase(string transactionId, IReadOnlyDictionary<string, object> values);

    Task SendAdRevenue(string network, string currency, double revenue);
    Task SetUser(string id);
    void LimitDataSharing(bool isLimited);
}
