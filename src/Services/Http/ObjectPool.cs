namespace Brumedo.Http;

/// <summary>Idle objects, the oldest first. Doesn't lock.</summary>
public sealed class ObjectPool<T> : IDisposable
{
    private readonly Func<T> factory;
    private readonly Queue<T> queue;

    public ObjectPool(Func<T> factory, int initialCapacity)
    {
        this.factory = factory;
        queue = new Queue<T>(initialCapacity);
        for (int i = 0; i < initialCapacity; i++)
            queue.Enqueue(factory());
    }

    public T TakeOne() => queue.TryDequeue(out T? item) ? item : factory();
    public void Return(T item) => queue.Enqueue(item);

    public void Dispose()
    {
        foreach (T item in queue)
            (item as IDisposable)?.Dispose();
    }
}
