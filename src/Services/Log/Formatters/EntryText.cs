using System.Globalization;
using System.Text;

namespace Vantry;

/// <summary>The parts of a line that several formatters write.</summary>
internal static class EntryText
{
    /// <summary>Adds the tag, the categories, the message and the exception.</summary>
    public static StringBuilder AppendContent(this StringBuilder builder, Entry entry, ICategoryFormatter? categories, bool cleanUp)
    {
        builder.Append(entry.Tag).Append('|');
        if (categories is not null)
            builder.Append(categories.GetString(entry.Category)).Append('|');
        builder.Append(entry.Message);
        return entry.Exception is null ? builder : builder.Append(" --> ").Append(GetErrorText(entry, cleanUp));
    }

    public static StringBuilder AppendTime(this StringBuilder builder, Entry entry, string format) =>
        builder.Append(entry.TimeStamp.ToString(format, CultureInfo.InvariantCulture));

    public static string GetErrorText(Entry entry, bool cleanUp)
    {
        string text = entry.Exception?.ToString() ?? "";
        return cleanUp ? ExceptionUtil.CleanStackTrace(text) : text;
    }
}
