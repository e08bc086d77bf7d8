namespace Kestrane.Tarnhold;

/// <summary>Tells one of the services that lead players to the game, in the form that it takes.</summary>
internal interface IMarketingProvider
{
    Task Event(string name, IReadOnlyDictionary<string, object> values);
    Task StorePurchase(PurchaseInfo info);

    /// <summary>What an advert has earned.</summary>
    Task AdRevenue(string network, string currency, double revenue);

    /// <summary>An event about what adverts earn.</summary>
    Task AdDataEvent(string name, string network, string currency, double revenue, IReadOnlyDictionary<string, object> extra);
    Task SetCustomUserId(string id);
    void LimitDataSharing(bool isLimited);
}
