namespace Kestrane.Tolvik;

public sealed class ChallengeSubstep
{
    /// <summary>In animal tokens.</summary>
    public int price { get; set; }
}
