namespace Kestrane.Engine;

/// <summary>
/// The states a view can be in, and how it moves in each. The layout describes them, the view plays them by name. While hidden the animator stands
/// still; when shown again it starts with its first state, or with the one that was played meanwhile.
/// </summary>
public sealed class Animator : Component
{
    private readonly List<AnimatorState> states = [];
    private readonly List<AnimatorFlag> flags = [];
    private readonly List<(string Name, Action<float> Pose)> numbers = [];
    private AnimatorState? current;
    private float time;
    private int nextEvent;
    private int entries;

    /// <summary>The state that <see cref="Play"/> was last called for while the object was hidden; it begins when the object is shown.</summary>
    private (AnimatorState State, float From)? waiting;
    private bool isShown;

    /// <summary>1 is normal, 0 holds the pose.</summary>
    public float Speed { get; set; } = 1f;

    /// <summary>Adds a state. The first one plays from the start.</summary>
    public AnimatorState State(string name, float seconds)
    {
        var state = new AnimatorState(this, name, seconds);
        states.Add(state);
        if (isShown && states.Count == 1)
            Enter(state, 0f);

        return state;
    }

    /// <summary>Adds a pose beside the states: it runs to 1 while the flag is set and back to 0 when it isn't.</summary>
    public void Flag(string name, float seconds, Action<float> pose, Curve? curve = null)
        => flags.Add(new AnimatorFlag(name, seconds, pose, curve ?? Curve.Smooth));

    /// <summary>Adds a pose beside the states that is called each time the number is set.</summary>
    public void Number(string name, Action<float> pose) => numbers.Add((name, pose));

    /// <summary>Removes all states, flags and numbers. Objects that they moved stay where they are.</summary>
    public void Clear()
    {
        states.Clear();
        flags.Clear();
        numbers.Clear();
        current = null;
        waiting = null;
        entries++;
    }

    /// <summary>Leaves the current state for this one, from a fraction of its length on. An unknown name is an error.</summary>
    public void Play(string state, float from = 0f)
    {
        if (states.Find(each => each.Name == state) is not { } found)
            ReportUnknown("state", state);
        else if (isShown)
            Enter(found, from * found.Seconds);
        else
            waiting = (found, from);
    }

    public void SetFlag(string name, bool isSet)
    {
        bool isKnown = false;
        foreach (AnimatorFlag flag in flags)
            if (flag.Name == name)
            {
                flag.IsSet = isSet;
                isKnown = true;
            }

        if (!isKnown)
            ReportUnknown("flag", name);
    }

    public void SetNumber(string name, float value)
    {
        bool isKnown = false;
        foreach ((string number, Action<float> pose) in numbers)
            if (number == name)
            {
                pose(value);
                isKnown = true;
            }

        if (!isKnown)
            ReportUnknown("number", name);
    }

    public override void Enabled()
    {
        isShown = true;
        foreach (AnimatorFlag flag in flags)
            flag.Jump();

        (AnimatorState? state, float from) = waiting is { } asked ? (asked.State, asked.From) : (states.FirstOrDefault(), 0f);
        waiting = null;
        if (state != null)
            Enter(state, from * state.Seconds);
    }

    public override void Disabled()
    {
        isShown = false;
        current = null;
    }

    internal void Step(float seconds)
    {
        if (!isShown || Speed <= 0f)
            return;

        foreach (AnimatorFlag flag in flags)
            flag.Step(seconds * Speed);

        // A frame may pass several short states, but must not loop for ever through states of length zero.
        time += seconds * Speed;
        for (int i = 0; i <= states.Count && current != null; i++)
            if (!GoOn(current))
                return;
    }

    /// <summary>True when another state has begun that still gets a share of this frame.</summary>
    private bool GoOn(AnimatorState state)
    {
        int entry = entries;
        state.Pose(time);
        while (state.HasEvent(nextEvent, time))
        {
            state.Happen(nextEvent++);
            if (entry != entries || !isShown)
                return isShown;
        }

        if (time < state.Seconds)
            return false;

        float rest = time - state.Seconds;
        if (state.IsLoop)
        {
            time = state.Seconds > 0f ? rest % state.Seconds : 0f;
            nextEvent = 0;
            return state.Seconds > 0f;
        }

        current = null;
        if (state.Next == null)
            return false;

        Play(state.Next);
        time += rest;
        return true;
    }

    private void Enter(AnimatorState state, float start)
    {
        entries++;
        current = state;
        time = start;
        nextEvent = state.FirstEventFrom(start);
        state.Pose(start);
    }

    private void ReportUnknown(string kind, string name)
        => Host.Report($"{SceneObject.Name} has no {kind} \"{name}\" to play");
}
