namespace Kestrane.Ombrix;

/// <summary>A dove that sits with folded wings until it flies.</summary>
internal sealed class Dove : Component
{
    private const float BEATS_PER_SECOND = 4.2f;

    [SceneData] internal Transform leftWing = null!, rightWing = null!;

    private bool isFlying;

    public void Rest() => isFlying = false;

    public Task Fly(Vector3 target, float height, float seconds)
    {
        isFlying = true;
        return this.FlyTo(target, height, seconds);
    }

    public override void Update(float deltaTime)
    {
        float angle = 8f + 34f * MathF.Sin((float)Clock.GameTime * BEATS_PER_SECOND * MathF.Tau);
        (leftWing.LocalAngles, rightWing.LocalAngles) = isFlying
            ? (new Vector3(0f, 0f, -angle), new Vector3(0f, 0f, angle))
            : (new Vector3(0f, -62f, 38f), new Vector3(0f, 62f, -38f));
    }
}

internal sealed class DoveLayout : WorldLayout<Dove>
{
    protected override void Build(Transform root, Dove dove)
    {
        root.Mesh(DoveForms.DoveBody);
        dove.leftWing = root.Mesh(DoveForms.LeftWing).Standing(-0.16f, 0.08f, 0f).Transform;
        dove.rightWing = root.Mesh(DoveForms.RightWing).Standing(0.16f, 0.08f, 0f).Transform;
    }
}
