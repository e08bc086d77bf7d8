namespace Kestrane.Tolvik;

public sealed class ChallengeSubstep
{
    /// <summary>The price in animal tokens.</summary>
    public int price { get; set; }
}
