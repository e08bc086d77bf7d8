namespace Kestrane.Ombrix;

/// <summary>Moves a boat in a small circle on the waves.</summary>
internal sealed class Sailing : Component
{
    private const float RADIUS = 0.9f;
    private const float SECONDS_AROUND = 26f;

    /// <summary>The middle of the circle.</summary>
    public Vector3 Home { get; set; }

    public override void Update(float deltaTime)
    {
        float time = (float)Clock.GameTime, angle = (time / SECONDS_AROUND + Home.X) * MathF.Tau;
        (float sin, float cos) = MathF.SinCos(angle);
        Transform.Position = Home + new Vector3(sin * RADIUS, 0.04f * MathF.Sin(time * 1.7f), cos * RADIUS);
        Transform.Angles = new Vector3(3f * MathF.Sin(time * 1.3f), float.RadiansToDegrees(angle) + 90f, 6f * MathF.Sin(time * 1.1f) - 4f);
    }
}
