namespace Kestrane.Engine;

/// <summary>Quads that are drawn in one go.</summary>
internal struct QuadRun
{
    public int First;
    public int Count;
    public TilePage Page;

    /// <summary>The picture along which they are cut, or null.</summary>
    public Tile? Mask;
    public bool IsOutsideMask;

    /// <summary>From the world onto the mask, whose corners are (0, 0) and (1, 1).</summary>
    public Matrix4x4 MaskSpace;
}
