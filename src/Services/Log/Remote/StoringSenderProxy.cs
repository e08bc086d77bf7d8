namespace Vantry;

/// <summary>
/// Sends one list at a time, in order. A list that failed stays the first, and the next call sends it again, even if that call has no items.
/// </summary>
/// <param name="isTriedForEachCall">Whether a call during a failed attempt causes another attempt at once.</param>
/// <param name="capacity">The largest number of waiting lists. If it is exceeded, the oldest list is dropped.</param>
public sealed class StoringSenderProxy<T>(
    ProcessAsyncDelegate<T> eventSender, bool isTriedForEachCall = false, int capacity = int.MaxValue)
{
    private readonly Lock access = new();
    private readonly LinkedList<StoredEvent> queue = [];
    private bool isSending, wasCalledMeanwhile;

    /// <summary>The number of waiting lists, without the one that is being sent.</summary>
    public int UnsentCount
    {
        get
        {
            lock (access)
                return queue.Count;
        }
    }

    public void SendEvents(IReadOnlyList<T> eventsToSend, Action<bool> callback)
    {
        lock (access)
        {
            if (eventsToSend.Count > 0)
                queue.AddLast(new StoredEvent(eventsToSend, callback));
            if (queue.Count > capacity)
                queue.RemoveFirst();
            wasCalledMeanwhile = isSending;
        }
        TrySend();
    }

    private void TrySend()
    {
        StoredEvent next;
        lock (access)
        {
            if (isSending || queue.First is not { } first)
                return;

            (isSending, wasCalledMeanwhile) = (true, false);
            next = first.Value;
            queue.RemoveFirst();
        }

        int isAnswered = 0;
        void Finish(bool isSent)
        {
            if (Interlocked.Exchange(ref isAnswered, 1) == 0)
                OnSent(next, isSent);
        }

        try
        {
            eventSender(next.Events, Finish);
        }
        catch (Exception error)
        {
            LogManager.Default.GetLogger("StoringSenderProxy").Error("A sender failed instead of answering.", error);
            Finish(false);
        }
    }

    private void OnSent(StoredEvent sent, bool isSent)
    {
        lock (access)
        {
            isSending = false;
            if (!isSent)
            {
                queue.AddFirst(sent);
                if (!isTriedForEachCall || !wasCalledMeanwhile)
                    return;
            }
        }

        if (isSent)
            sent.Callback(true);
        TrySend();
    }

    private sealed record StoredEvent(IReadOnlyList<T> Events, Action<bool> Callback);
}
