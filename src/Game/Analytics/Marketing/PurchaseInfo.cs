using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A purchase with real money, as marketing services need it.</summary>
/// <param name="Price">The price in the currency that the player has paid.</param>
/// <param name="PriceString">The price as the device's store formats it; empty for a purchase in the web shop.</param>
/// <param name="KestranePrice">In hundredths of a dollar.</param>
/// <param name="SegmentId">The group of players for which the price was made.</param>
internal sealed record PurchaseInfo(
    string ProductId, decimal Price, string PriceString, string Currency, string TransactionId, string PaymentMethod, string OfferId,
    long KestranePrice, string SegmentId)
{
    public bool IsFromWebShop => PaymentMethod == PaymentMethods.WEB_SHOP;

    /// <summary>Null for a purchase without real money, which has no transaction id.</summary>
    public static PurchaseInfo? Of(SoldItem sold)
    {
        if (sold.TransactionId == null)
            return null;

        ShopItem item = sold.Item;
        long price = item.VirtualCurrencyPrices[Currencies.REAL_MONEY];
        string offerId = item is MultiOfferItem piece ? piece.MultiOfferId : item.StoreID ?? "";
        string text = sold.PaymentMethod == PaymentMethods.WEB_SHOP ? "" : item.LocalizedRealMoneyPriceString ?? "";
        return new PurchaseInfo(
            item.ItemID ?? "", item.LocalizedRealMoneyPrice, text, item.Currency ?? "",
            sold.TransactionId, sold.PaymentMethod, offerId, price, item.SegmentID);
    }

    /// <param name="value">The price, in the format that the service expects.</param>
    public Dictionary<string, object> Describe(object value) => new()
    {
        ["Value"] = value,
        ["Currency"] = Currency,
        ["TransactionId"] = TransactionId,
        ["payment_method"] = PaymentMethod,
        ["offer_id"] = OfferId,
        ["kestrane_price"] = KestranePrice,
        ["segment_id"] = SegmentId,
    };
}
