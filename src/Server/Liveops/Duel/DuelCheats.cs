/*
 * Passes each cheat as a change to Duel.Change, which settles the duel, applies the change and
 * stores the progress. The private Change guards this way in and then reads the state once more,
 * so a win or an end that the cheat has set up is settled in the same call. If the player has no
 * run, nothing is changed.
 */
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Lets developers put a duel into any state. Only a server that was started for developers answers these calls.</summary>
internal sealed class DuelCheats(ServerOptions options, Duel duels, EventFrame frame)
{
    /// <summary>
    /// A win only fills up the player's progress, and the read that follows settles it. An outcome
    /// other than WON or LOST, even an unknown one, ends the duel as TIMEOUT.
    /// </summary>
    [Procedure("CheatsForceDuelOutcome")]
    public DuelStateResponse ForceOutcome(PlayerSession player, OutcomeRequest request) => Change(player, (progress, _) =>
    {
        if (!progress.IsActive())
            return;

        // A win is settled and paid in the usual way.
        if (request.Outcome == DuelOutcome.WON)
            progress.Duel!.player_progress = progress.Duel.task!.effort;
        else
            duels.RulesFor(player, progress).Finish(
                progress, request.Outcome == DuelOutcome.LOST ? DuelOutcome.LOST : DuelOutcome.TIMEOUT, frame.Now);
    });

    /// <summary>
    /// One win is left to play for, so the grand prize still needs a real result: with a target of
    /// 5, a request for 9 gives 4. DuelConfig requires a target above 0, which keeps the upper
    /// bound from falling below the lower one, where Math.Clamp throws.
    /// </summary>
    [Procedure("CheatsSetDuelWins")]
    public DuelStateResponse SetWins(PlayerSession player, WinsRequest request) =>
        Change(player, (progress, _) => progress.Wins = Math.Clamp(request.Wins, 0, duels.Config.Target_Wins - 1));

    /// <summary>Forgets that the player has paid to save the streak.</summary>
    [Procedure("CheatsResetDuelRestoreLedger")]
    public DuelStateResponse ResetRestore(PlayerSession player) => Change(player, (progress, _) => progress.IsRestoreBought = false);

    [Procedure("CheatsSetDuelState")]
    public DuelStateResponse SetState(PlayerSession player, StateRequest request) => Change(player, (progress, run) =>
        duels.RulesFor(player, progress).Force(progress, request.State, frame.Now, run.End));

    [Procedure("CheatsSkipDuelChainIteration")]
    public DuelStateResponse SkipPhase(PlayerSession player) => Change(player, (progress, _) =>
    {
        // Phases count from 1, so with 3 grand prizes phase 2 becomes 3, and phase 3 stays.
        if (progress.Phase < duels.Config.Grand_Prizes.Count)
            DuelRules.Begin(progress, progress.Phase + 1);
    });

    [Procedure("CheatsSetDuelProgress")]
    public DuelStateResponse SetProgress(PlayerSession player, ProgressRequest request) => Change(player, (progress, _) =>
    {
        // Only an active duel is sure to have a task to read. A request for the whole effort wins
        // the duel.
        if (progress.IsActive())
            progress.Duel!.player_progress = Math.Clamp(request.Progress, 0, progress.Duel.task!.effort);
    });

    [Procedure("CheatsSetDuelTimeRemaining")]
    public DuelStateResponse SetTimeRemaining(PlayerSession player, SecondsRequest request) => Change(player, (progress, _) =>
    {
        // Negative seconds count as 0. Duel.Change settles 2 seconds ahead of the clock, so a
        // value that small can end the duel in the read that follows.
        if (progress.IsActive())
            progress.Duel!.end_time = Dates.WriteServerDate(frame.Now.AddSeconds(Math.Max(0, request.Seconds)));
    });

    [Procedure("CheatsSetDuelFTUECompleted")]
    public DuelStateResponse SetTutorialCompleted(PlayerSession player, CompletedRequest request)
    {
        // The empty change is needed for its check: it throws on a server that isn't for
        // developers, before the tutorial is written.
        DuelStateResponse state = Change(player, (_, _) => { });
        TimedEvents.SetTutorial(player, duels.Id, request.Completed);
        return state;
    }

    private DuelStateResponse Change(PlayerSession player, Action<DuelProgress, EventRun> change)
    {
        if (!options.IsForDevelopers)
            throw Procedures.NotFound();

        duels.Change(player, change);

        // Reading the state also applies all that follows from the change.
        return duels.GetState(player);
    }

    internal sealed record OutcomeRequest(string Outcome);

    internal sealed record WinsRequest(int Wins);

    internal sealed record StateRequest(string State);

    internal sealed record ProgressRequest(long Progress);

    internal sealed record SecondsRequest(int Seconds);

    internal sealed record CompletedRequest(bool Completed);
}
