namespace Kestrane.Engine;

/// <summary>Puts rectangles that lie in one plane into the batch, cut by their masks.</summary>
internal sealed class QuadBrush(QuadBatch batch)
{
    private readonly QuadCutter cutter = new();
    private Vector3 origin, right, up;
    private int mask = -1;
    private Tile? shape;
    private bool isOutside, isHidden;
    private Matrix4x4 shapeSpace;

    public Color Color { get; set; }
    public Color Outline { get; set; }

    /// <summary>See <see cref="QuadVertex.Shape"/>.</summary>
    public Vector2 Shape { get; set; }

    public void SetMasks(ReadOnlySpan<VisibleMask> masks) => cutter.SetMasks(masks);

    /// <summary>From now on, places are in that space, and what lies outside of the mask is cut off.</summary>
    public void SetPlane(in Matrix4x4 toWorld, int mask = -1)
    {
        origin = toWorld.Translation;
        right = new(toWorld.M11, toWorld.M12, toWorld.M13);
        up = new(toWorld.M21, toWorld.M22, toWorld.M23);
        this.mask = mask;
        shape = null;
        isHidden = false;
        Shape = default;
    }

    /// <summary>
    /// Also cuts along a mask's picture. <paramref name="space"/> maps places onto the picture, whose corners are (0, 0) and (1, 1).
    /// </summary>
    public void SetShape(Tile picture, in Matrix4x4 space, bool isOutside)
    {
        shape = picture;
        shapeSpace = space;
        this.isOutside = isOutside;
    }

    /// <summary>Draws nothing more in this plane. Pictures are still asked for, and so are ready sooner.</summary>
    public void Hide() => isHidden = true;

    /// <summary>Part of a tile, from one texture place at the upper left to another at the lower right, on a rectangle.</summary>
    public void Draw(Tile tile, Vector2 min, Vector2 max, Vector2 upperLeft, Vector2 lowerRight)
    {
        Span<QuadVertex> corners = stackalloc QuadVertex[4];
        Fill(ref corners[0], min, new(upperLeft.X, lowerRight.Y));
        Fill(ref corners[1], new(min.X, max.Y), upperLeft);
        Fill(ref corners[2], max, new(lowerRight.X, upperLeft.Y));
        Fill(ref corners[3], new(max.X, min.Y), lowerRight);
        Add(tile, corners);
    }

    /// <summary>A flat form whose corners lie on the tile as they do on the rectangle.</summary>
    public void DrawPart(Tile tile, Vector2 min, Vector2 size, ReadOnlySpan<Vector2> fractions)
    {
        Span<QuadVertex> corners = stackalloc QuadVertex[fractions.Length];
        for (int i = 0; i < fractions.Length; i++)
            Fill(ref corners[i], min + size * fractions[i], tile.Corner + tile.Extent * new Vector2(fractions[i].X, 1f - fractions[i].Y));
        Add(tile, corners);
    }

    private void Fill(ref QuadVertex corner, Vector2 place, Vector2 texturePlace)
    {
        corner.Position = origin + right * place.X + up * place.Y;
        corner.TexturePlace = texturePlace;
        corner.Color = Color;
        corner.Outline = Outline;
        corner.Shape = Shape;
    }

    private void Add(Tile tile, ReadOnlySpan<QuadVertex> corners)
    {
        if (isHidden)
            return;

        if (mask >= 0)
            corners = cutter.Cut(corners, mask);

        // A form of more corners is a fan of quads; the last of them may be a triangle.
        for (int i = 1; i + 1 < corners.Length; i += 2)
        {
            Span<QuadVertex> quad = batch.Add(tile.Page!, shape, isOutside, shapeSpace);
            quad[0] = corners[0];
            quad[1] = corners[i];
            quad[2] = corners[i + 1];
            quad[3] = corners[Math.Min(i + 2, corners.Length - 1)];
        }
    }
}
