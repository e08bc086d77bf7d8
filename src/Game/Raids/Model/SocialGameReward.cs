namespace Kestrane.Tolvik;

public sealed class SocialGameReward
{
    public bool is_granted;

    /// <summary>The points that the raid has brought to the event's bar.</summary>
    public int points;
    public List<PrizeBundle> bundles = [];
}
