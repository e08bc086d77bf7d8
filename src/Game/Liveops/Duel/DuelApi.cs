/*
 * Turns each step of the duel event into one remote procedure call, whose answer is read as a
 * DuelStateResponse or null. The player's own steps go through CallRpc, while reading the state
 * and the developer calls go through AskRpc. Arguments travel as a JSON object with a single key,
 * built by Write; calls without arguments send only the procedure name. Nothing is kept between
 * calls, so the caller has to hold on to the state it gets back.
 */
namespace Kestrane.Tolvik;

/// <summary>The calls of the duel event. Each returns the event's state; only the server decides who has won.</summary>
public sealed class DuelApi(RpcRunner runRpc, RpcAnalyticsSink sendEvent, RpcRunner? askRpc = null) : ClientRpcModule(runRpc, sendEvent, askRpc)
{
    public const string RPC_GET_DUEL_STATE = "GetDuelState";
    /// <summary>
    /// Client.DuelRpc compares the procedure name with this constant and passes CallKind.Attempt
    /// for it alone, so a start under another name would lose that treatment.
    /// </summary>
    public const string RPC_START_DUEL = "StartDuel";
    public const string RPC_ACKNOWLEDGE_DUEL_RESULT = "AcknowledgeDuelResult";
    public const string RPC_RESTORE_DUEL_STREAK = "RestoreDuelStreak";
    public const string RPC_DECLINE_RESTORE_DUEL_STREAK = "DeclineRestoreDuelStreak";
    public const string RPC_COMPLETE_DUEL_REST = "CompleteDuelRest";
    /// <summary>
    /// The key is left out of the request altogether when StartDuel gets a null or empty id.
    /// </summary>
    public const string RESOLVED_DUEL_ID_KEY = "resolved_duel_id";

    // Calls for developers. Only a server in developer mode answers them.
    public const string RPC_CHEATS_FORCE_DUEL_OUTCOME = "CheatsForceDuelOutcome";
    public const string RPC_CHEATS_SET_DUEL_WINS = "CheatsSetDuelWins";
    public const string RPC_CHEATS_RESET_DUEL_RESTORE_LEDGER = "CheatsResetDuelRestoreLedger";
    public const string RPC_CHEATS_SET_DUEL_STATE = "CheatsSetDuelState";
    public const string RPC_CHEATS_SKIP_DUEL_CHAIN_ITERATION = "CheatsSkipDuelChainIteration";
    public const string RPC_CHEATS_SET_DUEL_PROGRESS = "CheatsSetDuelProgress";
    public const string RPC_CHEATS_SET_DUEL_TIME_REMAINING = "CheatsSetDuelTimeRemaining";
    public const string RPC_CHEATS_SET_DUEL_FTUE_COMPLETED = "CheatsSetDuelFTUECompleted";
    /// <summary>
    /// Each key belongs to one developer call and is the only key in its request.
    /// </summary>
    public const string OUTCOME_KEY = "outcome", WINS_KEY = "wins", STATE_KEY = "state", PROGRESS_KEY = "progress", SECONDS_KEY = "seconds",
        COMPLETED_KEY = "completed";

    public Task<DuelStateResponse?> GetDuelState() => AskRpc<DuelStateResponse>(RPC_GET_DUEL_STATE);

    /// <param name="resolvedDuelId">The id of the last duel, if there was one.</param>
    public Task<DuelStateResponse?> StartDuel(string? resolvedDuelId) => string.IsNullOrEmpty(resolvedDuelId)
        ? CallRpc<DuelStateResponse>(RPC_START_DUEL)
        : CallRpc<DuelStateResponse>(RPC_START_DUEL, Write(RESOLVED_DUEL_ID_KEY, resolvedDuelId));

    /// <summary>Tells the server that the player has seen the result, or the grand prize.</summary>
    public Task<DuelStateResponse?> AcknowledgeDuelResult() => CallRpc<DuelStateResponse>(RPC_ACKNOWLEDGE_DUEL_RESULT);

    /// <summary>
    /// Sends no duel id, so the server has to know from its own state which streak is meant. The
    /// same holds for declining.
    /// </summary>
    public Task<DuelStateResponse?> RestoreDuelStreak() => CallRpc<DuelStateResponse>(RPC_RESTORE_DUEL_STREAK);

    public Task<DuelStateResponse?> DeclineRestoreDuelStreak() => CallRpc<DuelStateResponse>(RPC_DECLINE_RESTORE_DUEL_STREAK);

    public Task<DuelStateResponse?> CompleteDuelRest() => CallRpc<DuelStateResponse>(RPC_COMPLETE_DUEL_REST);

    /// <summary>
    /// The text goes out as it is given; no check against the known outcomes happens here.
    /// </summary>
    public Task<DuelStateResponse?> CheatForceDuelOutcome(string outcome) => Cheat(RPC_CHEATS_FORCE_DUEL_OUTCOME, OUTCOME_KEY, outcome);

    public Task<DuelStateResponse?> CheatSetDuelWins(int wins) => Cheat(RPC_CHEATS_SET_DUEL_WINS, WINS_KEY, wins);

    public Task<DuelStateResponse?> CheatResetDuelRestoreLedger() => AskRpc<DuelStateResponse>(RPC_CHEATS_RESET_DUEL_RESTORE_LEDGER);

    public Task<DuelStateResponse?> CheatSetDuelState(string state) => Cheat(RPC_CHEATS_SET_DUEL_STATE, STATE_KEY, state);

    public Task<DuelStateResponse?> CheatSkipDuelChainIteration() => AskRpc<DuelStateResponse>(RPC_CHEATS_SKIP_DUEL_CHAIN_ITERATION);

    public Task<DuelStateResponse?> CheatSetDuelProgress(long progress) => Cheat(RPC_CHEATS_SET_DUEL_PROGRESS, PROGRESS_KEY, progress);

    public Task<DuelStateResponse?> CheatSetDuelTimeRemaining(int seconds) => Cheat(RPC_CHEATS_SET_DUEL_TIME_REMAINING, SECONDS_KEY, seconds);

    public Task<DuelStateResponse?> CheatSetDuelTutorialCompleted(bool completed) =>
        Cheat(RPC_CHEATS_SET_DUEL_FTUE_COMPLETED, COMPLETED_KEY, completed);

    /// <summary>
    /// The value is an object so that numbers and booleans keep their JSON type:
    /// CheatSetDuelWins(3) sends {"wins":3}, not {"wins":"3"}.
    /// </summary>
    private Task<DuelStateResponse?> Cheat(string procedure, string key, object value) =>
        AskRpc<DuelStateResponse>(procedure, Write(key, value));

    private static string Write(string key, object value) => Json.Write(new Dictionary<string, object> { [key] = value });
}
