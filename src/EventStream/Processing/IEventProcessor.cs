namespace Jorn.Events.Processing;

/// <summary>Changes events, or stops them, before they are stored. Called on the threads that send them.</summary>
public interface IEventProcessor<T> : IDisposable
{
    /// <summary>Events of the processor's own. They aren't processed.</summary>
    event Action<T>? ServiceEvent;

    EventProcessorResult<T> Process(T sourceEvent);
}

/// <param name="StopProcessing">The event goes no further.</param>
public readonly record struct EventProcessorResult<T>(bool StopProcessing, T Event);

/// <summary>The base of processors that send no events of their own.</summary>
public abstract class QuietEventProcessor<T> : IEventProcessor<T>
{
    public event Action<T>? ServiceEvent { add { } remove { } }

    public abstract EventProcessorResult<T> Process(T sourceEvent);
    public void Dispose() => GC.SuppressFinalize(this);

    protected static EventProcessorResult<T> Pass(T e) => new(false, e);
}
