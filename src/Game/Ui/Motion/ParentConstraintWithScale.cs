namespace Kestrane.Ombrix;

/// <summary>
/// Moves, turns and scales with several other objects, as if it were a child of all of them. It keeps its initial offset from each.
/// </summary>
public sealed class ParentConstraintWithScale : Component
{
    [SceneData] internal (Transform Source, float Weight)[] sources = [];

    /// <summary>From 0, which keeps the initial position, to 1.</summary>
    [SceneData] internal float weight = 1f;

    private (Vector3 Position, Quaternion Rotation)[] offsets = [];
    private Vector3 startingPosition, startingScale;
    private Quaternion startingRotation;

    public override void Started()
    {
        base.Started();
        (startingPosition, startingRotation, startingScale) = (Transform.Position, Transform.Rotation, Transform.LocalScale);
        offsets = [.. sources.Select(each => FindOffset(each.Source))];
    }

    public override void LateUpdate(float deltaTime)
    {
        float total = 0f;
        Vector3 position = default, scale = default;
        Quaternion rotation = default;
        for (int i = 0; i < offsets.Length; i++)
        {
            (Transform source, float share) = sources[i];
            if (!source.Exists() || share <= 0f)
                continue;

            total += share;
            position += share * (source.Position + Vector3.Transform(offsets[i].Position, source.Rotation));
            scale += share * source.LocalScale;

            // A rotation and its negative are equal, but would cancel each other out in the sum.
            Quaternion turned = source.Rotation * offsets[i].Rotation;
            rotation += turned * (Quaternion.Dot(rotation, turned) < 0f ? -share : share);
        }

        if (offsets.Length == 0)
            return;

        float pull = total > 0f ? Math.Clamp(weight, 0f, 1f) : 0f;
        total = total > 0f ? total : 1f;
        Transform.Position = Vector3.Lerp(startingPosition, position / total, pull);
        Transform.LocalScale = Vector3.Lerp(startingScale, scale / total, pull);
        Transform.Rotation = pull > 0f ? Quaternion.Slerp(startingRotation, Quaternion.Normalize(rotation), pull) : startingRotation;
    }

    private (Vector3 Position, Quaternion Rotation) FindOffset(Transform source)
    {
        var back = Quaternion.Inverse(source.Rotation);
        return (Vector3.Transform(startingPosition - source.Position, back), back * startingRotation);
    }
}
