namespace Kestrane.Ombrix;

/// <summary>An event that connects parts of a scene. Listeners follow it by its asset's name.</summary>
public abstract class GameEvent
{
    private readonly List<GameEventListener> eventListeners = [];

    /// <param name="transform">The place where the event happens.</param>
    public void Raise(Transform transform)
    {
        foreach (GameEventListener listener in eventListeners.ToArray())
            listener.OnTransformEventRaised(transform);
    }

    public void RegisterListener(GameEventListener listener)
    {
        if (!eventListeners.Contains(listener))
            eventListeners.Add(listener);
    }

    public void UnregisterListener(GameEventListener listener) => eventListeners.Remove(listener);
}
