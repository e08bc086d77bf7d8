namespace Kestrane.Ombrix;

/// <summary>How the sea, its islands and the pillars of a level look.</summary>
internal sealed record Theme
{
    /// <summary>Stands in the water; what is walked on is at height 0.</summary>
    public required Mesh Pillar { get; init; }

    /// <summary>They lie in the water at height 0, and reach about two metres to each side.</summary>
    public required IReadOnlyList<Mesh> Islands { get; init; }

    /// <summary>Small ones between them.</summary>
    public required IReadOnlyList<Mesh> Rocks { get; init; }

    public Color Sea { get; init; } = new(16, 128, 214);
    public Color Shallows { get; init; } = new(52, 214, 206);
    public Color Sky { get; init; } = new(46, 155, 230);
    public Color Haze { get; init; } = new(168, 222, 255);
    public Color Sun { get; init; } = new(255, 236, 200);
    public Color Shade { get; init; } = new(150, 178, 222);
}
