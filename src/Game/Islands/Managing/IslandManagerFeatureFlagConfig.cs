namespace Kestrane.Tarnhold;

/// <summary>How islands are built, by the names of the backend.</summary>
public sealed class IslandManagerFeatureFlagConfig
{
    /// <summary>Whether the player sees the new island before the board.</summary>
    public bool stay_on_island_scene_after_complete;
    public bool build_multiple_items;
}
