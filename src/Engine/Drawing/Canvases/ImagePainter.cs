namespace Kestrane.Engine;

internal sealed class ImagePainter(QuadBrush brush, PictureTiles pictures, TileAtlas atlas)
{
    private static readonly Color missing = new(60, 90, 120, 90);

    /// <param name="pixelsPerUnit">How large a unit of the element is seen when nothing moves.</param>
    public void Paint(Image image, in VisibleElement element, float pixelsPerUnit)
    {
        Picture picture = image.Picture!;
        (Vector2 min, Vector2 size) = (element.Min, element.Size);
        if (image.KeepsAspect)
            (min, size) = Fit(picture, min, size);

        if (picture.IsMissing)
        {
            brush.Color = Blend(missing, element.Alpha);
            if (atlas.Use(atlas.White))
                Stretch(atlas.White, min, size, image);
            return;
        }

        bool hasBorder = picture.Border != default;
        float width = hasBorder ? picture.NaturalSize.X * pixelsPerUnit : MathF.Max(size.X, size.Y * picture.Width / picture.Height) * pixelsPerUnit;
        if (pictures.Find(picture, width) is not { } tile)
            return;

        brush.Color = Blend(image.Color, element.Alpha);
        if (hasBorder && image.FillShape != FillShape.Clockwise)
            Stretch(tile, picture, min, size, image);
        else
            Stretch(tile, min, size, image);
    }

    /// <summary>With the alpha multiplied in.</summary>
    public static Color Blend(Color color, float alpha)
    {
        float strength = color.A / 255f * alpha;
        return new Color((int)(color.R * strength), (int)(color.G * strength), (int)(color.B * strength), (int)(255f * strength));
    }

    private static (Vector2 Min, Vector2 Size) Fit(Picture picture, Vector2 min, Vector2 size)
    {
        float scale = MathF.Min(size.X / picture.Width, size.Y / picture.Height);
        Vector2 fitting = new Vector2(picture.Width, picture.Height) * scale;
        return (min + (size - fitting) / 2f, fitting);
    }

    private void Stretch(Tile tile, Vector2 min, Vector2 size, Image image)
    {
        float amount = Math.Clamp(image.FillAmount, 0f, 1f);
        if (image.FillShape == FillShape.Clockwise && amount < 1f)
        {
            DrawSlice(tile, min, size, amount);
            return;
        }

        Vector2 shown = image.FillShape == FillShape.LeftToRight ? new(amount, 1f) : new(1f, amount);
        Vector2 lowerRight = tile.Corner + tile.Extent * new Vector2(shown.X, 1f);
        brush.Draw(tile, min, min + size * shown, tile.Corner + tile.Extent * new Vector2(0f, 1f - shown.Y), lowerRight);
    }

    /// <summary>The corners keep their size, the sides are stretched one way, the middle both.</summary>
    private void Stretch(Tile tile, Picture picture, Vector2 min, Vector2 size, Image image)
    {
        Insets border = picture.Border;
        float room = MathF.Min(1f, MathF.Min(size.X / MathF.Max(1f, border.Left + border.Right), size.Y / MathF.Max(1f, border.Top + border.Bottom)));
        Vector2 natural = picture.NaturalSize, end = min + size;
        if (image.FillAmount < 1f)
            end = min + size * (image.FillShape == FillShape.LeftToRight ? new(image.FillAmount, 1f) : new Vector2(1f, image.FillAmount));

        ReadOnlySpan<float> across = [min.X, min.X + border.Left * room, min.X + size.X - border.Right * room, min.X + size.X];
        ReadOnlySpan<float> upwards = [min.Y, min.Y + border.Bottom * room, min.Y + size.Y - border.Top * room, min.Y + size.Y];
        ReadOnlySpan<float> tileAcross = [0f, border.Left / natural.X, 1f - border.Right / natural.X, 1f];
        ReadOnlySpan<float> tileUpwards = [0f, border.Bottom / natural.Y, 1f - border.Top / natural.Y, 1f];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                Vector2 low = new(across[column], upwards[row]), high = new(across[column + 1], upwards[row + 1]);
                Vector2 shownHigh = Vector2.Min(high, end);
                if (shownHigh.X <= low.X || shownHigh.Y <= low.Y)
                    continue;

                Vector2 tileLow = new(tileAcross[column], tileUpwards[row]), tileHigh = new(tileAcross[column + 1], tileUpwards[row + 1]);
                tileHigh = tileLow + (tileHigh - tileLow) * (shownHigh - low) / (high - low);
                brush.Draw(
                    tile, low, shownHigh, tile.Corner + tile.Extent * new Vector2(tileLow.X, 1f - tileHigh.Y),
                    tile.Corner + tile.Extent * new Vector2(tileHigh.X, 1f - tileLow.Y));
            }
    }

    /// <summary>Draws a slice of a circle, clockwise from the top.</summary>
    private void DrawSlice(Tile tile, Vector2 min, Vector2 size, float amount)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        Vector2 middle = new(0.5f);
        for (int quarter = 0; quarter < 4; quarter++)
        {
            float share = Math.Clamp(amount * 4f - quarter, 0f, 1f);
            if (share <= 0f)
                return;

            // For corners of a square, an eighth of the way round leads from the middle of a side into a corner.
            corners[0] = middle;
            corners[1] = OnEdge(quarter);
            corners[2] = OnEdge(quarter + MathF.Min(share, 0.5f));
            corners[3] = OnEdge(quarter + share);
            brush.DrawPart(tile, min, size, corners);
        }

        Vector2 OnEdge(float quarters)
        {
            (float x, float y) = MathF.SinCos(quarters * MathF.PI / 2f);
            return middle + new Vector2(x, y) * (0.5f / MathF.Max(MathF.Abs(x), MathF.Abs(y)));
        }
    }
}
