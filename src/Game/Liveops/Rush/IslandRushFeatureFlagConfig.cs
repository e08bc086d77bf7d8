namespace Kestrane.Tarnhold;

/// <summary>How the island rush shows itself, by the names of the backend.</summary>
public sealed class IslandRushFeatureFlagConfig
{
    public bool use_new_flow;
}
