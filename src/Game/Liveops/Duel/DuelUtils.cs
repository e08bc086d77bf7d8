using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Derives the player's next step, the result and the rival from the server's state of the duel event.</summary>
public static class DuelUtils
{
    public static DuelStateType ResolveStateType(DuelStateResponse? response) => response switch
    {
        null => DuelStateType.None,
        { status: DuelStatus.ACTIVE } => DuelStateType.Active,
        { status: DuelStatus.COMPLETE, duel.acknowledged: true } => DuelStateType.EventCompleted,
        { status: DuelStatus.COMPLETE } => DuelStateType.Win,
        { status: DuelStatus.CLOSED } => DuelStateType.EventFinished,
        not { status: DuelStatus.BETWEEN_DUELS } => DuelStateType.None,
        _ when ParseDuelResultType(response) == DuelResultType.None => DuelStateType.EventLaunch,
        { duel.acknowledged: false } => ParseDuelResultType(response) == DuelResultType.Win ? DuelStateType.Win : DuelStateType.Lose,
        { next_action: DuelNextAction.RESTORE_STREAK } => DuelStateType.Restore,
        { next_action: DuelNextAction.RESTORE_STREAK_APPLY } => DuelStateType.ApplyRestore,
        { next_action: DuelNextAction.REST } => DuelStateType.Rest,
        _ => DuelStateType.Matchmaking,
    };

    public static DuelResultType ResolveResultType(string? outcome) => outcome switch
    {
        null or "" => DuelResultType.None,
        DuelOutcome.WON => DuelResultType.Win,
        DuelOutcome.LOST => DuelResultType.Lose,
        _ => DuelResultType.Timeout,
    };

    public static DuelResultType ParseDuelResultType(DuelStateResponse? response) => ResolveResultType(response?.duel?.outcome);

    public static bool IsAwaitingNextDuel(DuelStateType state) =>
        state is DuelStateType.EventLaunch or DuelStateType.Matchmaking or DuelStateType.Rest;

    /// <summary>Returns the rival of the next duel, or else of the running or last one.</summary>
    public static DuelParticipantDto? ResolveOpponent(DuelStateResponse? response, DuelStateType state) =>
        IsAwaitingNextDuel(state) ? response?.next_opponent : response?.duel?.bot?.opponent;

    /// <summary>The earliest possible date when the text is empty.</summary>
    public static DateTime ParseDateTime(string? text) => string.IsNullOrEmpty(text)
        ? DateTime.MinValue
        : Dates.ReadServerDate(text);
}
