using Jorn.Threading;

namespace Vantry;

/// <summary>Sends a list of items, and calls the callback later with whether it succeeded.</summary>
public delegate void ProcessAsyncDelegate<in T>(IReadOnlyList<T> items, Action<bool> callback);

/// <summary>Collects items and sends them together: when there are enough, or some time after the first one.</summary>
public sealed class BufferingDispatcher<T>(ProcessAsyncDelegate<T> sender) : IDisposable
{
    private readonly Lock syncRoot = new();
    private readonly List<T> queue = [];
    private ITimer? timer;

    /// <summary>Raised with the items that couldn't be sent.</summary>
    public event Action<IReadOnlyList<T>>? SendFailed;

    public TimeSpan FlushDelay { get; set; } = TimeSpan.FromSeconds(10);
    public int MaxQueueSize { get; set; } = 10;

    public void Dispatch(T item)
    {
        lock (syncRoot)
        {
            queue.Add(item);
            if (queue.Count >= MaxQueueSize)
                Flush();
            else
                timer ??= PlatformTime.Provider.CreateTimer(_ => Flush(), null, FlushDelay, Timeout.InfiniteTimeSpan);
        }
    }

    public void Flush()
    {
        T[] items;
        lock (syncRoot)
        {
            timer?.Dispose();
            timer = null;
            items = [.. queue];
            queue.Clear();
        }

        if (items.Length == 0)
            return;

        bool isAnswered = false;
        void Finish(bool isSent)
        {
            if (isAnswered)
                return;

            isAnswered = true;
            if (!isSent)
                SendFailed?.Invoke(items);
        }

        try
        {
            sender(items, Finish);
        }
        catch (Exception error)
        {
            // The exception is caught, because on the timer's thread it would end the program.
            LogManager.Default.GetLogger("BufferingDispatcher").Error("A sender failed instead of answering.", error);
            Finish(false);
        }
    }

    public void Dispose() => Flush();
}
