using System.Text;

namespace Kestrane.Engine;

internal sealed class TextPainter(QuadBrush brush, TileAtlas atlas)
{
    private const float LINE_DEPTH = 0.13f;
    private const float LINE_THICKNESS = 0.07f;

    private readonly Typesetter typesetter = new(atlas);

    /// <param name="pixelsPerUnit">How large a unit of the element is seen when nothing moves.</param>
    /// <param name="scale">By how much it is larger at this moment.</param>
    public void Paint(Label label, in VisibleElement element, float pixelsPerUnit, float scale)
    {
        TextLayout layout = label.Layout;
        TextStyle style = label.Style;
        float pixels = layout.Size * pixelsPerUnit;
        Vector2 shape = new(
            Letters.SPREAD * MathF.Max(pixels * scale, 1f),
            Letters.EDGE - style.OutlineWidth / style.Size / Letters.SPREAD);

        ReadOnlySpan<float> offsets = layout.Offsets;
        foreach (ref readonly TextRun run in layout.Runs)
        {
            Letters letters = typesetter.Get(run.Font, pixels);
            Vector2 pen = element.Min + new Vector2(run.X, run.Y);
            brush.Color = ImagePainter.Blend(run.Color ?? style.Color, element.Alpha);
            brush.Outline = style.OutlineWidth > 0f ? ImagePainter.Blend(style.Outline, element.Alpha) : default;
            brush.Shape = shape;

            int place = run.Start;
            foreach (Rune rune in layout.Text.AsSpan(run.Start, run.Length).EnumerateRunes())
            {
                if (letters.Find(rune) is { } letter)
                {
                    Vector2 corner = pen + new Vector2(offsets[place], 0f) + letter.Corner * layout.Size;
                    Tile tile = letter.Tile;
                    brush.Draw(tile, corner, corner + letter.Size * layout.Size, tile.Corner, tile.Corner + tile.Extent);
                }

                place += rune.Utf16SequenceLength;
            }

            if (run.IsUnderlined)
                DrawLine(pen, run.Width, layout.Size);
        }
    }

    private void DrawLine(Vector2 pen, float width, float size)
    {
        Tile white = atlas.White;
        if (!atlas.Use(white))
            return;

        brush.Shape = default;
        Vector2 min = pen - new Vector2(0f, (LINE_DEPTH + LINE_THICKNESS) * size);
        brush.Draw(white, min, min + new Vector2(width, LINE_THICKNESS * size), white.Corner, white.Corner + white.Extent);
    }
}
