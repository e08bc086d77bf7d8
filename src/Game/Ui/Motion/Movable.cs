namespace Kestrane.Ombrix;

/// <summary>Moves an object through the world: in a direction with increasing speed, like a rocket, or to a position.</summary>
public sealed class Movable : Component
{
    private bool isMovingInDirection;

    /// <summary>Completes when the movement is stopped, or when <paramref name="hasArrived"/> returns true.</summary>
    /// <param name="isOwnDirection">The direction turns with the object, instead of being fixed in the world.</param>
    public async Task StartDirectionalMovement(
        Vector3 direction, float maxSpeed, float accelerationDuration, Curve accelerationCurve,
        Func<Transform, bool>? hasArrived = null, Action<Transform>? onStep = null, bool isOwnDirection = false)
    {
        double start = Clock.GameTime;
        isMovingInDirection = true;
        while (isMovingInDirection && hasArrived?.Invoke(Transform) != true)
        {
            float time = (float)(Clock.GameTime - start);
            float speed = time < accelerationDuration ? maxSpeed * accelerationCurve.At(time / accelerationDuration) : maxSpeed;
            Vector3 way = isOwnDirection ? Vector3.Transform(direction, Transform.Rotation) : direction;
            Transform.Position += way * (speed * Clock.GameDelta);
            onStep?.Invoke(Transform);
            await Clock.NextFrame(UntilDestroyed);
        }
        isMovingInDirection = false;
    }

    public void StopDirectionalMovement() => isMovingInDirection = false;

    public Tween MoveToPositionByDuration(Vector3 targetPosition, float duration, Curve movementCurve, Action? updateCallback = null)
    {
        Tween movement = Transform.MoveTo(targetPosition, duration, movementCurve);
        return updateCallback == null ? movement : movement.OnStep(updateCallback);
    }

    /// <param name="speed">In units per second.</param>
    public Tween MoveToPositionBySpeed(Vector3 targetPosition, float speed, Curve movementCurve, Action? updateCallback = null) =>
        MoveToPositionByDuration(targetPosition, Vector3.Distance(Transform.Position, targetPosition) / speed, movementCurve, updateCallback);

    /// <summary>Turns the object the shorter way round.</summary>
    public Tween RotateToRotation(Quaternion targetRotation, float rotationDuration)
    {
        Quaternion start = Transform.Rotation;
        return this.Animate(rotationDuration, t => Transform.Rotation = Quaternion.Slerp(start, targetRotation, t), Curve.InOutCubic);
    }

    public void SetLocalPosition(Vector3 position) => Transform.LocalPosition = position;
}
