/*
 * Checks the wrappers that the configuration puts around the game's callbacks. A test registers an
 * Answering callback, fetches the wrapped condition with itself as the metronome, and calls it.
 * Publish collects the reports as text, to be compared together with the result or exception that
 * reaches the caller.
 */
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Extensions;
using Brumedo.Loyalty.Metronome;
using Jorn.Metronome;

namespace Kestrane.Services.Tests;

/// <summary>How the results and failures of the game's callbacks are reported.</summary>
public sealed class LoyaltyConditionsShould : IMetronome
{
    private readonly List<string> reports = [];

    /// <summary>
    /// Another type of event fails the test. TrimEnd removes the space that remains when a report
    /// has no error.
    /// </summary>
    void IMetronome.Publish(IMetronomeEvent e)
    {
        CallbackResultEvent report = Assert.IsType<CallbackResultEvent>(e);
        reports.Add($"{report.callback_name} {report.result} {report.error}".TrimEnd());
    }

    /// <summary>
    /// A refusal becomes a LoyaltyException. An unexpected exception is wrapped under the
    /// callback's operation, a LoyaltyException keeps its own operation, and a cancellation passes
    /// through unwrapped.
    /// </summary>
    [Theory]
    [InlineData("yes", "true", null)]
    [InlineData("no", "false", "HANDOFF_CONFIRM_CHECK: Handoff with id h-1 was not confirmed")]
    [InlineData("boom", "error InvalidOperationException: boom", "HANDOFF_CONFIRM_CHECK: Action failed unexpectedly")]
    [InlineData("known", "error LoyaltyException: known", "OTHER: known")]
    [InlineData("cancel", "canceled", "cancel")]
    public async Task BecomeReportsAndFailures(string answer, string report, string? outcome)
    {
        ILoyaltyCondition<string> condition = Membership.NewConfiguration().WithHandoffConfirmation(new Answering(() => answer switch
        {
            "boom" => throw new InvalidOperationException(answer),
            "known" => throw new LoyaltyException("OTHER", answer),
            "cancel" => throw new OperationCanceledException(answer),
            _ => answer == "yes"
        })).GetHandoffConfirmCondition(this);

        Exception? failure = await Record.ExceptionAsync(() => condition.EnsureAsync("h-1", CancellationToken.None));
        Assert.Equal([$"HANDOFF_CONFIRM_CHECK {report}"], reports);
        // The outcome is null when nothing was thrown, which is the "yes" case.
        Assert.Equal(outcome, failure is LoyaltyException known ? $"{known.Operation}: {known.Message}" : failure?.Message);
    }

    /// <summary>A confirmed handoff stays confirmed, even if the caller has cancelled meanwhile.</summary>
    [Fact]
    public async Task CountACancellationDuringTheAnswerOnlyWhereNothingHasChanged()
    {
        using CancellationTokenSource end = new();
        LoyaltyConfiguration configuration = Membership.NewConfiguration();
        // Cancels the token while the callback is running and still answers true.
        Answering late = new(() =>
        {
            end.Cancel();
            return true;
        });
        configuration.WithHandoffConfirmation(late).WithIdentityUpgrade(late);
        ILoyaltyCondition identityUpgrade = configuration.GetIdentityUpgradeCondition(this);

        await Assert.ThrowsAsync<OperationCanceledException>(() => identityUpgrade.EnsureAsync(end.Token));
        // The token is cancelled before this second call, which throws without a report: the list
        // below has one "canceled" for two calls.
        await Assert.ThrowsAsync<OperationCanceledException>(() => identityUpgrade.EnsureAsync(end.Token));
        // Succeeds although the token was cancelled long before, since the answer of the handoff
        // callback counts regardless.
        Assert.True(await configuration.GetHandoffConfirmCondition(this).EnsureAsync("h-1", end.Token));
        Assert.Equal(["IDENTITY_UPGRADE_CHECK canceled", "HANDOFF_CONFIRM_CHECK true"], reports);
    }

    /// <summary>
    /// Runs the delegate synchronously, so its exceptions leave EnsureAsync directly instead of
    /// through a failed task. The wrapper has to handle that as well.
    /// </summary>
    private sealed class Answering(Func<bool> answer) : ILoyaltyCondition, ILoyaltyCondition<string>
    {
        public Task<bool> EnsureAsync(CancellationToken cancellation) => Task.FromResult(answer());
        public Task<bool> EnsureAsync(string data, CancellationToken cancellation) => Task.FromResult(answer());
    }
}
