namespace Kestrane.Tolvik;

public sealed class SocialGameReward
{
    public bool is_granted;
    public List<PrizeBundle> bundles = [];
}
