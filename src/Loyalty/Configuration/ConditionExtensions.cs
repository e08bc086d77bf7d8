using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Configuration.ConditionDecorators;
using Brumedo.Loyalty.Exceptions;
using Jorn.Metronome;

namespace Brumedo.Loyalty.Extensions;

/// <summary>Adds reports and exceptions to the conditions that the game answers.</summary>
internal static class ConditionExtensions
{
    public static ILoyaltyCondition WithMetronomeEvent(this ILoyaltyCondition condition, IMetronome metronome, string action) =>
        new ConditionMetronomeDecorator(condition, metronome, action);
    public static ILoyaltyCondition<T> WithMetronomeEvent<T>(
        this ILoyaltyCondition<T> condition, IMetronome metronome, string action) =>
        new ConditionMetronomeDecorator<T>(condition, metronome, action);

    public static ILoyaltyCondition WithErrorVerification(this ILoyaltyCondition condition, string action, string errorMessage) =>
        new ConditionVerificationDecorator(condition, action, errorMessage);
    public static ILoyaltyCondition<T> WithErrorVerification<T>(
        this ILoyaltyCondition<T> condition, string action, Func<T, string> errorMessage) =>
        new LoyaltyConditionVerificationDecorator<T>(condition, action, errorMessage);

    public static ILoyaltyCondition WithErrorWrapping(this ILoyaltyCondition condition, string action) =>
        new ConditionErrorWrapperDecorator(condition, action);
    public static ILoyaltyCondition<T> WithErrorWrapping<T>(this ILoyaltyCondition<T> condition, string action) =>
        new LoyaltyConditionErrorDecorator<T>(condition, action);

    /// <summary>Adds the report of the answer, the exception for a negative one, and the action's name for unexpected exceptions.</summary>
    public static ILoyaltyCondition WithCommonDecorators(
        this ILoyaltyCondition condition, IMetronome metronome, string action, string errorMessage) =>
        condition.WithMetronomeEvent(metronome, action).WithErrorVerification(action, errorMessage).WithErrorWrapping(action);
    public static ILoyaltyCondition<T> WithCommonDecorators<T>(
        this ILoyaltyCondition<T> condition, IMetronome metronome, string action, Func<T, string> errorMessage) =>
        condition.WithMetronomeEvent(metronome, action).WithErrorVerification(action, errorMessage).WithErrorWrapping(action);

    /// <returns>Always true, because a negative answer throws.</returns>
    public static async Task<bool> EnsureAndVerifyAsync(
        this ILoyaltyCondition condition, string action, string message, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        bool answer = await condition.EnsureAsync(cancellation).ConfigureAwait(false);
        cancellation.ThrowIfCancellationRequested();
        LoyaltyException.VerifyAction(action, answer, message);
        return answer;
    }

    /// <summary>
    /// Asks the condition, and throws if the answer is negative. The condition itself must handle a cancellation, because the game's server
    /// may have confirmed already.
    /// </summary>
    public static async Task<bool> EnsureAndVerifyAsync<T>(
        this ILoyaltyCondition<T> condition, T data, string action, string message, CancellationToken cancellation)
    {
        bool answer = await condition.EnsureAsync(data, cancellation).ConfigureAwait(false);
        LoyaltyException.VerifyAction(action, answer, message);
        return answer;
    }
}
