using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Something that was paid with money, as others hear of it.</summary>
/// <param name="Price">What the player has paid, in that currency.</param>
/// <param name="PriceString">The same as the device's shop writes it.</param>
/// <param name="KestranePrice">In hundredths of a dollar.</param>
/// <param name="SegmentId">The group of players for which the price was made.</param>
internal sealed record PurchaseInfo(
    string ProductId, decimal Price, string PriceString, string Currency, string TransactionId, string OfferId, long KestranePrice, string SegmentId)
{
    public const string PAYMENT_METHOD = "RM-STORE";

    /// <summary>Null for what has cost no money: only the device's shop gives purchases a number.</summary>
    public static PurchaseInfo? Of(ShopItem item, string? transactionId)
    {
        if (transactionId == null)
            return null;

        long price = item.VirtualCurrencyPrices[Currencies.REAL_MONEY];
        string offerId = item is MultiOfferItem piece ? piece.MultiOfferId : item.StoreID ?? "";
        return new PurchaseInfo(
            item.ItemID ?? "", item.LocalizedRealMoneyPrice, item.LocalizedRealMoneyPriceString ?? "", item.Currency ?? "", transactionId, offerId,
            price, item.SegmentID);
    }

    /// <param name="value">The price, in the form that the listener takes.</param>
    public Dictionary<string, object> Describe(object value) => new()
    {
        ["Value"] = value,
        ["Currency"] = Currency,
        ["TransactionId"] = TransactionId,
        ["payment_method"] = PAYMENT_METHOD,
        ["offer_id"] = OfferId,
        ["kestrane_price"] = KestranePrice,
        ["segment_id"] = SegmentId,
    };
}
