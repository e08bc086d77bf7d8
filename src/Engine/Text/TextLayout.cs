namespace Kestrane.Engine;

/// <summary>Where the letters of a label stand in its rectangle, in units from the rectangle's lower left corner, y up.</summary>
internal sealed class TextLayout
{
    public FontFace Font { get; }

    /// <summary>The size at which it fits its rectangle, in units.</summary>
    public float Size { get; }

    /// <summary>What is shown, without markup.</summary>
    public string Text { get; }

    /// <summary>Pieces of one line with one look, cut off after the visible characters.</summary>
    public ReadOnlySpan<TextRun> Runs => throw null!;

    /// <summary>For each char of <see cref="Text"/> how far its letter starts from the start of its run.</summary>
    public ReadOnlySpan<float> Offsets => throw null!;
}
