namespace Kestrane.Engine;

/// <summary>Rotations and the degrees in which people think.</summary>
internal static class Turns
{
    /// <summary>About z first, then x, then y.</summary>
    public static Quaternion FromAngles(Vector3 angles) => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(angles.Y), float.DegreesToRadians(angles.X), float.DegreesToRadians(angles.Z));

    /// <summary>From -180 to 180 each, x from -90 to 90.</summary>
    public static Vector3 ToAngles(Quaternion rotation)
    {
        Vector3 right = Vector3.Transform(Vector3.UnitX, rotation);
        Vector3 up = Vector3.Transform(Vector3.UnitY, rotation);
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation);

        // Looking straight up or down, y and z turn about the same axis: all of it goes to y.
        bool isUpright = MathF.Abs(forward.Y) < 0.99999f;
        return new Vector3(
            float.RadiansToDegrees(MathF.Asin(Math.Clamp(-forward.Y, -1f, 1f))),
            float.RadiansToDegrees(isUpright ? MathF.Atan2(forward.X, forward.Z) : MathF.Atan2(-right.Z, right.X)),
            isUpright ? float.RadiansToDegrees(MathF.Atan2(right.Y, up.Y)) : 0f);
    }

    /// <summary>The angles at which z leads that way.</summary>
    public static Vector3 Towards(Vector3 way)
    {
        float pitch = MathF.Atan2(-way.Y, MathF.Sqrt((way.X * way.X) + (way.Z * way.Z)));
        return new Vector3(float.RadiansToDegrees(pitch), float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0f);
    }
}
