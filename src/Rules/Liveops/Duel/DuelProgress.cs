using Kestrane.Tolvik;

namespace Kestrane.Rules;

/// <summary>A player's stored progress in one phase of the duel event. Only <see cref="DuelRules"/> may change it.</summary>
public sealed class DuelProgress
{
    /// <summary>The number of the phase, from 1.</summary>
    public int Phase { get; set; } = 1;
    public int Wins { get; set; }
    public int DuelsPlayed { get; set; }

    /// <summary>The running duel, or the last one.</summary>
    public DuelDto? Duel { get; set; }
    public DuelParticipantDto? NextOpponent { get; set; }

    /// <summary>Whether the player can still save the streak. <see cref="IsRestoreBought"/> says whether they have paid for it.</summary>
    public bool IsOfferOpen { get; set; }
    public bool IsRestoreBought { get; set; }
    public bool HasRested { get; set; }

    /// <summary>The player's usual bet, calculated in the last duel.</summary>
    public int UsualBet { get; set; } = 1;
    public int TurnsOfDuel { get; set; }

    public bool IsActive() => Duel != null && string.IsNullOrEmpty(Duel.outcome);

    /// <summary>Whether the player hasn't seen the last duel's result yet.</summary>
    public bool HasNews() => Duel is { acknowledged: false };
}
