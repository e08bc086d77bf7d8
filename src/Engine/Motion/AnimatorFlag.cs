namespace Kestrane.Engine;

/// <summary>A pose that is taken while a flag is set.</summary>
internal sealed class AnimatorFlag(string name, float seconds, Action<float> pose, Curve curve)
{
    private float share;

    public string Name { get; } = name;
    public bool IsSet { get; set; }

    /// <summary>Takes the pose without an animation, for an object that has just become visible.</summary>
    public void Jump()
    {
        share = IsSet ? 1f : 0f;
        pose(curve.At(share));
    }

    public void Step(float passed)
    {
        float goal = IsSet ? 1f : 0f;
        if (share == goal)
            return;

        float step = seconds > 0f ? passed / seconds : 1f;
        share = IsSet ? Math.Min(share + step, 1f) : Math.Max(share - step, 0f);
        pose(curve.At(share));
    }
}
