using Kestrane.Tolvik;

namespace Kestrane.Rules;

/// <summary>A player's stored progress in one phase of the duel event. Only <see cref="DuelRules"/> may change it.</summary>
public sealed class DuelProgress
{
    /// <summary>Counted from 1.</summary>
    public int Phase { get; set; } = 1;
    public int Wins { get; set; }
    public int DuelsPlayed { get; set; }

    /// <summary>The running duel, or the last one.</summary>
    public DuelDto? Duel { get; set; }
    public DuelParticipantDto? NextOpponent { get; set; }

    /// <summary>The player may still save the streak, and has perhaps paid for it already.</summary>
    public bool IsOfferOpen { get; set; }
    public bool IsRestoreBought { get; set; }
    public bool HasRested { get; set; }

    /// <summary>What the player usually puts on a bridge, as the last duel has shown.</summary>
    public int UsualBet { get; set; } = 1;
    public int TurnsOfDuel { get; set; }

    public bool IsActive() => Duel != null && string.IsNullOrEmpty(Duel.outcome);

    /// <summary>The last duel's result hasn't been shown to the player yet.</summary>
    public bool HasNews() => Duel is { acknowledged: false };
}
