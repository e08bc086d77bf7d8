namespace Kestrane.Ombrix;

/// <summary>A rocket with room for a pilot. Its tip comes off.</summary>
internal sealed class RocketModel : Component
{
    [SceneData] internal MeshView hull = null!;

    [SceneData] internal Transform seat = null!;

    /// <summary>The part above the pilot's head.</summary>
    [SceneData] internal Transform cabin = null!;

    /// <summary>The flame burns as long as it is shown.</summary>
    [SceneData] internal Transform flame = null!, nozzle = null!;
}
