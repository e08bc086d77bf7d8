namespace Kestrane.Ombrix;

/// <summary>Flies in wide circles: a few strokes of its wings, and then it sails.</summary>
internal sealed class Gull : Component
{
    private const float RADIUS = 6.5f;
    private const float SECONDS_AROUND = 17f;
    private const float STROKES_PER_SECOND = 2.6f;

    private static readonly Mesh body = Forms.Ball(0.11f, 0.5f, Paint.White, Paint.White, 8);
    private static readonly Mesh wing = new Mesh()
        .Add(new Mesh().Box(new Vector3(0.42f, 0.03f, 0.2f), 0f, Paint.White), new(0.21f, 0f, 0f))
        .Add(new Mesh().Box(new Vector3(0.26f, 0.028f, 0.15f), 0f, Paint.Slate), new(0.5f, 0f, -0.03f), new(0f, 16f, 0f));

    [SceneData] internal float start;

    private Transform left = null!, right = null!;

    public override void Created()
    {
        base.Created();
        MeshView form = this.Mesh(body);
        form.Transform.LocalAngles = new Vector3(90f, 0f, 0f);
        form.Transform.LocalPosition = new Vector3(0f, 0f, -0.25f);
        right = this.Mesh(wing).Transform;
        left = this.Add<Transform>("Left");
        left.LocalScale = new Vector3(1f, 1f, 1f);
        left.Mesh(wing).Transform.LocalAngles = new Vector3(0f, 180f, 0f);
    }

    public override void Update(float deltaTime)
    {
        float time = (float)Clock.GameTime + start, angle = time / SECONDS_AROUND * MathF.Tau;
        (float sin, float cos) = MathF.SinCos(angle);
        Transform.LocalPosition = new Vector3(sin * RADIUS, 0.5f * MathF.Sin(time * 0.7f), cos * RADIUS);
        Transform.LocalAngles = new Vector3(0f, float.RadiansToDegrees(angle) + 90f, -14f);

        float effort = Math.Clamp(2f * MathF.Sin(time * 0.8f) + 0.6f, 0f, 1f);
        float stroke = 12f + effort * 34f * MathF.Sin(time * STROKES_PER_SECOND * MathF.Tau);
        right.LocalAngles = new Vector3(0f, 0f, stroke);
        left.LocalAngles = new Vector3(0f, 0f, -stroke);
    }
}
