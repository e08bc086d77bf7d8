namespace Kestrane.Engine;

/// <summary>A letter on its tile. Lengths are for a text of size 1, y goes up.</summary>
internal sealed class Letter(Tile tile, Vector2 corner, Vector2 size)
{
    public Tile Tile { get; } = tile;

    /// <summary>From the pen to the lower left corner of the tile.</summary>
    public Vector2 Corner { get; } = corner;
    public Vector2 Size { get; } = size;
}
