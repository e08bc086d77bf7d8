namespace Kestrane.Ombrix;

/// <summary>
/// Covers the screen during an animation that the player watches. After a press anywhere, the game runs faster until this view is hidden.
/// </summary>
public sealed class FastForward : Component, IPressTarget
{
    private const float SPEED = 8f;

    public override void Disabled() => Clock.Scale = 1f;

    void IPressTarget.Press(Vector2 windowPoint) => Clock.Scale = SPEED;

    void IPressTarget.Release(Vector2 windowPoint)
    {
    }
}
