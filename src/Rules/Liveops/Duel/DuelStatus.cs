/*
 * Supplies the texts by which DuelRules reports a duel's state, result and next action.
 */
namespace Kestrane.Tolvik;

public static class DuelStatus
{
    public const string ACTIVE = "active";
    public const string BETWEEN_DUELS = "between_duels";
    public const string COMPLETE = "complete";
    public const string CLOSED = "closed";
    /// <summary>
    /// Describe never returns this; a lost, unacknowledged duel is BETWEEN_DUELS there.
    /// </summary>
    public const string PENDING_RESULT = "pending_result";
}

public static class DuelOutcome
{
    public const string WON = "won";
    public const string LOST = "lost";
    public const string TIMEOUT = "timeout";
}

public static class DuelNextAction
{
    public const string RESTORE_STREAK = "restore_or_decline";
    /// <summary>
    /// Replaces RESTORE_STREAK once IsRestoreBought is set during an open offer.
    /// </summary>
    public const string RESTORE_STREAK_APPLY = "restore_streak";
    public const string REST = "rest_or_continue";
    public const string START_DUEL = "start_duel";
}
