using Kestrane.Tolvik;

namespace Kestrane.Rules;

/// <summary>The configuration of a phase of duels.</summary>
/// <param name="IsStreak">A loss costs the wins so far, unless the player saves them.</param>
public sealed record DuelTerms(int TargetWins, int DurationSeconds, bool IsStreak, bool HasRest, IReadOnlyList<DuelStep> Steps)
{
    public const double USUAL_FINISH = 0.92;
    public static readonly IReadOnlyList<double> USUAL_RIVALS = [0.5];

    /// <summary>The probability of a strong rival, by the wins so far. The last value holds for all further wins.</summary>
    public IReadOnlyList<double> StrongRivals { get; init; } = USUAL_RIVALS;

    /// <summary>The player's first duel is never against a strong rival.</summary>
    public bool BeginsEasily { get; init; }

    /// <summary>When a strong rival finishes, as a share of the duel's time.</summary>
    public double StrongFinish { get; init; } = USUAL_FINISH;
}
