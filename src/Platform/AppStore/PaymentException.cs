namespace Kestrane.Platform;

/// <summary>The payment failed, or its outcome isn't known yet.</summary>
/// <param name="isByPlayer">Whether the player cancelled the payment.</param>
public sealed class PaymentException(string message, bool isByPlayer = false) : Exception(message)
{
    public bool IsByPlayer => isByPlayer;
}
