namespace Kestrane.Tolvik;

/// <summary>A part of a bar, with a prize at its end.</summary>
public sealed class Mission : IPrizeBundleSet
{
    /// <summary>The number of points to the mission's end. For a milestone, it is counted from the start of its mission.</summary>
    public int goal { get; set; }

    public PrizeBundle prize_bundle { get; set; }

    public PrizeBundle backup_prize_bundle { get; set; }

    /// <summary>Smaller prizes before the mission's end.</summary>
    public List<Mission>? milestones { get; set; }

    public Dictionary<string, object?> ToDictionary() => new() { ["goal"] = goal };
}
