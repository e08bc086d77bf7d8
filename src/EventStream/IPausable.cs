/*
 * Gives a host a narrow handle for pausing and resuming: the controller passes each call straight
 * to the IPausable it wraps. It doesn't dispose that object, so disposal stays with the owner.
 */
namespace Jorn.Events;

public interface IPausable : IDisposable
{
    void Pause();
    void Resume();
}

/// <summary>Lets a host pause all uploads. Events are stored meanwhile.</summary>
public interface IEventStreamLifeCycleController
{
    void Pause();
    void Resume();
}

public sealed class EventStreamLifeCycleController : IEventStreamLifeCycleController
{
    private readonly IPausable pausable;

    public EventStreamLifeCycleController(IPausable pausable)
    {
        ArgumentNullException.ThrowIfNull(pausable);
        this.pausable = pausable;
    }

    public void Pause() => pausable.Pause();
    public void Resume() => pausable.Resume();
}
