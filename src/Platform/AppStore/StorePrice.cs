namespace Kestrane.Platform;

/// <summary>What something costs in the device's own shop.</summary>
/// <param name="Text">As that shop writes it.</param>
/// <param name="Currency">Its three letters.</param>
public sealed record StorePrice(string Text, decimal Amount, string Currency);
