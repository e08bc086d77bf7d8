namespace Kestrane.Tolvik;

/// <summary>Something that the player has paid for, and that the server has given her.</summary>
/// <param name="TransactionId">Only what is paid with money has one.</param>
public sealed record SoldItem(ShopItem Item, string? TransactionId, string PaymentMethod);
