namespace Kestrane.Platform;

/// <summary>A price in the device's store.</summary>
/// <param name="Text">The price as the store writes it.</param>
/// <param name="Currency">The currency's code of three letters.</param>
public sealed record StorePrice(string Text, decimal Amount, string Currency);
