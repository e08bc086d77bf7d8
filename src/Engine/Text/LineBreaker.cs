using System.Runtime.InteropServices;
using System.Text;

namespace Kestrane.Engine;

/// <summary>Measures each letter of a text and breaks the text into lines. All lengths are for a font size of 1.</summary>
internal sealed class LineBreaker
{
    // Added to measured widths, so that rounding doesn't wrap a text in its own width.
    private const float ROUNDING = 0.001f;

    private const int MOST_EVEN_LINES = 5;
    private const int SEARCH_STEPS = 8;

    private readonly List<TextLine> lines = [];
    private float[] advances = [];
    private string text = "";

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(lines);

    /// <summary>The width before any wrapping. <see cref="LongestWord"/> is that of the longest piece that shouldn't be broken.</summary>
    public float NaturalWidth { get; private set; }
    public int NaturalLines { get; private set; }
    public float LongestWord { get; private set; }

    public float GetAdvance(int index) => advances[index];

    public void Measure(RichText rich, FontFace font)
    {
        text = rich.Plain;
        if (advances.Length < text.Length)
            advances = new float[Math.Max(text.Length, 16)];

        foreach (TextSpan span in rich.Spans)
            MeasureSpan(span, span.IsBold ? font.Bold : font);

        Break(float.PositiveInfinity);
        NaturalLines = lines.Count;
        NaturalWidth = Widest();
        LongestWord = FindLongestWord();
    }

    /// <summary>Wraps lines that are wider, between words if possible, else within a word.</summary>
    public void Break(float maxWidth)
    {
        lines.Clear();
        int start = 0, breakAt = -1;
        float width = 0f, widthAtBreak = 0f;
        for (int i = 0; i < text.Length; i++)
        {
            char letter = text[i];
            if (letter == '\n')
            {
                EndLine(start, i);
                start = i + 1;
                (width, breakAt) = (0f, -1);
                continue;
            }

            if (width + advances[i] > maxWidth + ROUNDING && letter != ' ' && i > start && !char.IsLowSurrogate(letter))
            {
                int end = breakAt > start ? breakAt : i;
                EndLine(start, end);
                width -= breakAt > start ? widthAtBreak : width;
                (start, breakAt) = (end, -1);
            }

            width += advances[i];
            if (MayBreakAfter(letter))
                (breakAt, widthAtBreak) = (i + 1, width);
        }

        EndLine(start, text.Length);
    }

    /// <summary>Breaks into as many lines as <see cref="Break"/>, but of similar length, so that the last line isn't a single word.</summary>
    public void BreakEvenly(float maxWidth)
    {
        Break(maxWidth);
        int count = lines.Count;
        if (count is 1 or > MOST_EVEN_LINES || count == NaturalLines)
            return;

        float low = LongestWord, high = maxWidth;
        for (int i = 0; i < SEARCH_STEPS && low < high; i++)
        {
            float width = (low + high) / 2f;
            Break(width);
            (low, high) = lines.Count > count ? (width, high) : (low, width);
        }

        Break(high);
    }

    public float Widest()
    {
        float widest = 0f;
        foreach (TextLine line in lines)
            widest = MathF.Max(widest, line.Width);

        return widest;
    }

    // Scripts without spaces, such as Chinese, may be broken after each character.
    private static bool MayBreakAfter(char letter) => letter is ' ' or '-' or (>= '\u2E80' and < '\uD800');

    private void MeasureSpan(TextSpan span, FontFace font)
    {
        int end = span.Start + span.Length;
        for (int i = span.Start; i < end;)
        {
            Rune letter = ReadRune(i);
            int next = i + letter.Utf16SequenceLength;
            advances[i] = font.GetAdvance(letter);
            if (next < end)
                advances[i] += font.GetKerning(letter, ReadRune(next));

            if (next - i > 1)
                advances[i + 1] = 0f;
            i = next;
        }
    }

    // A name that was cut off by length may end in half a surrogate pair.
    private Rune ReadRune(int index) => Rune.TryGetRuneAt(text, index, out Rune rune) ? rune : Rune.ReplacementChar;

    private void EndLine(int start, int end)
    {
        while (end > start && text[end - 1] == ' ')
            end--;

        float width = 0f;
        for (int i = start; i < end; i++)
            width += advances[i];

        lines.Add(new TextLine { Start = start, Length = end - start, Width = width });
    }

    private float FindLongestWord()
    {
        float longest = 0f, width = 0f;
        for (int i = 0; i < text.Length; i++)
        {
            bool isGap = text[i] is ' ' or '\n';
            width = isGap ? 0f : width + advances[i];
            longest = MathF.Max(longest, width);
            if (MayBreakAfter(text[i]))
                width = 0f;
        }

        return longest;
    }
}
