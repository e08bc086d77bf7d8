/*
 * Checks the timers, semaphores, delays and UI dispatching of the threading library without
 * waiting for real time. Timers and delays run on a FakeTimeProvider, which has to be started
 * before they are created. A QueuedContext plays the UI thread: posted work stays in its queue
 * until RunAll, which runs the queue first and then its own action. The last test uses it to show
 * that WebTaskFactory needs no other thread.
 */
using Jorn.Threading;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Services.Tests;

public class ThreadingShould
{
    [Fact]
    public void TickAgainAndAgainWhileATimerRuns()
    {
        FakeTimeProvider clock = FakeClock.Start();
        int ticks = 0, skipped = 0;
        using IPlatformTimer timer = PlatformThreading.CreateTimer(9.5, () =>
        {
            ticks++;
            // The exception must not stop the timer, whose ticks go on. It does keep the handler
            // added below from being reached, so skipped stays 0.
            throw new InvalidOperationException();
        });
        timer.Elapsed += () => skipped++;

        clock.Advance(TimeSpan.FromMilliseconds(30));
        // The interval of 9.5 ms is rounded up to 10, and nothing ticks before Start.
        Assert.Equal((10, 0), (timer.Interval, ticks));
        timer.Start();
        clock.Advance(TimeSpan.FromMilliseconds(30));
        // 30 ms hold three intervals of 10 ms.
        Assert.Equal((3, 0), (ticks, skipped));
        timer.Stop();
        clock.Advance(TimeSpan.FromMilliseconds(15));
        timer.AutoReset = false;
        timer.Start();
        // Start begins a full interval anew. The 15 ms that passed while stopped do not count, so
        // nothing is due after 9 ms.
        clock.Advance(TimeSpan.FromMilliseconds(9));
        Assert.Equal(3, ticks);
        clock.Advance(TimeSpan.FromMilliseconds(50));
        // Without AutoReset the timer ticks once, at 10 ms, although 59 ms have passed since
        // Start.
        Assert.Equal(4, ticks);
    }

    /// <summary>
    /// The last value is one more than the longest interval allowed.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-5)]
    [InlineData(int.MaxValue + 1d)]
    public void RefuseImpossibleIntervals(double interval) =>
        Assert.Throws<ArgumentException>(() => PlatformThreading.CreateTimer(interval, () => { }));

    [Fact]
    public async Task HandOutSlotsToWaitingCallers()
    {
        using ISemaphore semaphore = PlatformThreading.CreateSemaphore(1, 1);
        await semaphore.WaitAsync();
        Task second = semaphore.WaitAsync();
        Assert.False(second.IsCompleted);
        // A timeout of 0 does not queue: it answers false at once, and the earlier caller keeps
        // its place.
        Assert.False(await semaphore.WaitAsync(0));
        // Hands the slot to the second caller. The next Release makes it free again, and a third
        // would exceed the maximum of 1.
        semaphore.Release();
        await second;
        semaphore.Release();
        Assert.Throws<SemaphoreFullException>(() => semaphore.Release());

        // Even though a slot is free.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => semaphore.WaitAsync(new CancellationToken(true)));
        // The block body drops the task, so the exception has to come from the call itself and not
        // from awaiting it.
        Assert.Throws<ArgumentOutOfRangeException>(() => { _ = semaphore.WaitAsync(-2); });
        // None of the refused calls has used up the free slot.
        Assert.Equal(1, semaphore.CurrentCount);
    }

    [Fact]
    public async Task TellWaitingCallersThatTheSemaphoreIsClosed()
    {
        // With no slot to begin with, the caller has to wait, and Dispose must end that wait
        // instead of leaving it open forever.
        ISemaphore semaphore = PlatformThreading.CreateSemaphore(0, 1);
        Task waiting = semaphore.WaitAsync();
        semaphore.Dispose();
        await Assert.ThrowsAsync<ObjectDisposedException>(() => waiting);
    }

    [Fact]
    public async Task DelayOnItsClock()
    {
        FakeTimeProvider clock = FakeClock.Start();
        Task delay = PlatformTask.Delay(100);
        clock.Advance(TimeSpan.FromMilliseconds(99));
        Assert.False(delay.IsCompleted);
        clock.Advance(TimeSpan.FromMilliseconds(1));
        await delay.ConfigureAwaitSafe(false);

        Assert.True(PlatformTask.Delay(0).IsCompleted);
        Assert.Throws<ArgumentOutOfRangeException>(() => { _ = PlatformTask.Delay(-2); });
        // 30 days are 2,592,000,000 ms, more than an int can hold.
        Assert.Throws<ArgumentOutOfRangeException>(() => { _ = PlatformTask.Delay(TimeSpan.FromDays(30)); });
    }

    [Fact]
    public async Task ReachTheUiThreadFromAnywhere()
    {
        // Threads of the pool have no synchronization context, so there is nothing to capture.
        await Task.Run(() => Assert.Throws<InvalidOperationException>(SynchronizationContextUiThreadDispatcher.CaptureCurrent));

        QueuedContext context = new();
        SynchronizationContextUiThreadDispatcher dispatcher = new(context);
        List<string> done = [];
        // The context is not current here, so the work is posted and done stays empty.
        dispatcher.Run(() => done.Add("from elsewhere"));
        Assert.Empty(done);
        async Task Switch()
        {
            await dispatcher.SwitchToUiThread();
            done.Add(dispatcher.IsOnUiThread ? "switched" : "lost");
        }
        // Runs up to the switch, whose continuation is queued behind the work posted before.
        Task switching = Switch();

        // Both queued items run first. The action then finds itself on the UI thread, where Run
        // does not post but calls directly.
        context.RunAll(() => dispatcher.Run(() => done.Add("at once")));
        await switching;
        Assert.Equal(["from elsewhere", "switched", "at once"], done);
    }

    /// <summary>Without threads, as in a browser, work has to start in a later turn of the only one.</summary>
    [Fact]
    public async Task StartWorkInALaterTurnWithoutThreads()
    {
        QueuedContext context = new();
        WebTaskFactory factory = new();
        using CancellationTokenSource cancellation = new();
        List<int> done = [];
        Task<int> work = null!, cancelled = null!;
        Task failed = null!, missing = null!;
        // The queue was emptied before this action began, so work started in it waits for the next
        // RunAll. That leaves time to cancel the second task before its turn, and its 2 is never
        // added.
        context.RunAll(() =>
        {
            work = factory.StartNew(state => { done.Add(1); return (int)state!; }, 7, TaskCreationOptions.LongRunning);
            cancelled = factory.StartNew(() => { done.Add(2); return 2; }, cancellation.Token);
            failed = factory.StartNew(Task.Factory, () => throw new FormatException());
            // Even a missing action is reported through the task, not thrown here.
            missing = factory.StartNew((Action<object?>)null!, null);
            Assert.Empty(done);
            cancellation.Cancel();
        });
        // The later turn: the action is empty, and only the queued work runs.
        context.RunAll(() => { });

        Assert.Equal(7, await work);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => cancelled);
        await Assert.ThrowsAsync<FormatException>(() => failed);
        Assert.Equal("action", (await Assert.ThrowsAsync<ArgumentNullException>(() => missing)).ParamName);
        Assert.Equal([1], done);
    }
}
