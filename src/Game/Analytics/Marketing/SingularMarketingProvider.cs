/*
 * Passes events to one attribution kit with their values in their own types. A store purchase goes
 * out in one call, and a web shop purchase as two events in sequence, so a failure of the first
 * keeps the second from being sent.
 */
using System.Globalization;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Sends values unchanged, and prices as the device's store formats them.</summary>
internal sealed class SingularMarketingProvider(IAttributionKit kit) : IMarketingProvider
{
    public Task Event(string name, IReadOnlyDictionary<string, object> values) => kit.Send(name, values);

    public Task StorePurchase(PurchaseInfo info) => kit.SendPurchase(info.TransactionId, info.Describe(info.PriceString));

    public async Task DtcPurchase(PurchaseInfo info)
    {
        // The price goes out twice: under "Value" as text in the device's culture, such as "4,99"
        // where commas are used, and under "r" as a number.
        await Event("__iap__", new Dictionary<string, object>(info.Describe(info.Price.ToString(CultureInfo.CurrentCulture)))
        {
            ["is_revenue_event"] = true,
            ["pcc"] = info.Currency,
            ["pk"] = info.ProductId,
            ["pti"] = info.TransactionId,
            ["r"] = (double)info.Price,
        });
        await Event("iap_apple_dtc", new Dictionary<string, object>
        {
            ["pcc"] = info.Currency,
            ["pk"] = info.ProductId,
            ["pti"] = info.TransactionId,
            ["pp"] = (double)info.Price,
            ["offer_id"] = info.OfferId,
            ["kestrane_price"] = info.KestranePrice,
            ["segment_id"] = info.SegmentId,
            ["is_revenue_event"] = true,
        });
    }

    public Task AdRevenue(string network, string currency, double revenue) =>
        kit.SendAdRevenue(network, currency, revenue);

    public Task AdDataEvent(string name, string network, string currency, double revenue, IReadOnlyDictionary<string, object> extra)
    {
        // The values are copied into a new dictionary, so the caller's stays unchanged. The extras
        // come last and win over these three if a key is the same.
        Dictionary<string, object> values = new() { ["ad_platform"] = network, ["currency"] = currency, ["revenue"] = revenue };
        foreach ((string key, object value) in extra)
            values[key] = value;
        return kit.Send(name, values);
    }

    public Task SetCustomUserId(string id) => kit.SetUser(id);

    public void LimitDataSharing(bool isLimited) => kit.LimitDataSharing(isLimited);
}
