namespace Kestrane.Engine;

/// <summary>Text that doesn't fit its rectangle shrinks to 70 %, then wraps.</summary>
public sealed class Label : Component
{
    /// <summary>May hold &lt;b&gt;, &lt;u&gt;, &lt;color=#RRGGBB&gt; and &lt;link="id"&gt;.</summary>
    public string Text { get; set; }
    public TextStyle Style { get; set; }

    /// <summary>Shows only so many characters; the text keeps its place.</summary>
    public int? VisibleCharacters { get; set; }

    /// <summary>Raised with the id of the link that was tapped.</summary>
    public SceneEvent<string> OnLink { get; }

    /// <summary>Takes the markup from a text that someone else wrote, such as a player's name.</summary>
    public static string Escape(string text) => RichText.Escape(text);

    /// <summary>How its text stands in the rectangle now.</summary>
    internal TextLayout Layout { get; }
}
