namespace Brumedo.Http;

/// <summary>A pool of idle objects, which are reused in the order in which they were returned. It isn't thread-safe.</summary>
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
