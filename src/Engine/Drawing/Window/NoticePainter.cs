using System.Text;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>Paints a message as the game's popups look, without the graphics driver. Lengths are in units of the design.</summary>
internal sealed class NoticePainter(string assets, NoticeStyle style, int displayHeight)
{
    private const float WIDTH = 920f, MARGIN = 28f, PADDING = 72f, GAP = 40f, ICON_SIZE = 200f;

    /// <summary>The height of a display on which a unit takes one pixel, and the least that it takes on any.</summary>
    private const float LARGE_DISPLAY = 2160f, SMALLEST_UNIT = 0.5f;

    /// <summary>Letters are painted that much larger than they are seen, so that they can stand between two pixels.</summary>
    private const int FINENESS = 4;
    private const int OUTLINE_STEPS = 16;

    private static readonly Vector2 button = new(460f, 136f);
    private static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly Fonts fonts = new(Path.Combine(assets, "fonts"), static _ => { });
    private readonly float unit = MathF.Max(SMALLEST_UNIT, displayHeight / LARGE_DISPLAY);

    public SKBitmap Paint(string text)
    {
        const float EDGE = MARGIN + PADDING, TEXT_WIDTH = WIDTH - 2f * EDGE;
        TextLayout words = new(RichText.Escape(text), style.Text, fonts.Get(style.Text.Font));
        float textHeight = words.Measure(TEXT_WIDTH, shrinksFirst: false).Y;
        float height = EDGE + ICON_SIZE + GAP + textHeight + GAP + button.Y + EDGE;

        SKBitmap picture = new(new SKImageInfo((int)(WIDTH * unit), (int)(height * unit), SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(picture);
        canvas.Clear(ToSkia(style.Sea));
        canvas.Scale(unit);
        Draw(canvas, style.Panel, SKRect.Create(MARGIN, MARGIN, WIDTH - 2f * MARGIN, height - 2f * MARGIN));
        Draw(canvas, "icon", SKRect.Create((WIDTH - ICON_SIZE) / 2f, EDGE, ICON_SIZE, ICON_SIZE));
        Write(canvas, words, style.Text, SKRect.Create(EDGE, EDGE + ICON_SIZE + GAP, TEXT_WIDTH, textHeight));

        SKRect place = SKRect.Create((WIDTH - button.X) / 2f, height - EDGE - button.Y, button.X, button.Y);
        Draw(canvas, style.Button.Picture, place);
        Write(canvas, new TextLayout(style.ButtonText, style.Button.Text, fonts.Get(style.Button.Text.Font)), style.Button.Text, place);
        return picture;
    }

    private void Draw(SKCanvas canvas, string name, SKRect place)
    {
        Picture drawing = Picture.Open(Path.Combine(assets, "drawings", name + ".svg"))!;
        using SKBitmap pixels = drawing.Paint(drawing.Width, drawing.Height)!;
        using SKImage image = SKImage.FromBitmap(pixels);
        Insets border = drawing.Border;
        if (border == default)
        {
            canvas.DrawImage(image, place, smooth);
            return;
        }

        SKRectI middle = new((int)border.Left, (int)border.Top, drawing.Width - (int)border.Right, drawing.Height - (int)border.Bottom);
        canvas.DrawImageNinePatch(image, middle, place, SKFilterMode.Linear);
    }

    private void Write(SKCanvas canvas, TextLayout words, TextStyle look, SKRect place)
    {
        words.Place(new(place.Width, place.Height), wraps: true, visibleCharacters: null);
        Vector2 corner = new(place.Left, place.Bottom);
        for (int step = 0; step < OUTLINE_STEPS && look.OutlineWidth > 0f; step++)
        {
            (float sin, float cos) = MathF.SinCos(step * MathF.Tau / OUTLINE_STEPS);
            Write(canvas, words, look.Outline, corner + new Vector2(cos, sin) * look.OutlineWidth);
        }

        Write(canvas, words, look.Color, corner);
    }

    /// <param name="corner">The lower left one of the text's rectangle.</param>
    private void Write(SKCanvas canvas, TextLayout words, Color color, Vector2 corner)
    {
        using SKPaint paint = new() { Color = ToSkia(color) };
        foreach (ref readonly TextRun run in words.Runs)
            for (int i = run.Start; i < run.Start + run.Length; i++)
                if (Rune.TryGetRuneAt(words.Text, i, out Rune letter))
                    DrawLetter(canvas, run.Font, letter, words.Size, corner + new Vector2(run.X + words.Offsets[i], -run.Y), paint);
    }

    private void DrawLetter(SKCanvas canvas, FontFace font, Rune letter, float size, Vector2 pen, SKPaint paint)
    {
        int pixels = (int)MathF.Ceiling(size * unit * FINENESS);
        if (font.Measure(letter, pixels) is null)
            return;

        LetterShape shape = font.Paint(letter, pixels);
        using SKBitmap form = new(new SKImageInfo(shape.Width, shape.Height, SKColorType.Alpha8));
        for (int y = 0; y < shape.Height; y++)
            shape.Coverage.AsSpan(y * shape.Width, shape.Width).CopyTo(form.GetPixelSpan()[(y * form.RowBytes)..]);

        using SKImage image = SKImage.FromBitmap(form);
        float scale = size / pixels;
        SKRect place = SKRect.Create(pen.X + shape.Left * scale, pen.Y + shape.Top * scale, shape.Width * scale, shape.Height * scale);
        canvas.DrawImage(image, place, smooth, paint);
    }

    private static SKColor ToSkia(Color color) => new(color.R, color.G, color.B, color.A);
}
