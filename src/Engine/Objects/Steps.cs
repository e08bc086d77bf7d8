namespace Kestrane.Engine;

/// <summary>Calls the components' steps. One that fails is reported, and the others go on.</summary>
internal sealed class Steps
{
    private readonly LiveSet<Component> updates = new();
    private readonly LiveSet<Component> lateUpdates = new();
    private readonly Dictionary<Type, LiveSet> byClass = [];
    private readonly List<Component> toStart = [];
    private readonly List<SceneObject> toRemove = [];

    /// <summary>What runs in this frame, since steps switch components on and off.</summary>
    private readonly List<Component> running = [];

    private long lastNumber;
    private long frame;

    public long NextNumber() => ++lastNumber;

    public void Add(Component component)
    {
        if (component.Kind.HasUpdate)
            updates.Add(component);
        if (component.Kind.HasLateUpdate)
            lateUpdates.Add(component);
        if (byClass.TryGetValue(component.GetType(), out LiveSet? sameClass))
            sameClass.Add(component);
        if (!component.WasStarted && component.Kind.HasSteps)
            toStart.Add(component);
    }

    public void Remove(Component component)
    {
        if (component.Kind.HasUpdate)
            updates.Remove(component);
        if (component.Kind.HasLateUpdate)
            lateUpdates.Remove(component);
        if (byClass.TryGetValue(component.GetType(), out LiveSet? sameClass))
            sameClass.Remove(component);
    }

    public void RemoveAtEndOfFrame(SceneObject destroyed) => toRemove.Add(destroyed);

    /// <summary>The live list of all components of exactly that class.</summary>
    public List<T> GetLive<T>(Scenes scenes) where T : Component
    {
        if (!byClass.TryGetValue(typeof(T), out LiveSet? sameClass))
        {
            // With those that are just being hidden: they live until it is their turn to leave.
            LiveSet<T> live = new();
            foreach (T component in scenes.FindAll<T>(includeHidden: true))
            {
                if (component.GetType() == typeof(T) && component.IsLive)
                    live.Add(component);
            }

            byClass.Add(typeof(T), sameClass = live);
        }

        return ((LiveSet<T>)sameClass).Items;
    }

    /// <summary>First steps of what was switched on since the last call.</summary>
    public void Start()
    {
        // The list grows while it is gone through, when one of them makes others.
        for (int i = 0; i < toStart.Count; i++)
        {
            Component component = toStart[i];
            if (component.WasStarted || !component.IsLive || component.SceneObject.IsDestroyed)
                continue;

            component.WasStarted = true;
            component.FirstFrame = frame + 1;
            try
            {
                component.Started();
            }
            catch (Exception error)
            {
                component.Report("starting", error);
            }
        }

        toStart.Clear();
    }

    public void Update(float deltaTime)
    {
        Start();
        frame++;
        running.AddRange(updates.Items);
        foreach (Component component in running)
        {
            if (!HasFrame(component))
                continue;

            try
            {
                component.Update(deltaTime);
            }
            catch (Exception error)
            {
                component.Report("in its frame", error);
            }
        }

        running.Clear();
    }

    public void LateUpdate(float deltaTime)
    {
        running.AddRange(lateUpdates.Items);
        foreach (Component component in running)
        {
            if (!HasFrame(component))
                continue;

            try
            {
                component.LateUpdate(deltaTime);
            }
            catch (Exception error)
            {
                component.Report("in its late frame", error);
            }
        }

        running.Clear();
    }

    /// <summary>Last steps of what was destroyed.</summary>
    public void RemoveDestroyed()
    {
        for (int i = 0; i < toRemove.Count; i++)
        {
            toRemove[i].DisableDestroyed();
            toRemove[i].EndDestroyed();
            toRemove[i].Transform.LetGoOfChildren();
        }

        toRemove.Clear();
    }

    private bool HasFrame(Component component) =>
        component.IsLive && component.WasStarted && component.FirstFrame <= frame && !component.SceneObject.IsDestroyed
        && !component.SceneObject.HasRest;
}
