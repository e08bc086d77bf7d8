/*
 * Turns an object around Z by adding to its own angle, which starts at 0, each frame while
 * isSpinning is set.
 */
namespace Kestrane.Ombrix;

public sealed class UIImageSpin : Component
{
    [SceneData] internal float degreesPerSecond = 90f;
    [SceneData] internal bool clockwise = true, spinOnStart = true;

    private float currentAngle;

    public bool isSpinning { get; private set; }

    public override void Started()
    {
        base.Started();
        // Keeps a StartSpin made before this call, even if spinOnStart is false.
        isSpinning |= spinOnStart;
        IsEnabled = isSpinning;
    }

    public void StartSpin() => IsEnabled = isSpinning = true;
    public void StopSpin() => IsEnabled = isSpinning = false;

    /// <summary>Pauses or resumes the rotation. A disabled component stays still.</summary>
    public void ToggleSpin() => isSpinning = !isSpinning;
    public void SetSpeed(float speed) => degreesPerSecond = MathF.Abs(speed);

    public override void Update(float deltaTime)
    {
        if (!isSpinning)
            return;

        // Clockwise is negative: 90 degrees per second for 0.5 seconds gives -45. The remainder
        // keeps the angle within one turn.
        currentAngle = (currentAngle + ((clockwise ? -degreesPerSecond : degreesPerSecond) * deltaTime)) % 360f;
        Transform.LocalAngles = new Vector3(0f, 0f, currentAngle);
    }
}
