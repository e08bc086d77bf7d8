using System.Buffers.Binary;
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

    private readonly IFontSource? source;
    private readonly Dictionary<int, (int Id, float Advance)> letters = [];

    /// <summary>A stand-in for a missing font: every letter is half as wide as the text is high.</summary>
    public FontFace()
    {
        Ascent = 0.95f;
        Descent = 0.25f;
        Bold = this;
    }

    public FontFace(byte[] file, FontFace? bold)
    {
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

    public float GetAdvance(Rune letter) => Find(letter.Value).Advance;

    /// <summary>The correction to the distance between two letters.</summary>
    public float GetKerning(Rune left, Rune right) => source is null
        ? 0f
        : source.GetGlyphKernAdvance(Find(left.Value).Id, Find(right.Value).Id, MEASURED_SIZE * LineHeight) / MEASURED_SIZE;

    /// <summary>
    /// The pixels that a letter covers at that size, counted from the pen with y down. Null if the letter is invisible.
    /// </summary>
    public (int Left, int Top, int Width, int Height)? Measure(Rune letter, int size)
    {
        if (source?.GetGlyphId(letter.Value) is not int id)
            return null;

        source.GetGlyphMetrics(id, size * LineHeight, out _, out int left, out int top, out int right, out int bottom);
        return right > left && bottom > top ? (left, top, right - left, bottom - top) : null;
    }

    /// <summary>Paints a letter for which <see cref="Measure"/> wasn't null, on any thread.</summary>
    public LetterShape Paint(Rune letter, int size)
    {
        (int left, int top, int width, int height) = Measure(letter, size) ?? default;
        byte[] coverage = new byte[width * height];
        source!.RasterizeGlyphBitmap(source.GetGlyphId(letter.Value)!.Value, size * LineHeight, coverage, 0, width, height, width);
        return new LetterShape(coverage, width, height, left, top);
    }

    private (int Id, float Advance) Find(int codepoint)
    {
        if (letters.TryGetValue(codepoint, out (int Id, float Advance) letter))
            return letter;

        if (source is null)
            letter = (0, codepoint < ' ' ? 0f : STAND_IN_ADVANCE);
        else if (source.GetGlyphId(codepoint) is int id)
        {
            source.GetGlyphMetrics(id, MEASURED_SIZE * LineHeight, out int advance, out _, out _, out _, out _);
            letter = (id, advance / MEASURED_SIZE);
        }

        return letters[codepoint] = letter;
    }

    private static int FindTable(byte[] file, string name)
    {
        int count = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(4));
        for (int entry = 12; entry < 12 + count * 16; entry += 16)
            if (Encoding.ASCII.GetString(file, entry, 4) == name)
                return BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(entry + 8));

        throw new InvalidDataException($"The font has no table '{name}'.");
    }
}
