namespace Kestrane.Tolvik;

public sealed class SocialGameReward
{
    public bool is_granted;

    /// <summary>That have come to the bar.</summary>
    public int points;
    public List<PrizeBundle> bundles = [];
}
