namespace Kestrane.Ombrix;

/// <summary>A gull that flies in wide circles. It beats its wings a few times, and then glides.</summary>
internal sealed class Gull : Component
{
    private const float RADIUS = 6.5f;
    private const float SECONDS_AROUND = 17f;
    private const float STROKES_PER_SECOND = 2.6f;

    private static readonly Mesh body = new Mesh()
        .Add(Forms.Ball(0.09f, 0.46f, Paint.White, Paint.White, 8), new(0f, 0f, -0.25f), new(90f, 0f, 0f))
        .Add(Forms.Ball(0.075f, 0.15f, Paint.White, Paint.White, 8), new(0f, 0f, 0.2f))
        .Add(Forms.Pole(0.03f, 0.12f, Paint.Orange, 0f), new(0f, 0.07f, 0.26f), new(90f, 0f, 0f))
        .Add(new Mesh().Prism(0.02f, Paint.White, [new(-0.03f, -0.1f), new(0.03f, -0.1f), new(0.09f, -0.34f), new(-0.09f, -0.34f)]), Vector3.Zero);

    private static readonly Mesh leftWing = Wing(-1f), rightWing = Wing(1f);

    [SceneData] internal float start;

    private Transform left = null!, right = null!;

    public override void Created()
    {
        base.Created();
        this.Mesh(body);
        right = this.Mesh(rightWing).Transform;
        left = this.Mesh(leftWing).Transform;
    }

    public override void Update(float deltaTime)
    {
        float time = (float)Clock.GameTime + start, angle = time / SECONDS_AROUND * MathF.Tau;
        (float sin, float cos) = MathF.SinCos(angle);
        Transform.LocalPosition = new Vector3(sin * RADIUS, 0.5f * MathF.Sin(time * 0.7f), cos * RADIUS);
        Transform.LocalAngles = new Vector3(0f, float.RadiansToDegrees(angle) + 90f, -14f);

        float effort = Math.Clamp(2f * MathF.Sin(time * 0.8f) + 0.6f, 0f, 1f);
        float stroke = 10f + effort * 24f * MathF.Sin(time * STROKES_PER_SECOND * MathF.Tau);
        right.LocalAngles = new Vector3(0f, 0f, stroke);
        left.LocalAngles = new Vector3(0f, 0f, -stroke);
    }

    /// <summary>Returns a wing that is broad at the body, with a dark, pointed end.</summary>
    private static Mesh Wing(float side) => new Mesh()
        .Prism(0.025f, Paint.White, [new(0f, -0.09f), new(0f, 0.1f), new(side * 0.3f, 0.14f), new(side * 0.46f, 0.06f), new(side * 0.42f, -0.04f)])
        .Add(new Mesh().Prism(
            0.02f, Paint.Slate, [new(side * -0.02f, -0.05f), new(side * 0.02f, 0.05f), new(side * 0.24f, -0.15f)]), new(side * 0.44f, 0f, 0.01f));
}
