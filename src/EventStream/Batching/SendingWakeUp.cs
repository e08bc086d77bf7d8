using Jorn.Events.Sending;
using Jorn.Events.Storage;
using Jorn.Threading;
using Vantry;

namespace Jorn.Events.Batching;

/// <summary>Starts the batch sender at regular intervals, and whenever a batch is full.</summary>
internal sealed class SendingWakeUp : IPausable
{
    private readonly Logger log;
    private readonly IUserEventStorage storage;
    private readonly IBatchSender sender;
    private readonly IPlatformTimer timer;
    private bool disposed, isPaused;

    public SendingWakeUp(IUserEventStorage storage, IBatchSender sender, TimeSpan flushPeriod, Logger log,
        Func<double, Action, IPlatformTimer> timerFactory)
    {
        if (flushPeriod <= TimeSpan.Zero)
            throw new ArgumentException("Flush period should be more than 0.", nameof(flushPeriod));

        this.storage = storage;
        this.sender = sender;
        this.log = log;
        storage.BatchFull += OnBatchFull;
        timer = timerFactory(flushPeriod.TotalMilliseconds, FlushAndForget);
        timer.AutoReset = true;
        timer.Start();
    }

    /// <returns>Whether nothing is left to send. False also while sending is paused.</returns>
    public async Task<bool> FlushAsync()
    {
        if (!disposed && !isPaused)
            return await sender.FlushAsync().ConfigureAwait(false);

        log.Trace("FlushAsync called in a disposed or paused state. Ignore the call.");
        return false;
    }

    public void Pause()
    {
        if (disposed || isPaused)
        {
            log.Trace("Pause called in a disposed or paused state. Ignore the call.");
            return;
        }

        log.Trace("Pause executing.");
        isPaused = true;
        timer.Stop();
    }

    public void Resume()
    {
        if (disposed || !isPaused)
        {
            log.Trace($"Resume called in a {(disposed ? "disposed" : "not paused")} state. Ignore the call.");
            return;
        }

        log.Trace("Resume executing.");
        isPaused = false;
        timer.Start();
    }

    public void Dispose()
    {
        disposed = true;
        timer.Dispose();
        storage.BatchFull -= OnBatchFull;
    }

    private void OnBatchFull(BatchFileInfo? batchFileInfo)
    {
        if (batchFileInfo is null)
        {
            log.Error("OnBatchFull called with NULL!");
            return;
        }

        log.Trace($"OnBatchFull called for batch {batchFileInfo.Guid}.");
        FlushAndForget();
    }

    // The storage is locked while it reports a full batch, so this must not block.
    private async void FlushAndForget()
    {
        try
        {
            await FlushAsync().ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            log.Warn("FlushAndForget completed with exception.", failure);
        }
    }
}
