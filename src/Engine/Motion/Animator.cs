namespace Kestrane.Engine;

/// <summary>
/// The states a view can be in, and how it moves in each. The layout describes them, the view plays them by name.
/// Hidden, it stands still; shown again, it starts over with its first state,
/// or with the one that was played meanwhile.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>A new state. The first one plays from the start.</summary>
    public AnimatorState State(string name, float seconds) => throw null!;

    /// <summary>A pose beside the states: it runs to 1 while the flag is set and back to 0 when it isn't.</summary>
    public void Flag(string name, float seconds, Action<float> pose, Curve? curve = null) { }

    /// <summary>A pose beside the states that is called each time the number is set.</summary>
    public void Number(string name, Action<float> pose) { }

    /// <summary>Leaves the current state for this one, from a fraction of its length on. An unknown name is an error.</summary>
    public void Play(string state, float from = 0f) { }
    public void SetFlag(string name, bool isSet) { }
    public void SetNumber(string name, float value) { }

    /// <summary>1 is normal, 0 holds the pose.</summary>
    public float Speed { get; set; }
}
