/*
 * Publishes how a condition's call ended, as a result, a cancellation or a failure, and then hands
 * the same outcome to the caller. Both variants go through Report, and only the one without data
 * checks the token again after the answer.
 */
using Brumedo.Loyalty.Metronome;
using Jorn.Metronome;

namespace Brumedo.Loyalty.Configuration.ConditionDecorators;

/// <summary>Reports the game's answer. One that arrives after the cancellation is reported as cancelled.</summary>
internal sealed class ConditionMetronomeDecorator(ILoyaltyCondition inner, IMetronome metronome, string callbackName)
    : ILoyaltyCondition
{
    public Task<bool> EnsureAsync(CancellationToken cancellation) => Report(metronome, callbackName, async () =>
    {
        bool answer = await inner.EnsureAsync(cancellation).ConfigureAwait(false);
        // If the game answers true after the token was cancelled, this throws, so Report publishes
        // a cancellation and the caller gets the exception instead of true.
        cancellation.ThrowIfCancellationRequested();
        return answer;
    });

    /// <summary>
    /// The cancellation catch has to stay ahead of the general one. Both rethrow, so reporting
    /// never hides a failure.
    /// </summary>
    internal static async Task<bool> Report(IMetronome metronome, string callbackName, Func<Task<bool>> ask)
    {
        try
        {
            bool answer = await ask().ConfigureAwait(false);
            metronome.Publish(CallbackResultEvent.Result(callbackName, answer));
            return answer;
        }
        catch (OperationCanceledException)
        {
            metronome.Publish(CallbackResultEvent.Canceled(callbackName));
            throw;
        }
        catch (Exception failure)
        {
            metronome.Publish(CallbackResultEvent.Fail(callbackName, failure.ToReport()));
            throw;
        }
    }
}

/// <summary>Reports the game's answer, even after a cancellation.</summary>
internal sealed class ConditionMetronomeDecorator<T>(ILoyaltyCondition<T> inner, IMetronome metronome, string callbackName)
    : ILoyaltyCondition<T>
{
    public Task<bool> EnsureAsync(T data, CancellationToken cancellation) =>
        ConditionMetronomeDecorator.Report(metronome, callbackName, () => inner.EnsureAsync(data, cancellation));
}
