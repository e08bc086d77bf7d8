namespace Kestrane.Ombrix;

/// <summary>The look of the sea, its islands and the pillars of a level.</summary>
internal sealed record Theme : SkyLook
{
    /// <summary>The pillar. Its top, on which the character walks, is at height 0.</summary>
    public required Mesh Pillar { get; init; }

    /// <summary>The islands in the sea around the board. They stand at height 0, with a radius of about two metres.</summary>
    public required IReadOnlyList<Mesh> Islands { get; init; }

    /// <summary>Rocks between the islands.</summary>
    public required IReadOnlyList<Mesh> Rocks { get; init; }
}
