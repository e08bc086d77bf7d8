namespace Kestrane.Engine;

/// <summary>An upright rectangle.</summary>
internal readonly record struct Bounds(Vector2 Min, Vector2 Max)
{
    public bool IsEmpty => Min.X >= Max.X || Min.Y >= Max.Y;

    /// <summary>The smallest upright rectangle around one that may be turned.</summary>
    public static Bounds Around(Vector2 min, Vector2 size, in Matrix4x4 transform)
    {
        Vector2 first = Vector2.Transform(min, transform);
        Vector2 right = Vector2.TransformNormal(new Vector2(size.X, 0f), transform);
        Vector2 up = Vector2.TransformNormal(new Vector2(0f, size.Y), transform);
        Vector2 lower = Vector2.Min(right, Vector2.Zero) + Vector2.Min(up, Vector2.Zero);
        Vector2 upper = Vector2.Max(right, Vector2.Zero) + Vector2.Max(up, Vector2.Zero);
        return new Bounds(first + lower, first + upper);
    }

    public Bounds CutBy(Bounds other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));
}
