namespace Kestrane.Ombrix;

/// <summary>Raises a value by a step, and lets it return to its initial value. Another call meanwhile raises it further.</summary>
public abstract class PulseAnimation : Component
{
    /// <summary>The change per second.</summary>
    [SceneData] internal float speed = 1f;

    private Vector3 initial;
    private Tween? leg;

    private protected abstract Vector3 Value { get; set; }

    public override void Started()
    {
        base.Started();
        initial = Value;
    }

    private protected async Task Pulse(Vector3 step)
    {
        Tween up = GoTo(Value + step);
        await up;
        if (leg == up && this.Exists())
            await GoTo(initial);
    }

    private Tween GoTo(Vector3 goal)
    {
        leg?.Stop();
        Vector3 start = Value;
        return leg = this.Animate(Vector3.Distance(start, goal) / speed, t => Value = Vector3.Lerp(start, goal, t), Curve.Linear);
    }
}
