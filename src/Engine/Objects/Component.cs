namespace Kestrane.Engine;

/// <summary>
/// Something an object does. Only the engine calls the steps, in the order below and on the game's thread. A derived class that overrides a step
/// calls the base method first.
/// </summary>
public abstract class Component
{
    private bool isEnabled = true;
    private bool wasCreated;

    /// <summary>Set when <see cref="Created"/> has returned, so that the later steps may follow.</summary>
    private bool isReady;
    private bool hasFrames;
    private CancellationTokenSource? destruction;
    private List<Routine>? routines;

    public SceneObject SceneObject { get; private set; } = null!;
    public Transform Transform => SceneObject.Transform;

    /// <summary>The object's rectangle. Only an object on a canvas has one; any other throws.</summary>
    public Rect Rect => Transform as Rect ?? throw new InvalidOperationException($"{SceneObject.Name} isn't on a canvas.");

    public GameHost Host => SceneObject.Host;
    public Clock Clock => Host.Clock;

    /// <summary>The random numbers shared by all components of this class.</summary>
    public Random Luck => Host.Luck.For(GetType().Name);

    /// <summary>While false, the component gets no <see cref="Enabled"/>, <see cref="Started"/> or frames. Its object stays visible.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            if (Host.Builds.IsBuilding)
                Host.Builds.RunStepsAtEnd(SceneObject);
            else
                RefreshEnabled();
        }
    }

    /// <summary>A token for awaits that must not go on once this component is destroyed.</summary>
    public CancellationToken UntilDestroyed
    {
        get
        {
            if (SceneObject.IsDestroyed)
                return new CancellationToken(canceled: true);

            destruction ??= new CancellationTokenSource();
            return destruction.Token;
        }
    }

    internal long SerialNumber { get; private set; }
    internal ComponentKind Kind { get; private set; } = null!;

    /// <summary>Enabled and visible: its steps are called.</summary>
    internal bool IsLive { get; private set; }
    internal bool WasStarted { get; set; }

    /// <summary>The number of the first frame in which the component gets updates.</summary>
    internal long FirstFrame { get; set; }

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
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        Routine? routine = routines?.Find(known => known.Steps == steps);
        if (routine == null)
        {
            routine = new Routine(this, steps);
            (routines ??= []).Add(routine);
        }

        if (SceneObject.IsActiveInScene)
            Host.Routines.Start(routine);

        return routine;
    }

    /// <summary>A routine that calls this itself still runs to its next wait.</summary>
    public void StopRoutines()
    {
        if (routines == null)
            return;

        foreach (Routine routine in routines.ToArray())
            routine.Stop();
    }

    internal void Attach(SceneObject sceneObject)
    {
        SceneObject = sceneObject;
        Kind = ComponentKind.Of(GetType());
        SerialNumber = Host.Steps.NextNumber();
        Host.Builds.Watch(this);
    }

    internal void CreateOnce()
    {
        if (wasCreated || !SceneObject.IsActiveInScene)
            return;

        wasCreated = true;
        Transform? parent = Transform.Parent;
        try
        {
            Created();
        }
        catch (Exception error)
        {
            Report("being created", error);
        }

        isReady = true;

        // Created has moved the object, so the parent that was about to enable this component no longer does.
        if (Transform.Parent != parent)
            RefreshEnabled();
    }

    /// <summary>Calls <see cref="Enabled"/> or <see cref="Disabled"/> if that has changed.</summary>
    internal void RefreshEnabled()
    {
        if (SceneObject.IsDestroyed)
            return;

        if (!SceneObject.IsActiveInScene)
            BreakOffRoutines();

        if (!isReady)
            return;

        bool isLive = isEnabled && SceneObject.IsActiveInScene;
        if (isLive != IsLive)
            SetLive(isLive);
    }

    internal void LeaveFrames()
    {
        if (hasFrames)
            Host.Steps.Remove(this);

        hasFrames = false;
    }

    internal void CancelAwaits()
    {
        try
        {
            destruction?.Cancel();
        }
        catch (AggregateException error)
        {
            Report("cancelling what waited for it", error);
        }
    }

    internal void DisableDestroyed()
    {
        StopRoutines();
        if (IsLive)
            SetLive(false);
    }

    internal void EndDestroyed()
    {
        if (!wasCreated)
            return;

        try
        {
            Destroyed();
        }
        catch (Exception error)
        {
            Report("being destroyed", error);
        }
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    internal void Report(string doing, Exception error) =>
        Host.Report($"{GetType().Name} on {SceneObject.Name} failed {doing}", error);

    private void BreakOffRoutines()
    {
        if (routines == null)
            return;

        foreach (Routine routine in routines)
            routine.BreakOff();
    }

    private void SetLive(bool isLive)
    {
        IsLive = isLive;
        try
        {
            if (isLive)
            {
                hasFrames = true;
                Host.Steps.Add(this);
                Enabled();
            }
            else
            {
                LeaveFrames();
                Disabled();
            }
        }
        catch (Exception error)
        {
            Report(isLive ? "being enabled" : "being disabled", error);
        }
    }
}
