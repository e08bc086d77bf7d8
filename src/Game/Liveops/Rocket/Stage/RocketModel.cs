namespace Kestrane.Ombrix;

/// <summary>A rocket with room for a pilot. Its tip comes off.</summary>
internal sealed class RocketModel : Component
{
    [SceneData] internal MeshView hull = null!;

    /// <summary>The pilot stands there.</summary>
    [SceneData] internal Transform seat = null!;

    /// <summary>What is over the pilot's head.</summary>
    [SceneData] internal Transform cabin = null!;

    /// <summary>Burns as long as it's shown.</summary>
    [SceneData] internal Transform flame = null!, nozzle = null!;
}
