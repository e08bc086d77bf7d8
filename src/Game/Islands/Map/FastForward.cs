namespace Kestrane.Ombrix;

/// <summary>Over a journey that is watched: after a press anywhere on it, time flies until this is hidden.</summary>
public sealed class FastForward : Component, IPressTarget
{
    private const float SPEED = 8f;

    public override void Disabled() => Clock.Scale = 1f;

    void IPressTarget.Press(Vector2 windowPoint) => Clock.Scale = SPEED;

    void IPressTarget.Release(Vector2 windowPoint)
    {
    }
}
