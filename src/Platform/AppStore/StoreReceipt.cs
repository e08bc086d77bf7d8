namespace Kestrane.Platform;

/// <summary>The proof that the player has paid for a product.</summary>
public sealed record StoreReceipt(string TransactionId, string ProductId);
