namespace Kestrane.Ombrix;

/// <summary>Something that flies off and gains speed, like a rocket.</summary>
public sealed class Movable : Component
{
    private bool isMovingInDirection;

    /// <summary>Done when it is stopped, or when <paramref name="hasArrived"/> says so.</summary>
    public async Task StartDirectionalMovement(
        Vector3 direction, float maxSpeed, float accelerationDuration, Curve accelerationCurve,
        Func<Transform, bool>? hasArrived = null, Action<Transform>? onStep = null)
    {
        double start = Clock.GameTime;
        isMovingInDirection = true;
        while (isMovingInDirection && hasArrived?.Invoke(Transform) != true)
        {
            float time = (float)(Clock.GameTime - start);
            float speed = time < accelerationDuration ? maxSpeed * accelerationCurve.At(time / accelerationDuration) : maxSpeed;
            Transform.Position += direction * (speed * Clock.GameDelta);
            onStep?.Invoke(Transform);
            await Clock.NextFrame(UntilDestroyed);
        }
        isMovingInDirection = false;
    }

    public void StopDirectionalMovement() => isMovingInDirection = false;
}
