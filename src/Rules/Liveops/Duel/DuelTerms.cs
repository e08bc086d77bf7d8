using Kestrane.Tolvik;

namespace Kestrane.Rules;

/// <summary>The configuration of a phase of duels.</summary>
/// <param name="IsStreak">Whether a loss takes all wins so far, unless the player pays to save them.</param>
public sealed record DuelTerms(int TargetWins, int DurationSeconds, bool IsStreak, bool HasRest, IReadOnlyList<DuelStep> Steps)
{
    public const double USUAL_FINISH = 0.92;
    public static readonly IReadOnlyList<double> UsualRivals = [0.5];

    /// <summary>The probability of a strong rival, by the wins so far. The last value is used for all further wins.</summary>
    public IReadOnlyList<double> StrongRivals { get; init; } = UsualRivals;

    /// <summary>Whether the player's first duel is always against a weak rival.</summary>
    public bool BeginsEasily { get; init; }

    /// <summary>The time at which a strong rival finishes, as a fraction of the duel's time.</summary>
    public double StrongFinish { get; init; } = USUAL_FINISH;
}
