namespace Kestrane.Ombrix;

/// <summary>Flies in an arc, stretching on the way and flattening when it lands.</summary>
internal sealed class Flier : Component
{
    /// <summary>The object squashes before it takes off. On short flights, this is limited to a share of the time.</summary>
    private const float BENDING_SECONDS = 0.05f, MOST_BENDING = 0.25f;
    private const float LANDING_SECONDS = 0.2f;

    /// <summary>As shares of the object's height.</summary>
    private const float SQUASH = 0.12f, STRETCH = 0.08f;

    private static readonly Curve landing = new((0f, 0f), (0.3f, 1f), (0.7f, -0.25f), (1f, 0f));

    private Vector3 size;
    private float squash;
    private Tween? flight, rest;

    public async Task Fly(Func<Vector3> target, float height, float seconds, float turns)
    {
        flight?.Stop();
        if (rest is not { IsRunning: true } && squash == 0f)
            size = Transform.LocalScale;
        rest?.Stop();

        Vector3 start = Transform.Position, way = target() - start;
        Quaternion rotation = Transform.Rotation;
        float squashed = squash;
        Vector3 middle = turns != 0f && SceneObject.Get<MeshView>()?.Mesh is { } mesh ? (mesh.Min + mesh.Max) / 2f * Transform.WorldScale : default;
        Vector3 axis = way with { Y = 0f } == Vector3.Zero ? Vector3.UnitX : Vector3.Normalize(Vector3.Cross(Vector3.UnitY, way));
        float bending = MathF.Min(BENDING_SECONDS / seconds, MOST_BENDING);
        Tween mine = flight = this.Animate(seconds, time =>
        {
            float t = MathF.Max(0f, (time - bending) / (1f - bending));
            Quaternion turned = Quaternion.CreateFromAxisAngle(axis, turns * t * MathF.Tau) * rotation;
            Vector3 aside = Vector3.Transform(middle, rotation) - Vector3.Transform(middle, turned);
            Transform.Position = Vector3.Lerp(start, target(), t) + aside + new Vector3(0f, 4f * height * t * (1f - t), 0f);
            Transform.Rotation = turned;

            // The object is fastest at both ends of the arc.
            float speed = MathF.Abs(1f - 2f * t);
            Squash(t == 0f
                ? float.Lerp(squashed, SQUASH, time / bending)
                : float.Lerp(SQUASH, -STRETCH * speed, MathF.Min(1f, t * 4f)));
        }, Curve.Linear);
        await mine;
        if (mine == flight && this.Exists())
            rest = this.Animate(LANDING_SECONDS, t => Squash(SQUASH * t), landing);
    }

    /// <summary>Makes the object wider as it gets lower.</summary>
    private void Squash(float share)
    {
        squash = share;
        Transform.LocalScale = size * new Vector3(1f + share / 2f, 1f - share, 1f + share / 2f);
    }
}
