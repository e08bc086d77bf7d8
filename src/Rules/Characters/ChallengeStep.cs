namespace Kestrane.Tolvik;

/// <summary>A step of the challenge that unlocks a character. The player buys it in substeps.</summary>
public sealed class ChallengeStep
{
    public List<ChallengeSubstep>? challenge_substeps { get; set; }

    public int SubstepCount => challenge_substeps?.Count ?? 0;
}
