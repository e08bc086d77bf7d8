namespace Kestrane.Engine;

/// <summary>A piece of text that looks the same throughout and leads to the same place.</summary>
internal struct TextSpan
{
    public int Start;
    public int Length;
    public bool IsBold;
    public bool IsUnderlined;
    public Color? Color;
    public string? Link;
}
