using System.Text;

namespace Vantry;

public static class NumbersFormatter
{
    /// <summary>Writes the last digits of a number in exactly <paramref name="len"/> characters, padded on the left.</summary>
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
