namespace Kestrane.Tolvik;

/// <summary>A place on a trail, with its prize.</summary>
public sealed class TrailPrize : IPrizeBundleSet
{
    public const string EMPTY_PRIZE = "empty";

    /// <summary>A place that moves the player on by the same number of places again.</summary>
    public const string DOUBLE_PRIZE = "double";

    /// <summary>A prize between milestones. It is multiplied by the bet.</summary>
    public const string BUNDLE_PRIZE = "bundle";
    public const string MILESTONE_PRIZE = "milestone";

    /// <summary>The prize at the end of the trail.</summary>
    public const string GRAND_PRIZE = "grand_prize";

    public string type { get; set; } = EMPTY_PRIZE;
    public int location { get; set; }
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>Returns a copy for another place, because the configuration is shared and must not change.</summary>
    internal TrailPrize At(int place) => new()
    {
        type = type,
        location = place,
        prize_bundle = prize_bundle,
        backup_prize_bundle = backup_prize_bundle,
    };
}
