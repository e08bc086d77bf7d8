namespace Kestrane.Engine;

public sealed record ButtonStyle(string Picture, TextStyle Text)
{
    public string? DisabledPicture { get; init; }

    /// <summary>The outline of the text while the button is disabled. Without it, the outline stays as it is.</summary>
    public Color? DisabledOutline { get; init; }
    public string? Sound { get; init; }

    /// <summary>The text of a disabled button, for one that only looks so.</summary>
    public TextStyle DisabledText => Text with { Outline = DisabledOutline ?? Text.Outline };
}
