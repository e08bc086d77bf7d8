namespace Kestrane.Engine;

/// <summary>
/// Something an object does. The engine calls the steps, in the order below and on the game's thread; nobody else does.
/// A derived class that overrides one calls its base first.
/// </summary>
public abstract class Component
{
    public SceneObject SceneObject { get; }
    public Transform Transform { get; }

    /// <summary>The object's rectangle. Only an object on a canvas has one; any other throws.</summary>
    public Rect Rect { get; }

    public GameHost Host { get; }
    public Clock Clock { get; }

    /// <summary>Off: no <see cref="Enabled"/>, <see cref="Started"/> or frames until it is on. The object stays seen.</summary>
    public bool IsEnabled { get; set; }

    /// <summary>For awaits that must not go on without this component.</summary>
    public CancellationToken UntilDestroyed { get; }

    /// <summary>Once, before the object is first shown: at once if it is visible, else when it first becomes so.</summary>
    public virtual void Created() { }

    /// <summary>Each time the object becomes visible or the component is switched on.</summary>
    public virtual void Enabled() { }

    /// <summary>Once, before its first frame. Never for an object that was destroyed before.</summary>
    public virtual void Started() { }

    /// <summary>Every frame, with the game seconds since the last one.</summary>
    public virtual void Update(float deltaTime) { }

    /// <summary>Every frame, after all components had their <see cref="Update"/>.</summary>
    public virtual void LateUpdate(float deltaTime) { }

    /// <summary>Each time the object is hidden or the component is switched off, and before <see cref="Destroyed"/>.</summary>
    public virtual void Disabled() { }

    /// <summary>Once, at the end of the frame in which the object was destroyed. Not if it was never created.</summary>
    public virtual void Destroyed() { }

    /// <summary>Runs steps over several frames, the first one here and now; none while the object is hidden.</summary>
    public Routine StartRoutine(IEnumerator<Wait> steps) => throw null!;

    /// <summary>Called by one of them, that one still runs to its next wait.</summary>
    public void StopRoutines() { }
}
