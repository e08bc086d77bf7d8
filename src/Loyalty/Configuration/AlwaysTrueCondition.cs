/*
 * Answers true at once, unless the token is already cancelled: then the task is cancelled.
 */
namespace Brumedo.Loyalty.Configuration;

public sealed class AlwaysTrueCondition : ILoyaltyCondition
{
    public Task<bool> EnsureAsync(CancellationToken cancellation) =>
        cancellation.IsCancellationRequested ? Task.FromCanceled<bool>(cancellation) : Task.FromResult(true);
}
