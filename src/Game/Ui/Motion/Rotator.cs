namespace Kestrane.Ombrix;

/// <summary>Lets the player turn an object in the world by dragging. It turns on for a while when released.</summary>
public sealed class Rotator : Component, IDragTarget
{
    private const float DEGREES_PER_UNIT = 0.4f;
    private const float RESET_SECONDS = 0.5f;

    /// <summary>The share of the speed that is left after a second.</summary>
    private const float DRAG = 0.08f;
    private const float SLOWEST = 2f;
    private const float FASTEST = 900f;

    private float firstAngle, degreesPerSecond;
    private bool isDragged;

    public event Action? OnDragStart, OnDragEnd;

    public bool IsTurned => MathF.Abs(Way) > 1f;

    /// <summary>The degrees to the initial rotation, the shorter way round.</summary>
    private float Way => MathF.IEEERemainder(firstAngle - Transform.LocalAngles.Y, 360f);

    public override void Created()
    {
        base.Created();
        firstAngle = Transform.LocalAngles.Y;
    }

    public void Drag(Vector2 movement)
    {
        if (!isDragged)
        {
            isDragged = true;
            OnDragStart.Raise();
        }

        float degrees = -movement.X * DEGREES_PER_UNIT;
        Turn(degrees);
        degreesPerSecond = Math.Clamp(degrees / MathF.Max(Clock.GameDelta, 0.001f), -FASTEST, FASTEST);
    }

    public void Drop()
    {
        isDragged = false;
        OnDragEnd.Raise();
    }

    /// <summary>Returns to the initial rotation, with an animation or at once.</summary>
    public Tween ResetPoition(bool isResetNow)
    {
        degreesPerSecond = 0f;
        return Transform.TurnTo(Transform.LocalAngles + new Vector3(0f, Way, 0f), isResetNow ? 0f : RESET_SECONDS);
    }

    public override void Update(float deltaTime)
    {
        if (isDragged || MathF.Abs(degreesPerSecond) < SLOWEST)
            return;

        Turn(degreesPerSecond * deltaTime);
        degreesPerSecond *= MathF.Pow(DRAG, deltaTime);
    }

    private void Turn(float degrees) => Transform.LocalAngles += new Vector3(0f, degrees, 0f);
}
