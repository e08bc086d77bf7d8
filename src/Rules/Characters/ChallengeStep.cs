namespace Kestrane.Tolvik;

/// <summary>One step of the way to an animal, which is bought in parts.</summary>
public sealed class ChallengeStep
{
    public List<ChallengeSubstep>? challenge_substeps { get; set; }

    public int SubstepCount => challenge_substeps?.Count ?? 0;
}
