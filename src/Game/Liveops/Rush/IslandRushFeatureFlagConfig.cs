using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The settings for the views of the island rush, with the backend's names.</summary>
public sealed class IslandRushFeatureFlagConfig
{
    public bool use_new_flow;

    public static IslandRushFeatureFlagConfig Read(TitleData titleData) =>
        titleData.GetDeserializedValue<IslandRushFeatureFlagConfig>("island_rush_configuration") ?? new();
}
