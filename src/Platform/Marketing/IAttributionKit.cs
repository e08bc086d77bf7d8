namespace Kestrane.Platform;

/// <summary>An external service that determines which advert has led a player to the game. It stores events that it can't send yet.</summary>
public interface IAttributionKit
{
    /// <summary>Raised when a link into the game was followed, with its destination and its token. Either may be empty.</summary>
    event Action<string, string>? OnLinkFound;

    Task Initialize(bool isDebug);

    /// <summary>Completes when the service has started a session, which may take any time.</summary>
    Task StartTracking();

    Task Send(string name, IReadOnlyDictionary<string, object> values);
    Task SendPurchase(string transactionId, IReadOnlyDictionary<string, object> values);

    Task SendAdRevenue(string network, string currency, double revenue);
    Task SetUser(string id);
    void LimitDataSharing(bool isLimited);
}
