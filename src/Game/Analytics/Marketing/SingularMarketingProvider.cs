using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Sends values unchanged, and prices as the device's store formats them.</summary>
internal sealed class SingularMarketingProvider(IAttributionKit kit) : IMarketingProvider
{
    public Task Event(string name, IReadOnlyDictionary<string, object> values) => kit.Send(name, values);

    public Task StorePurchase(PurchaseInfo info) => kit.SendPurchase(info.TransactionId, info.Describe(info.PriceString));

    public Task AdRevenue(string network, string currency, double revenue) =>
        kit.SendAdRevenue(network, currency, revenue);

    public Task AdDataEvent(string name, string network, string currency, double revenue, IReadOnlyDictionary<string, object> extra)
    {
        Dictionary<string, object> values = new() { ["ad_platform"] = network, ["currency"] = currency, ["revenue"] = revenue };
        foreach ((string key, object value) in extra)
            values[key] = value;
        return kit.Send(name, values);
    }

    public Task SetCustomUserId(string id) => kit.SetUser(id);

    public void LimitDataSharing(bool isLimited) => kit.LimitDataSharing(isLimited);
}
