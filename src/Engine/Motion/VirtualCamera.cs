namespace Kestrane.Engine;

/// <summary>
/// Says where a camera should stand: so that all targets are in the picture, seen along this object's z axis; without targets, at this
/// object's place. The camera follows the visible one with the highest priority, and glides over when that changes.
/// </summary>
public sealed class VirtualCamera : Component
{
    public int Priority { get; set; }

    /// <summary>The camera that follows; by default, the first one of the scene.</summary>
    public Camera? Camera { get; set; }
    public List<Transform> Targets { get; } = [];

    /// <summary>Room around the targets.</summary>
    public float Margin { get; set; } = 1f;
    public float BlendSeconds { get; set; } = 1f;

    /// <summary>Where a camera sees everything, if it sees so much to each side: the tangents of half its angles.</summary>
    internal Vector3 Frame(Vector2 reach, float margin)
    {
        // How far the outermost targets stick out over the slanted sides of the picture, were the camera in the middle of the
        // world: right, left, top, bottom.
        Vector4 most = new(float.NegativeInfinity);
        Quaternion toView = Quaternion.Conjugate(Transform.Rotation);
        foreach (Transform target in Targets)
        {
            if (!target.Exists())
                continue;

            Vector3 seen = Vector3.Transform(target.Position, toView);
            most = Vector4.Max(most, new Vector4(
                seen.X - seen.Z * reach.X, -seen.X - seen.Z * reach.X, seen.Y - seen.Z * reach.Y, -seen.Y - seen.Z * reach.Y));
        }

        if (float.IsInfinity(most.X))
            return Transform.Position;

        float besides = margin * MathF.Sqrt(1f + reach.X * reach.X), above = margin * MathF.Sqrt(1f + reach.Y * reach.Y);
        float depth = Math.Min(
            -(most.X + most.Y + 2f * besides) / (2f * reach.X),
            -(most.Z + most.W + 2f * above) / (2f * reach.Y));

        return Vector3.Transform(new Vector3((most.X - most.Y) / 2f, (most.Z - most.W) / 2f, depth), Transform.Rotation);
    }
}
