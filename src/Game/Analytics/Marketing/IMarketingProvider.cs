namespace Kestrane.Tarnhold;

/// <summary>Sends events to one marketing service, in the format that it expects.</summary>
internal interface IMarketingProvider
{
    Task Event(string name, IReadOnlyDictionary<string, object> values);
    Task StorePurchase(PurchaseInfo info);

    /// <summary>Reports a purchase in the publisher's web shop, of which the device's store knows nothing.</summary>
    Task DtcPurchase(PurchaseInfo info);

    Task AdRevenue(string network, string currency, double revenue);

    Task AdDataEvent(string name, string network, string currency, double revenue, IReadOnlyDictionary<string, object> extra);
    Task SetCustomUserId(string id);
    void LimitDataSharing(bool isLimited);
}
