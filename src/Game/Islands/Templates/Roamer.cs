namespace Kestrane.Ombrix;

/// <summary>A small animal or vehicle that moves around an island. Its front points along z, and its height 0 is at the water's surface.</summary>
internal sealed record Roamer(Mesh Form, Gait Gait)
{
    /// <summary>The mesh's own light, from 0 to 1.</summary>
    public float Glow { get; init; }
    public float Size { get; init; } = 1f;
}

internal enum Gait
{
    /// <summary>Flies round the island, high above it.</summary>
    Flies,

    /// <summary>Flies as high, but turns slowly, like something that the wind carries.</summary>
    Hovers,

    /// <summary>Swims to and fro at the far shore.</summary>
    Swims,

    /// <summary>Swims like <see cref="Swims"/>, but jumps out of the water in arcs.</summary>
    Leaps,

    /// <summary>Floats on an object, facing the player.</summary>
    Drifts,
}
