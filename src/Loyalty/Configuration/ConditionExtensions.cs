using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Configuration.ConditionDecorators;
using Brumedo.Loyalty.Exceptions;
using Jorn.Metronome;

namespace Brumedo.Loyalty.Extensions;

/// <summary>Turns the game's answers into the program's exceptions and reports.</summary>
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

    /// <summary>Reports the answer as it was given; only then a "no" becomes a failure.</summary>
    public static ILoyaltyCondition WithCommonDecorators(
        this ILoyaltyCondition condition, IMetronome metronome, string action, string errorMessage) =>
        condition.WithMetronomeEvent(metronome, action).WithErrorVerification(action, errorMessage).WithErrorWrapping(action);
    public static ILoyaltyCondition<T> WithCommonDecorators<T>(
        this ILoyaltyCondition<T> condition, IMetronome metronome, string action, Func<T, string> errorMessage) =>
        condition.WithMetronomeEvent(metronome, action).WithErrorVerification(action, errorMessage).WithErrorWrapping(action);

    /// <returns>Always true: a "no" fails.</returns>
    public static async Task<bool> EnsureAndVerifyAsync(
        this ILoyaltyCondition condition, string action, string message, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        bool answer = await condition.EnsureAsync(cancellation).ConfigureAwait(false);
        cancellation.ThrowIfCancellationRequested();
        LoyaltyException.VerifyAction(action, answer, message);
        return answer;
    }

    /// <summary>Leaves it to the condition to notice a cancellation: the game's server may have vouched already.</summary>
    public static async Task<bool> EnsureAndVerifyAsync<T>(
        this ILoyaltyCondition<T> condition, T data, string action, string message, CancellationToken cancellation)
    {
        bool answer = await condition.EnsureAsync(data, cancellation).ConfigureAwait(false);
        LoyaltyException.VerifyAction(action, answer, message);
        return answer;
    }
}
