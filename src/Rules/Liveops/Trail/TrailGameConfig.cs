namespace Kestrane.Tolvik;

/// <summary>What lies on a trail, and what its wheel can say.</summary>
public sealed class TrailGameConfig
{
    /// <summary>By their places. The last one is the grand prize.</summary>
    public Dictionary<int, TrailPrize> trail_milestones { get; set; } = [];

    /// <summary>By their places in a pattern that repeats all the way.</summary>
    public Dictionary<int, TrailPrize> path_pattern { get; set; } = [];

    /// <summary>The assets of the landscape, which take turns, and of its end.</summary>
    public List<string> tile_addressables { get; set; } = [];
    public string grand_prize_tile_addressable { get; set; } = "";

    /// <summary>Steps for a bet of 1, slice by slice.</summary>
    public List<int> wheel_slice_results { get; set; } = [];
}
