namespace Kestrane.Engine;

/// <summary>The line on which everything lies that is seen at one point of the window.</summary>
internal readonly record struct Sight(Vector3 Origin, Vector3 Direction)
{
    /// <summary>
    /// The point at which the line meets a rectangle's plane, in the rectangle's units. Null if the plane is seen from the side or lies
    /// behind; <paramref name="way"/> is infinite then.
    /// </summary>
    public Vector2? Meet(in Matrix4x4 toWorld, out float way)
    {
        way = float.PositiveInfinity;
        if (!Matrix4x4.Invert(toWorld, out Matrix4x4 toRect))
            return null;

        Vector3 origin = Vector3.Transform(Origin, toRect);
        Vector3 direction = Vector3.TransformNormal(Direction, toRect);
        float found = -origin.Z / direction.Z;
        if (!float.IsFinite(found) || found < 0f)
            return null;

        way = found;
        Vector3 point = origin + found * direction;
        return new Vector2(point.X, point.Y);
    }
}
