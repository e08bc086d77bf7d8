namespace Kestrane.Ombrix;

/// <summary>A small thing around an island. It looks along z, and stands with its own height 0 on the water.</summary>
internal sealed record Roamer(Mesh Form, Gait Gait)
{
    /// <summary>How much it shines by itself, from 0 to 1.</summary>
    public float Glow { get; init; }
    public float Size { get; init; } = 1f;
}

internal enum Gait
{
    /// <summary>Round the island, high above it.</summary>
    Flies,

    /// <summary>As high, but carried by the wind: it turns slowly, wherever it goes.</summary>
    Hovers,

    /// <summary>To and fro on the far shore.</summary>
    Swims,

    /// <summary>As it swims, it comes out of the water in arcs.</summary>
    Leaps,

    /// <summary>Floats on something, facing the player.</summary>
    Drifts,
}
