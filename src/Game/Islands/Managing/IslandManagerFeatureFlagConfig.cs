namespace Kestrane.Tarnhold;

/// <summary>The server's settings for how islands are built. The members have the names of its fields.</summary>
public sealed class IslandManagerFeatureFlagConfig
{
    /// <summary>Whether the player sees the new island before the board.</summary>
    public bool stay_on_island_scene_after_complete;
    public bool build_multiple_items;
}
