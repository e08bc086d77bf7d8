namespace Kestrane.Engine;

/// <summary>A box somewhere in the world, turned in any way.</summary>
internal readonly struct OrientedBox
{
    private readonly Vector3 center, half;
    private readonly Vector3 right, up, forward;
    private readonly float radius;

    public OrientedBox(Vector3 size, in Matrix4x4 toWorld)
    {
        center = toWorld.Translation;
        right = new Vector3(toWorld.M11, toWorld.M12, toWorld.M13);
        up = new Vector3(toWorld.M21, toWorld.M22, toWorld.M23);
        forward = new Vector3(toWorld.M31, toWorld.M32, toWorld.M33);
        var scale = new Vector3(right.Length(), up.Length(), forward.Length());
        half = Vector3.Abs(size) * scale / 2f;

        radius = half.Length();

        // What is scaled to nothing has no directions, and needs none.
        right = scale.X > 0f ? right / scale.X : Vector3.UnitX;
        up = scale.Y > 0f ? up / scale.Y : Vector3.UnitY;
        forward = scale.Z > 0f ? forward / scale.Z : Vector3.UnitZ;
    }

    public Vector3 Half => half;

    /// <summary>How far along its direction, of length 1, a ray enters; null if it doesn't, or begins inside.</summary>
    public float? Enter(Vector3 origin, Vector3 direction)
    {
        Vector3 way = ToAxes(center - origin), speed = ToAxes(direction);
        float enter = float.NegativeInfinity, leave = float.PositiveInfinity;
        for (int i = 0; i < 3; i++)
        {
            if (speed[i] == 0f)
            {
                if (MathF.Abs(way[i]) > half[i])
                    return null;

                continue;
            }

            float middle = way[i] / speed[i], reach = half[i] / MathF.Abs(speed[i]);
            enter = Math.Max(enter, middle - reach);
            leave = Math.Min(leave, middle + reach);
        }

        return enter >= 0f && enter <= leave ? enter : null;
    }

    public Vector3 Nearest(Vector3 point)
    {
        Vector3 inside = Vector3.Clamp(ToAxes(point - center), -half, half);
        return center + inside.X * right + inside.Y * up + inside.Z * forward;
    }

    /// <summary>Two boxes are apart when they are along one of their axes, or of the directions across two of these.</summary>
    public bool Overlaps(in OrientedBox other)
    {
        Vector3 way = other.center - center;
        float reach = radius + other.radius;
        if (way.LengthSquared() > reach * reach)
            return false;

        for (int i = 0; i < 3; i++)
            if (IsGap(way, Axis(i), other) || IsGap(way, other.Axis(i), other))
                return false;

        for (int i = 0; i < 3; i++)
            for (int j = 0; j < 3; j++)
                if (IsGap(way, Vector3.Cross(Axis(i), other.Axis(j)), other))
                    return false;

        return true;
    }

    private bool IsGap(Vector3 way, Vector3 axis, in OrientedBox other)
    {
        // Parallel sides have nothing across them; their own directions have been asked already.
        if (axis.LengthSquared() < 1e-8f)
            return false;

        float reach = Vector3.Dot(half, Vector3.Abs(ToAxes(axis))) + Vector3.Dot(other.half, Vector3.Abs(other.ToAxes(axis)));
        return MathF.Abs(Vector3.Dot(way, axis)) > reach;
    }

    private Vector3 Axis(int index) => index switch { 0 => right, 1 => up, _ => forward };

    private Vector3 ToAxes(Vector3 way) => new(Vector3.Dot(way, right), Vector3.Dot(way, up), Vector3.Dot(way, forward));
}
