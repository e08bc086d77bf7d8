namespace Kestrane.Engine;

/// <summary>A state of an <see cref="Animator"/>: tracks that drive values for its length, and events at given times.</summary>
public sealed class AnimatorState
{
    private readonly Animator animator;
    private readonly List<(Action<float> Pose, Curve Curve)> tracks = [];
    private readonly List<(float Time, Action Happening)> events = [];

    internal AnimatorState(Animator animator, string name, float seconds)
    {
        this.animator = animator;
        Name = name;
        Seconds = seconds;
    }

    internal string Name { get; }
    internal float Seconds { get; }
    internal bool IsLoop { get; private set; }
    internal string? Next { get; private set; }

    /// <summary>
    /// <paramref name="pose"/> gets the curve's value every frame, from the start of the state to its end, evenly if there is
    /// no curve. For a part of it, give a curve of points.
    /// </summary>
    public AnimatorState Track(Action<float> pose, Curve? curve = null)
    {
        tracks.Add((pose, curve ?? Curve.Linear));
        return this;
    }

    /// <summary>Calls <paramref name="happening"/> each time the state reaches that time.</summary>
    public AnimatorState At(float seconds, Action happening)
    {
        float time = Math.Clamp(seconds, 0f, Seconds);
        events.Insert(FirstEventAfter(time), (time, happening));
        return this;
    }

    public AnimatorState Loop()
    {
        IsLoop = true;
        return this;
    }

    /// <summary>The state that follows this one; without it the last pose stays.</summary>
    public AnimatorState Then(string state)
    {
        Next = state;
        return this;
    }

    /// <summary>For wiring: <c>view.OnHit.Add(hit.Play)</c>.</summary>
    public void Play() => animator.Play(Name);

    internal void Pose(float time)
    {
        float share = Seconds > 0f ? Math.Min(time / Seconds, 1f) : 1f;
        foreach ((Action<float> pose, Curve curve) in tracks)
            pose(curve.At(share));
    }

    internal int FirstEventFrom(float time)
    {
        int first = 0;
        while (first < events.Count && events[first].Time < time)
            first++;

        return first;
    }

    internal bool HasEvent(int index, float until) => index < events.Count && events[index].Time <= until;

    internal void Happen(int index) => events[index].Happening();

    private int FirstEventAfter(float time) => events.TakeWhile(each => each.Time <= time).Count();
}
