namespace Kestrane.Platform;

/// <summary>Says that the player has paid for something.</summary>
public sealed record StoreReceipt(string TransactionId, string ProductId);
