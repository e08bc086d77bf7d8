using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>The positions of a label's letters in its rectangle, in units from its lower left corner, y up.</summary>
internal sealed class TextLayout
{
    private const float SMALLEST = 0.7f;
    private const int SEARCH_STEPS = 10;

    private readonly RichText rich = new();
    private readonly LineBreaker breaker = new();
    private readonly List<TextRun> runs = [];
    private float[] offsets = [];
    private TextStyle style;

    public FontFace Font { get; private set; }

    /// <summary>The font size at which the text fits its rectangle, in units.</summary>
    public float Size { get; private set; }

    /// <summary>The visible text, without markup.</summary>
    public string Text => rich.Plain;

    /// <summary>Pieces of one line with the same style, cut off after the visible characters.</summary>
    public ReadOnlySpan<TextRun> Runs => CollectionsMarshal.AsSpan(runs);

    /// <summary>For each char of <see cref="Text"/>, the distance from the start of its run to its letter.</summary>
    public ReadOnlySpan<float> Offsets => offsets.AsSpan(0, Text.Length);

    /// <summary>The width that the outline adds on both sides of the text.</summary>
    private float OutlineRoom => 2f * style.OutlineWidth / style.Size;

    public TextLayout(string text, TextStyle style, FontFace font) => SetText(text, style, font);

    [MemberNotNull(nameof(style), nameof(Font))]
    public void SetText(string text, TextStyle style, FontFace font)
    {
        this.style = style;
        Font = font;
        rich.Parse(text);
        breaker.Measure(rich, font);
    }

    /// <summary>
    /// The size that the text takes in that width, at any height. Text that is too long wraps; if <paramref name="shrinksFirst"/>, only when it
    /// doesn't fit at its smallest size.
    /// </summary>
    public Vector2 Measure(float maxWidth, bool shrinksFirst)
    {
        float room = maxWidth / style.Size - OutlineRoom;
        if (breaker.NaturalWidth <= room || (shrinksFirst && breaker.NaturalWidth * SMALLEST <= room))
            return ToUnits(MathF.Min(breaker.NaturalWidth, room), breaker.NaturalLines);

        float scale = WrapFreely(room);
        return ToUnits(breaker.Widest() * scale, breaker.Lines.Length * scale);
    }

    /// <summary><see cref="Measure"/> for text that never wraps.</summary>
    public Vector2 MeasureLine(float maxWidth) =>
        ToUnits(MathF.Min(breaker.NaturalWidth, maxWidth / style.Size - OutlineRoom), breaker.NaturalLines);

    public bool FitsInLine(float width) => breaker.NaturalWidth * SMALLEST <= width / style.Size - OutlineRoom;

    /// <summary>Puts the letters into a rectangle. Text that <paramref name="wraps"/> was measured for the rectangle's width.</summary>
    public void Place(Vector2 rectangle, bool wraps, int? visibleCharacters)
    {
        Vector2 room = rectangle / style.Size - new Vector2(OutlineRoom);
        float scale = room.X <= 0f || room.Y <= 0f ? 1f : wraps ? WrapFreely(room.X) : Fit(room);
        Size = style.Size * scale;

        runs.Clear();
        if (offsets.Length < Text.Length)
            offsets = new float[Math.Max(Text.Length, 16)];

        Vector2 align = style.Align.ToFractions();
        float lineHeight = Font.LineHeight * Size;
        float inset = style.OutlineWidth * scale;
        float spare = rectangle.Y - 2f * inset - lineHeight * breaker.Lines.Length;
        float baseline = rectangle.Y - inset - spare * (1f - align.Y) - Font.Ascent * Size;
        int end = Math.Clamp(visibleCharacters ?? Text.Length, 0, Text.Length);
        foreach (TextLine line in breaker.Lines)
        {
            float x = inset + (rectangle.X - 2f * inset - line.Width * Size) * align.X;
            AddRuns(line, x, baseline, end);
            baseline -= lineHeight;
        }
    }

    public string? FindLink(Vector2 point)
    {
        foreach (ref readonly TextRun run in Runs)
            if (run.Link is not null && point.X >= run.X && point.X <= run.X + run.Width
                && point.Y >= run.Y - Font.Descent * Size && point.Y <= run.Y + Font.Ascent * Size)
                return run.Link;

        return null;
    }

    private Vector2 ToUnits(float width, float lineCount) =>
        new Vector2(width + OutlineRoom, lineCount * Font.LineHeight + OutlineRoom) * style.Size;

    /// <summary>Wraps the text at full size, unless a single word is too long for that.</summary>
    private float WrapFreely(float width)
    {
        float scale = Math.Clamp(width / MathF.Max(breaker.LongestWord, float.Epsilon), SMALLEST, 1f);
        Wrap(width / scale);
        return scale;
    }

    private void Wrap(float width)
    {
        if (style.Align.ToFractions().X == 0.5f)
            breaker.BreakEvenly(width);
        else
            breaker.Break(width);
    }

    private float Fit(Vector2 room)
    {
        float unbroken = MathF.Min(1f, room.Y / (breaker.NaturalLines * Font.LineHeight));
        if (breaker.NaturalWidth > 0f)
            unbroken = MathF.Min(unbroken, room.X / breaker.NaturalWidth);

        if (unbroken >= SMALLEST)
        {
            breaker.Break(float.PositiveInfinity);
            return unbroken;
        }

        // A binary search between the size at which the text needs no break and the size at which its longest word fits.
        float low = unbroken, high = MathF.Min(1f, room.X / breaker.LongestWord);
        for (int i = 0; i <= SEARCH_STEPS; i++)
        {
            float scale = i == 0 ? high : (low + high) / 2f;
            breaker.Break(room.X / scale);
            bool fits = breaker.Lines.Length * Font.LineHeight * scale <= room.Y;
            (low, high) = fits ? (scale, high) : (low, scale);
            if (low == high)
                break;
        }

        Wrap(room.X / low);
        return low;
    }

    private void AddRuns(TextLine line, float x, float baseline, int end)
    {
        end = Math.Min(end, line.Start + line.Length);
        foreach (ref readonly TextSpan span in rich.Spans)
        {
            int start = Math.Max(span.Start, line.Start);
            int stop = Math.Min(span.Start + span.Length, end);
            if (start >= stop)
                continue;

            float width = 0f;
            for (int i = start; i < stop; i++)
            {
                offsets[i] = width;
                width += breaker.GetAdvance(i) * Size;
            }

            runs.Add(new TextRun
            {
                Font = span.IsBold ? Font.Bold : Font,
                Start = start,
                Length = stop - start,
                X = x,
                Y = baseline,
                Width = width,
                Color = span.Color,
                IsUnderlined = span.IsUnderlined,
                Link = span.Link,
            });
            x += width;
        }
    }
}
