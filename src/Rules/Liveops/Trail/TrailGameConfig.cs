namespace Kestrane.Tolvik;

/// <summary>The prizes on a trail, and the results of its wheel.</summary>
public sealed class TrailGameConfig
{
    /// <summary>The milestones by place. The last one is the grand prize.</summary>
    public Dictionary<int, TrailPrize> trail_milestones { get; set; } = [];

    /// <summary>The prizes between the milestones, by their places in a pattern that repeats along the trail.</summary>
    public Dictionary<int, TrailPrize> path_pattern { get; set; } = [];

    /// <summary>The assets of the landscape's parts, which repeat in this order.</summary>
    public List<string> tile_addressables { get; set; } = [];
    public string grand_prize_tile_addressable { get; set; } = "";

    /// <summary>The number of steps for each slice of the wheel, for a bet of 1.</summary>
    public List<int> wheel_slice_results { get; set; } = [];
}
