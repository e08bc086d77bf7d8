namespace Kestrane.Engine;

/// <summary>Letters that stand side by side and look alike.</summary>
internal struct TextRun
{
    public FontFace Font;

    /// <summary>The part of <see cref="TextLayout.Text"/>.</summary>
    public int Start;
    public int Length;

    /// <summary>The start of its baseline.</summary>
    public float X;
    public float Y;
    public float Width;

    /// <summary>In place of the style's colour.</summary>
    public Color? Color;
    public bool IsUnderlined;
    public string? Link;
}
