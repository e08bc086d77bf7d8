using System.Text;

namespace Vantry;

public static class NumbersFormatter
{
    /// <summary>Exactly so many characters: the last digits, with padding before them.</summary>
    public static void AppendDigitsFast(StringBuilder builder, int value, int len, char padding)
    {
        int start = builder.Length;
        builder.Append(padding, len);
        for (int i = start + len - 1; i >= start; i--, value /= 10)
        {
            if (value == 0 && i < start + len - 1)
                return;
            builder[i] = (char)('0' + (value % 10));
        }
    }
}
