using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using FontStashSharp.Interfaces;
using FontStashSharp.Rasterizers.StbTrueTypeSharp;

namespace Kestrane.Engine;

/// <summary>A font, which can be measured without a window.</summary>
internal sealed class FontFace
{
    // Advances are rounded to whole pixels, so they are measured at a size where a pixel hardly matters.
    private const float MEASURED_SIZE = 2048f;

    private const float STAND_IN_ADVANCE = 0.5f;

    /// <summary>The letter that takes the place of those that no font has.</summary>
    private const int BOX = '□';

    private readonly IFontSource? source;
    private readonly Lazy<FontFace?>? spare;
    private readonly Action<string>? note;
    private readonly ConcurrentDictionary<int, Glyph> letters = [];

    /// <summary>A stand-in for a missing font: every letter is half as wide as the text is high.</summary>
    public FontFace()
    {
        Ascent = 0.95f;
        Descent = 0.25f;
        Bold = this;
    }

    /// <param name="spare">The font that draws the letters which this one lacks.</param>
    /// <param name="note">Is told of each letter that neither has.</param>
    public FontFace(byte[] file, FontFace? bold, Lazy<FontFace?>? spare, Action<string> note)
    {
        (this.spare, this.note) = (spare, note);
        source = new StbTrueTypeSharpLoader(new StbTrueTypeSharpSettings()).Load(file);
        Bold = bold ?? this;

        int header = FindTable(file, "head"), lines = FindTable(file, "hhea");
        float unitsPerEm = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(header + 18));
        Ascent = BinaryPrimitives.ReadInt16BigEndian(file.AsSpan(lines + 4)) / unitsPerEm;
        Descent = -BinaryPrimitives.ReadInt16BigEndian(file.AsSpan(lines + 6)) / unitsPerEm;
    }

    /// <summary>The heights above and below the baseline, for a font size of 1, like all lengths here.</summary>
    public float Ascent { get; }
    public float Descent { get; }

    /// <summary>The font reader takes the line height for the font size.</summary>
    public float LineHeight => Ascent + Descent;

    /// <summary>The bold font of the same family; this font itself if there is none.</summary>
    public FontFace Bold { get; }

    public float GetAdvance(Rune letter) => Find(letter).Advance;

    /// <summary>The correction to the distance between two letters.</summary>
    public float GetKerning(Rune left, Rune right) =>
        Find(left) is { Face: { source: { } drawn } face, Id: int leftId } && Find(right) is { Id: int rightId } other && other.Face == face
            ? drawn.GetGlyphKernAdvance(leftId, rightId, MEASURED_SIZE * face.LineHeight) / MEASURED_SIZE : 0f;

    /// <summary>
    /// The pixels that a letter covers at that size, counted from the pen with y down. Null if the letter is invisible.
    /// </summary>
    public (int Left, int Top, int Width, int Height)? Measure(Rune letter, int size)
    {
        if (Find(letter) is not { Face: { source: { } drawn } face, Id: int id })
            return null;

        drawn.GetGlyphMetrics(id, size * face.LineHeight, out _, out int left, out int top, out int right, out int bottom);
        return right > left && bottom > top ? (left, top, right - left, bottom - top) : null;
    }

    /// <summary>Paints a letter for which <see cref="Measure"/> wasn't null, on any thread.</summary>
    public LetterShape Paint(Rune letter, int size)
    {
        (int left, int top, int width, int height) = Measure(letter, size) ?? default;
        byte[] coverage = new byte[width * height];
        (FontFace face, int? id, _) = Find(letter);
        face.source!.RasterizeGlyphBitmap(id!.Value, size * face.LineHeight, coverage, 0, width, height, width);
        return new LetterShape(coverage, width, height, left, top);
    }

    private Glyph Find(Rune letter) => letters.TryGetValue(letter.Value, out Glyph found) ? found : letters[letter.Value] = Look(letter);

    private Glyph Look(Rune letter)
    {
        if (source is null)
            return new Glyph(this, null, letter.Value < ' ' ? 0f : STAND_IN_ADVANCE);
        if (source.GetGlyphId(letter.Value) is int id)
            return Describe(source, id);
        if (IsInvisible(letter))
            return new Glyph(this, null, 0f);
        if (spare?.Value is { } other)
            return other.Find(letter);

        note?.Invoke($"No font has the letter U+{letter.Value:X4}; a box takes its place.");
        return Describe(source, source.GetGlyphId(BOX) ?? 0);
    }

    private Glyph Describe(IFontSource drawn, int id)
    {
        drawn.GetGlyphMetrics(id, MEASURED_SIZE * LineHeight, out int advance, out _, out _, out _, out _);
        return new Glyph(this, id, advance / MEASURED_SIZE);
    }

    /// <summary>Whether it is no letter by itself, such as a line's end, or a sign that changes the one before it.</summary>
    private static bool IsInvisible(Rune letter) => Rune.GetUnicodeCategory(letter) is UnicodeCategory.Control or UnicodeCategory.Format
        or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator or UnicodeCategory.NonSpacingMark;

    private static int FindTable(byte[] file, string name)
    {
        int count = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(4));
        for (int entry = 12; entry < 12 + count * 16; entry += 16)
            if (Encoding.ASCII.GetString(file, entry, 4) == name)
                return BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(entry + 8));

        throw new InvalidDataException($"The font has no table '{name}'.");
    }

    /// <param name="Face">The font that draws the letter.</param>
    /// <param name="Id">Its place in that font; null for an invisible one.</param>
    private readonly record struct Glyph(FontFace Face, int? Id, float Advance);
}
