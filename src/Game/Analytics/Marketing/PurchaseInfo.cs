using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Something that was paid with money, as others hear of it.</summary>
/// <param name="Price">What the player has paid, in that currency.</param>
/// <param name="KestranePrice">In hundredths of a dollar.</param>
/// <param name="SegmentId">The group of players for which the price was made.</param>
internal sealed record PurchaseInfo(
    string ProductId, decimal Price, string Currency, string TransactionId, string OfferId, long KestranePrice, string SegmentId)
{
    public const string PAYMENT_METHOD = "RM-STORE";

    /// <summary>Null for what has cost no money: only the device's shop gives purchases a number.</summary>
    public static PurchaseInfo? Of(ShopItem item, string? transactionId)
    {
        if (transactionId == null)
            return null;

        long price = item.VirtualCurrencyPrices[Player.REAL_MONEY];
        string offerId = item is MultiOfferItem piece ? piece.MultiOfferId : item.StoreID ?? "";
        return new PurchaseInfo(item.ItemID ?? "", price / 100m, "USD", transactionId, offerId, price, item.SegmentID);
    }
}
