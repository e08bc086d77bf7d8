namespace Jorn.Events.Processing;

/// <summary>Changes or stops events before they are stored. Called on the threads that send them.</summary>
public interface IEventProcessor<T> : IDisposable
{
    /// <summary>Raised with events that the processor itself sends. They aren't processed.</summary>
    event Action<T>? ServiceEvent;

    EventProcessorResult<T> Process(T sourceEvent);
}

/// <param name="StopProcessing">Whether the event is stopped here.</param>
public readonly record struct EventProcessorResult<T>(bool StopProcessing, T Event);

/// <summary>The base class of processors that send no events themselves.</summary>
public abstract class QuietEventProcessor<T> : IEventProcessor<T>
{
    public event Action<T>? ServiceEvent { add { } remove { } }

    public abstract EventProcessorResult<T> Process(T sourceEvent);
    public void Dispose() => GC.SuppressFinalize(this);

    protected static EventProcessorResult<T> Pass(T e) => new(false, e);
}
