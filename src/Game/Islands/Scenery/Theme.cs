namespace Kestrane.Ombrix;

/// <summary>How the sea, its islands and the pillars of a level look.</summary>
internal sealed record Theme : SkyLook
{
    /// <summary>Stands in the water. Its top, on which the character walks, is at height 0.</summary>
    public required Mesh Pillar { get; init; }

    /// <summary>The islands in the sea around the board: at height 0, and about two metres to each side.</summary>
    public required IReadOnlyList<Mesh> Islands { get; init; }

    /// <summary>Rocks between the islands.</summary>
    public required IReadOnlyList<Mesh> Rocks { get; init; }
}
