namespace Kestrane.Engine;

/// <summary>Room kept free along the sides.</summary>
public readonly record struct Insets(float Left = 0f, float Top = 0f, float Right = 0f, float Bottom = 0f)
{
    public static implicit operator Insets(float all) => new(all, all, all, all);
}
