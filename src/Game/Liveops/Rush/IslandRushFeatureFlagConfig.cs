namespace Kestrane.Tarnhold;

/// <summary>The settings for the views of the island rush, with the backend's names.</summary>
public sealed class IslandRushFeatureFlagConfig
{
    public bool use_new_flow;
}
