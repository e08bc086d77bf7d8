using System.Globalization;
using System.Text;

namespace Kestrane.Engine;

/// <summary>A text taken apart into its letters and its markup. What is no markup that we know stays text.</summary>
internal sealed class RichText
{
    private const string ESCAPED = "&lt;";

    private readonly StringBuilder plain = new();
    private readonly List<TextSpan> spans = [];
    private readonly List<Color> colors = [];
    private readonly List<string> links = [];
    private int boldDepth, underlineDepth;

    public string Plain { get; private set; } = "";

    /// <summary>All of the plain text, piece by piece.</summary>
    public ReadOnlySpan<TextSpan> Spans => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(spans);

    /// <summary>Takes from a text whatever could be read as markup, so that it is shown as it was written.</summary>
    public static string Escape(string text) => text.Replace("<", ESCAPED);

    public void Parse(string text)
    {
        spans.Clear();
        if (text.AsSpan().IndexOfAny('<', '&') < 0)
        {
            Plain = text;
            if (text.Length > 0)
                spans.Add(new TextSpan { Length = text.Length });
            return;
        }

        plain.Clear();
        colors.Clear();
        links.Clear();
        boldDepth = underlineDepth = 0;
        int spanStart = 0;
        for (int i = 0; i < text.Length;)
        {
            ReadOnlySpan<char> rest = text.AsSpan(i);
            if (rest[0] == '<' && rest.IndexOf('>') is > 0 and int end)
            {
                TextSpan before = Look(spanStart);
                if (Apply(rest[1..end]))
                {
                    Close(before);
                    spanStart = plain.Length;
                    i += end + 1;
                    continue;
                }
            }

            bool isEscaped = rest.StartsWith(ESCAPED);
            plain.Append(isEscaped ? '<' : rest[0]);
            i += isEscaped ? ESCAPED.Length : 1;
        }

        Close(Look(spanStart));
        Plain = plain.ToString();
    }

    private TextSpan Look(int start) => new()
    {
        Start = start,
        IsBold = boldDepth > 0,
        IsUnderlined = underlineDepth > 0,
        Color = colors.Count > 0 ? colors[^1] : null,
        Link = links.Count > 0 ? links[^1] : null,
    };

    private void Close(TextSpan span)
    {
        span.Length = plain.Length - span.Start;
        if (span.Length > 0)
            spans.Add(span);
    }

    private bool Apply(ReadOnlySpan<char> tag)
    {
        switch (tag)
        {
            case "b":
                boldDepth++;
                return true;
            case "u":
                underlineDepth++;
                return true;
            case "/b":
                return boldDepth > 0 && boldDepth-- > 0;
            case "/u":
                return underlineDepth > 0 && underlineDepth-- > 0;
            case "/color":
                return RemoveLast(colors);
            case "/link":
                return RemoveLast(links);
        }

        if (tag.StartsWith("color=#") && ReadColor(tag["color=#".Length..]) is Color color)
        {
            colors.Add(color);
            return true;
        }

        if (tag.StartsWith("link=\"") && tag.EndsWith("\"") && tag.Length > "link=\"".Length)
        {
            links.Add(tag["link=\"".Length..^1].ToString());
            return true;
        }

        return false;
    }

    private static bool RemoveLast<T>(List<T> open)
    {
        if (open.Count == 0)
            return false;

        open.RemoveAt(open.Count - 1);
        return true;
    }

    private static Color? ReadColor(ReadOnlySpan<char> digits)
    {
        if (digits.Length != 6
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint rgb))
            return null;

        return new Color((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);
    }
}
