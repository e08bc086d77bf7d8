namespace Brumedo.Loyalty.Exceptions;

/// <summary>An operation of the loyalty program has failed.</summary>
/// <param name="operation">A value of <see cref="LoyaltyOperations"/>.</param>
public sealed class LoyaltyException(string operation, string message, Exception? innerException = null)
    : Exception(message, innerException)
{
    public string Operation { get; } = operation;

    public static void ThrowIf(bool condition, string operation, string message)
    {
        if (condition)
            throw new LoyaltyException(operation, message);
    }

    public static void VerifyAction(string action, bool value, string message) => ThrowIf(!value, action, message);
}
