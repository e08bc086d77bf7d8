/*
 * Turns marketing events into calls on one attribution kit, with the values of each dictionary
 * converted to text by Stringify first. Advert revenue skips that step and goes out as a number. A
 * store purchase becomes one call, while a web shop purchase becomes two events, the second sent
 * only after the first has succeeded.
 */
using System.Globalization;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Sends all values as culture-invariant texts. The service decides by itself what it shares.</summary>
internal sealed class AppsFlyerMarketingProvider(IAttributionKit kit) : IMarketingProvider
{
    public Task Event(string name, IReadOnlyDictionary<string, object> values) => kit.Send(name, Stringify(values));

    public Task StorePurchase(PurchaseInfo info) => kit.SendPurchase(info.TransactionId, Stringify(info.Describe(info.Price)));

    public async Task DtcPurchase(PurchaseInfo info)
    {
        await Event("af_purchase", new Dictionary<string, object>(info.Describe(info.Price))
        {
            ["af_revenue"] = (double)info.Price,
            ["af_currency"] = info.Currency,
            ["af_content_id"] = info.ProductId,
            ["af_order_id"] = info.TransactionId,
            ["af_quantity"] = 1,
        });
        await Event("iap_dtc", new Dictionary<string, object>
        {
            ["currency"] = info.Currency,
            ["value"] = (double)info.Price,
            ["product_id"] = info.ProductId,
            ["transaction_id"] = info.TransactionId,
            ["offer_id"] = info.OfferId,
            ["kestrane_price"] = info.KestranePrice,
            ["segment_id"] = info.SegmentId,
        });
    }

    public Task AdRevenue(string network, string currency, double revenue) =>
        kit.SendAdRevenue(network, currency, revenue);

    /// <summary>
    /// The three named values are set after extra is copied, so they win over entries in extra with
    /// the same key.
    /// </summary>
    public Task AdDataEvent(string name, string network, string currency, double revenue, IReadOnlyDictionary<string, object> extra) =>
        kit.Send(name, Stringify(new Dictionary<string, object>(extra) { ["ad_network"] = network, ["currency"] = currency, ["revenue"] = revenue }));

    /// <summary>
    /// An empty id is skipped and counts as done, so the kit keeps the user it had.
    /// </summary>
    public Task SetCustomUserId(string id) => id.Length == 0 ? Task.CompletedTask : kit.SetUser(id);

    public void LimitDataSharing(bool isLimited)
    {
    }

    /// <summary>
    /// The invariant culture keeps 4.99 as "4.99" on a device that writes decimal commas. A null
    /// value becomes an empty text.
    /// </summary>
    private static Dictionary<string, object> Stringify(IReadOnlyDictionary<string, object> values) =>
        values.ToDictionary(value => value.Key, object (value) => Convert.ToString(value.Value, CultureInfo.InvariantCulture) ?? "");
}
