namespace Kestrane.Engine;

/// <summary>Room kept free along the sides.</summary>
public readonly record struct Insets(float Left = 0f, float Top = 0f, float Right = 0f, float Bottom = 0f)
{
    /// <summary>What is kept free in width and in height.</summary>
    internal Vector2 Sum => new(Left + Right, Top + Bottom);

    public static implicit operator Insets(float all) => new(all, all, all, all);
}
