namespace Kestrane.Tolvik;

/// <summary>The prizes on a trail, and the results of its wheel.</summary>
public sealed class TrailGameConfig
{
    /// <summary>The milestones by their places. The last one is the grand prize.</summary>
    public Dictionary<int, TrailPrize> trail_milestones { get; set; } = [];

    /// <summary>The prizes between milestones, by their places in a pattern that repeats all the way.</summary>
    public Dictionary<int, TrailPrize> path_pattern { get; set; } = [];

    /// <summary>The assets of the landscape, which take turns, and of its end.</summary>
    public List<string> tile_addressables { get; set; } = [];
    public string grand_prize_tile_addressable { get; set; } = "";

    /// <summary>Steps for a bet of 1, slice by slice.</summary>
    public List<int> wheel_slice_results { get; set; } = [];
}
