namespace Kestrane.Engine;

public enum Spot { TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight }

internal static class Spots
{
    /// <summary>The spot as fractions of a rectangle, from (0, 0) at the lower left to (1, 1).</summary>
    public static Vector2 ToFractions(this Spot spot) => new((int)spot % 3 / 2f, 1f - (int)spot / 3 / 2f);
}
