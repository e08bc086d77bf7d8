/*
 * Runs processors in their given order, each on the event that the one before returned, and passes
 * on their service events as its own. It owns the processors and disposes them.
 */
namespace Jorn.Events.Processing;

/// <summary>Passes each event through several processors, until one stops it.</summary>
public sealed class CompositeEventProcessor<T> : IEventProcessor<T>
{
    /// <summary>
    /// Enumerated again by the constructor, Process and Dispose, so it must yield the same
    /// instances each time.
    /// </summary>
    private readonly IEnumerable<IEventProcessor<T>> processors;
    private bool disposed;

    public CompositeEventProcessor(IEnumerable<IEventProcessor<T>> processors)
    {
        ArgumentNullException.ThrowIfNull(processors);
        this.processors = processors;
        foreach (IEventProcessor<T> processor in processors)
            processor.ServiceEvent += EmitServiceEvent;
    }

    public event Action<T>? ServiceEvent;

    public EventProcessorResult<T> Process(T sourceEvent)
    {
        // With no processors, this result is returned and the event goes on unchanged.
        EventProcessorResult<T> result = new(false, sourceEvent);
        foreach (IEventProcessor<T> processor in processors)
        {
            result = processor.Process(result.Event);
            if (result.StopProcessing)
                break;
        }
        return result;
    }

    public void Dispose()
    {
        if (disposed)
            return;

        foreach (IEventProcessor<T> processor in processors)
        {
            processor.ServiceEvent -= EmitServiceEvent;
            processor.Dispose();
        }
        disposed = true;
    }

    private void EmitServiceEvent(T e) => ServiceEvent?.Invoke(e);
}
