namespace Kestrane.Tolvik;

/// <summary>A stretch of a bar and the prize at its end.</summary>
public sealed class Mission : IPrizeBundleSet
{
    /// <summary>Its length in points; of a milestone, the distance from the start of its mission.</summary>
    public int goal { get; set; }

    public PrizeBundle prize_bundle { get; set; }

    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>Smaller prizes on the way.</summary>
    public List<Mission>? milestones { get; set; }

    public Dictionary<string, object?> ToDictionary() => new() { ["goal"] = goal };
}
