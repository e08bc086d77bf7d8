namespace Kestrane.Platform;

/// <summary>Nothing was paid, or nobody knows yet that it was.</summary>
/// <param name="isByPlayer">She has thought better of it.</param>
public sealed class PaymentException(string message, bool isByPlayer = false) : Exception(message)
{
    public bool IsByPlayer => isByPlayer;
}
