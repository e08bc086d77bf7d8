/*
 * Collects the parts of an interpolated trace message. The compiler calls the constructor first,
 * and makes the Append calls only if isWanted comes back true, so the values in the message aren't
 * even evaluated otherwise. The logger then takes the text with Read.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vantry;

/// <summary>Skips the formatting in <c>log.Trace($"...")</c> if no target writes traces.</summary>
[InterpolatedStringHandler]
public ref struct TraceText
{
    private DefaultInterpolatedStringHandler text;

    public TraceText(int literalLength, int formattedCount, Logger logger, out bool isWanted)
    {
        IsWanted = isWanted = logger.IsTraceEnabled;
        // If the trace isn't wanted, text stays at its default, so IsWanted has to be checked
        // before Read.
        if (isWanted)
            text = new DefaultInterpolatedStringHandler(literalLength, formattedCount, CultureInfo.InvariantCulture);
    }

    internal bool IsWanted { get; }

    public void AppendLiteral(string value) => text.AppendLiteral(value);
    public void AppendFormatted<T>(T value) => text.AppendFormatted(value);

    /// <summary>
    /// Also hands back the rented buffer, so the text can be read once.
    /// </summary>
    internal string Read() => text.ToStringAndClear();
}
