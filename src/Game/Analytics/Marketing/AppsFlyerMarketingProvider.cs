using System.Globalization;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Sends all values as culture-invariant texts. The service decides by itself what it shares.</summary>
internal sealed class AppsFlyerMarketingProvider(IAttributionKit kit) : IMarketingProvider
{
    public Task Event(string name, IReadOnlyDictionary<string, object> values) => kit.Send(name, Stringify(values));

    public Task StorePurchase(PurchaseInfo info) => kit.SendPurchase(info.TransactionId, Stringify(info.Describe(info.Price)));

    public Task AdRevenue(string network, string currency, double revenue) =>
        kit.SendAdRevenue(network, currency, revenue);

    public Task AdDataEvent(string name, string network, string currency, double revenue, IReadOnlyDictionary<string, object> extra) =>
        kit.Send(name, Stringify(new Dictionary<string, object>(extra) { ["ad_network"] = network, ["currency"] = currency, ["revenue"] = revenue }));

    public Task SetCustomUserId(string id) => id.Length == 0 ? Task.CompletedTask : kit.SetUser(id);

    public void LimitDataSharing(bool isLimited)
    {
    }

    private static Dictionary<string, object> Stringify(IReadOnlyDictionary<string, object> values) =>
        values.ToDictionary(value => value.Key, object (value) => Convert.ToString(value.Value, CultureInfo.InvariantCulture) ?? "");
}
