namespace Kestrane.Tolvik;

/// <summary>An item that the player has paid for and the server has granted.</summary>
/// <param name="TransactionId">Null unless the item was paid with money.</param>
public sealed record SoldItem(ShopItem Item, string? TransactionId, string PaymentMethod);
