namespace Kestrane.Engine;

public sealed record TextStyle(string Font, float Size, Color Color)
{
    public Color Outline { get; init; }
    public float OutlineWidth { get; init; }
    public Spot Align { get; init; } = Spot.Middle;
}
