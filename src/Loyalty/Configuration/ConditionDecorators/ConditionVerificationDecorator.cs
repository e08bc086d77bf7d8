using Brumedo.Loyalty.Extensions;

namespace Brumedo.Loyalty.Configuration.ConditionDecorators;

/// <summary>Throws when the answer is false.</summary>
internal sealed class ConditionVerificationDecorator(ILoyaltyCondition inner, string action, string message) : ILoyaltyCondition
{
    public Task<bool> EnsureAsync(CancellationToken cancellation) => inner.EnsureAndVerifyAsync(action, message, cancellation);
}

/// <summary>Throws when the answer is false, with a message that contains the value.</summary>
internal sealed class LoyaltyConditionVerificationDecorator<T>(
    ILoyaltyCondition<T> inner, string action, Func<T, string> messageFactory) : ILoyaltyCondition<T>
{
    public Task<bool> EnsureAsync(T data, CancellationToken cancellation) =>
        inner.EnsureAndVerifyAsync(data, action, messageFactory(data), cancellation);
}
