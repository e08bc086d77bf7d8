namespace Kestrane.Engine;

/// <summary>A line of letters, without the spaces at its end.</summary>
internal struct TextLine
{
    public int Start;
    public int Length;
    public float Width;
}
