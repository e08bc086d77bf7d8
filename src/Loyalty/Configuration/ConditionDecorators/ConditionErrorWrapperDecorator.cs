/*
 * Passes a condition's question on and keeps any unexpected exception as the inner one of a
 * LoyaltyException. The variants with and without data share Wrap.
 */
using Brumedo.Loyalty.Exceptions;

namespace Brumedo.Loyalty.Configuration.ConditionDecorators;

/// <summary>Wraps unexpected exceptions into a <see cref="LoyaltyException"/> with the name of the action.</summary>
internal sealed class ConditionErrorWrapperDecorator(ILoyaltyCondition inner, string action) : ILoyaltyCondition
{
    public Task<bool> EnsureAsync(CancellationToken cancellation) => Wrap(action, () => inner.EnsureAsync(cancellation));

    /// <summary>
    /// Cancellations and exceptions of type LoyaltyException pass unchanged, so nested wrappers
    /// keep the innermost action's name.
    /// </summary>
    internal static async Task<bool> Wrap(string action, Func<Task<bool>> ask)
    {
        try
        {
            // Awaited inside the try, because returning the task would let later failures bypass
            // the catch.
            return await ask().ConfigureAwait(false);
        }
        catch (Exception failure) when (failure is not (OperationCanceledException or LoyaltyException))
        {
            throw new LoyaltyException(action, "Action failed unexpectedly", failure);
        }
    }
}

internal sealed class LoyaltyConditionErrorDecorator<T>(ILoyaltyCondition<T> inner, string action) : ILoyaltyCondition<T>
{
    public Task<bool> EnsureAsync(T data, CancellationToken cancellation) =>
        ConditionErrorWrapperDecorator.Wrap(action, () => inner.EnsureAsync(data, cancellation));
}
