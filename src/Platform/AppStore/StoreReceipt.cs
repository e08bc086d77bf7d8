namespace Kestrane.Platform;

/// <summary>The proof that the player has paid for a product.</summary>
/// <param name="IsFromWebShop">The player has paid in the publisher's web shop, and not in the device's store.</param>
public sealed record StoreReceipt(string TransactionId, string ProductId, bool IsFromWebShop = false);
