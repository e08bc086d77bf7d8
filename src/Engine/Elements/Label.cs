namespace Kestrane.Engine;

/// <summary>
/// Text that doesn't fit its rectangle shrinks to 70 %, then wraps. In a column, or with a width of its own, it wraps at once.
/// </summary>
public sealed class Label : Component, IContent, IClickTarget
{
    private static readonly TextStyle plainStyle = new("", 36f, Color.White);

    private TextLayout? layout;
    private bool isTextKnown, isPlaced, isCutOff;
    private Vector2 placedFor;

    /// <summary>May hold &lt;b&gt;, &lt;u&gt;, &lt;color=#RRGGBB&gt; and &lt;link="id"&gt;.</summary>
    public string Text
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            ForgetText();
        }
    } = "";

    public TextStyle Style
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            ForgetText();
        }
    } = plainStyle;

    /// <summary>Shows only so many characters; the text keeps its place.</summary>
    public int? VisibleCharacters
    {
        get;
        set
        {
            field = value;
            isPlaced = false;
        }
    }

    /// <summary>For names: never wraps, and ends in "…" where it is too long even when it has shrunk.</summary>
    public bool IsOneLine { get; set; }

    /// <summary>For whole sentences: the first letter is shown as a capital, unless markup comes before it.</summary>
    public bool IsSentence { get; set; }

    /// <summary>Raised with the id of the link that was tapped.</summary>
    public SceneEvent<string> OnLink { get; } = new();

    internal bool HasLinks => Text.Contains("<link=", StringComparison.Ordinal);

    internal TextLayout Layout
    {
        get
        {
            TextLayout current = KnowText();
            Vector2 size = Rect.Size;
            if (isPlaced && size == placedFor)
                return current;

            if (IsOneLine)
                CutOff(current = KnowWholeText(), size.X);
            bool wraps = !ShrinksFirst && !IsOneLine && current.Measure(size.X, shrinksFirst: false).Y <= size.Y + 0.1f;
            current.Place(size, wraps, VisibleCharacters);
            (isPlaced, placedFor) = (true, size);
            return current;
        }
    }

    private bool ShrinksFirst => !Rect.HasOwnWidth && !Rect.IsInColumn;

    /// <summary>Escapes markup in text that isn't the game's own, such as a player's name.</summary>
    public static string Escape(string text) => RichText.Escape(text);

    /// <summary>Finds the link at a point of the label's rectangle, counted from the lower left.</summary>
    internal string? FindLink(Vector2 point) => HasLinks ? Layout.FindLink(point) : null;

    void IClickTarget.Click(Vector2 windowPoint)
    {
        if (Rect.FindPoint(windowPoint) is Vector2 point && FindLink(point - Rect.Min) is string link)
            OnLink.Raise(link);
    }

    Vector2 IContent.Measure(float maxWidth) =>
        IsOneLine ? KnowWholeText().MeasureLine(maxWidth) : KnowText().Measure(maxWidth, ShrinksFirst);

    /// <summary>Restores text that was cut off, because the rectangle may be wider now.</summary>
    private TextLayout KnowWholeText()
    {
        if (isCutOff)
            isTextKnown = isPlaced = false;
        return KnowText();
    }

    private void CutOff(TextLayout current, float width)
    {
        string whole = current.Text;
        if (whole.Length < 2 || current.FitsInLine(width))
            return;

        // Halves the range with each step, because a name from a server may have any length.
        int fitting = 1, tooLong = whole.Length;
        while (tooLong - fitting > 1)
        {
            int length = (fitting + tooLong) / 2;
            Show(length);
            if (current.FitsInLine(width))
                fitting = length;
            else
                tooLong = length;
        }

        Show(fitting);
        isCutOff = true;

        void Show(int length) => current.SetText(Escape(whole[..length].TrimEnd()) + "…", Style, current.Font);
    }

    private void ForgetText()
    {
        isTextKnown = isPlaced = false;
        Rect.MarkStale();
    }

    private TextLayout KnowText()
    {
        if (isTextKnown)
            return layout!;

        FontFace font = Host.Canvases.Fonts.Get(Style.Font);
        string text = IsSentence && Text.Length > 0 ? char.ToUpperInvariant(Text[0]) + Text[1..] : Text;
        if (layout is null)
            layout = new TextLayout(text, Style, font);
        else
            layout.SetText(text, Style, font);

        (isTextKnown, isCutOff) = (true, false);
        return layout;
    }
}
