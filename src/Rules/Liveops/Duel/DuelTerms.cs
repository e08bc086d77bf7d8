using Kestrane.Tolvik;

namespace Kestrane.Rules;

/// <summary>What duels are fought by.</summary>
/// <param name="IsStreak">A loss costs the wins so far, unless the player saves them.</param>
public sealed record DuelTerms(int TargetWins, int DurationSeconds, bool IsStreak, bool HasRest, IReadOnlyList<DuelStep> Steps)
{
    /// <summary>How likely the rival is a strong one, by the wins so far; the last one holds for all that follow.</summary>
    public IReadOnlyList<double> StrongRivals { get; init; } = [0.5];

    /// <summary>The player's first duel is never against a strong rival.</summary>
    public bool BeginsEasily { get; init; }

    /// <summary>When a strong rival is there, as a share of the duel's time.</summary>
    public double StrongFinish { get; init; } = 0.92;
}
