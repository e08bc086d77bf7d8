namespace Kestrane.Tolvik;

/// <summary>A place on a trail, and what happens to whoever comes there.</summary>
public sealed class TrailPrize : IPrizeBundleSet
{
    /// <summary>Nothing.</summary>
    public const string EMPTY_PRIZE = "empty";

    /// <summary>The move is made once more.</summary>
    public const string DOUBLE_PRIZE = "double";

    /// <summary>Lies on the path, and grows with the bet.</summary>
    public const string BUNDLE_PRIZE = "bundle";
    public const string MILESTONE_PRIZE = "milestone";

    /// <summary>At the end of the trail.</summary>
    public const string GRAND_PRIZE = "grand_prize";

    public string type { get; set; } = EMPTY_PRIZE;
    public int location { get; set; }
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>The same at another place: the configuration itself never changes.</summary>
    internal TrailPrize At(int place) => new()
    {
        type = type,
        location = place,
        prize_bundle = prize_bundle,
        backup_prize_bundle = backup_prize_bundle,
    };
}
