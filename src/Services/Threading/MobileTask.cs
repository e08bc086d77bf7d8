/*
 * Carries out the operations of IPlatformTask with the runtime's Task class. Most methods pass
 * their arguments on unchanged, so the rules of Task apply to tokens, options and exceptions.
 * Delays are the exception: all four overloads end in the one that takes a TimeSpan and a token,
 * which checks the length and uses the clock of PlatformTime. PlatformTask holds an instance and
 * is the way in for callers.
 */
using System.Runtime.CompilerServices;

namespace Jorn.Threading;

/// <summary>Uses the runtime's tasks. Delays use the clock of <see cref="PlatformTime"/>.</summary>
public sealed class MobileTask : IPlatformTask
{
    public ConfiguredTaskAwaitable ConfigureAwait(Task task, bool continueOnCapturedContext) =>
        task.ConfigureAwait(continueOnCapturedContext);
    public ConfiguredTaskAwaitable<T> ConfigureAwait<T>(Task<T> task, bool continueOnCapturedContext) =>
        task.ConfigureAwait(continueOnCapturedContext);
    /// <summary>
    /// ToTime checks the number first, so that an error names millisecondsDelay and not delay.
    /// </summary>
    public Task Delay(int millisecondsDelay) => Delay(ToTime(millisecondsDelay));
    public Task Delay(int millisecondsDelay, CancellationToken cancellation) => Delay(ToTime(millisecondsDelay), cancellation);
    /// <summary>
    /// Without a token, the delay can't be cancelled.
    /// </summary>
    public Task Delay(TimeSpan delay) => Delay(delay, CancellationToken.None);

    public Task Delay(TimeSpan delay, CancellationToken cancellation)
    {
        // Sets the upper limit to that of the int overloads, 2147483647 ms or about 24.8 days. The
        // cast drops fractions, so 2147483647.5 ms still passes. Negative values are left to
        // Task.Delay, which accepts just -1 ms, for a wait without end.
        ArgumentOutOfRangeException.ThrowIfGreaterThan((long)delay.TotalMilliseconds, int.MaxValue, nameof(delay));
        // Passing the provider makes the delay follow that clock and not the system's. If the
        // token is cancelled, the task ends as cancelled.
        return Task.Delay(delay, PlatformTime.Provider, cancellation);
    }

    /// <summary>
    /// Task.Run uses the thread pool, even when called from a task with another scheduler.
    /// </summary>
    public Task Run(Action work) => Task.Run(work);
    /// <summary>
    /// The token prevents work that hasn't started. Work that is running has to watch the token
    /// itself.
    /// </summary>
    public Task Run(Action work, CancellationToken cancellation) => Task.Run(work, cancellation);
    public Task Run(Func<Task> work) => Task.Run(work);
    public Task Run(Func<Task> work, CancellationToken cancellation) => Task.Run(work, cancellation);
    public Task<T> Run<T>(Func<T> work) => Task.Run(work);
    public Task<T> Run<T>(Func<T> work, CancellationToken cancellation) => Task.Run(work, cancellation);
    /// <summary>
    /// Task.Run unwraps the inner task, so the result is T and not a task of T.
    /// </summary>
    public Task<T> Run<T>(Func<Task<T>> work) => Task.Run(work);
    public Task<T> Run<T>(Func<Task<T>> work, CancellationToken cancellation) => Task.Run(work, cancellation);
    public Task ContinueWith(Task task, Action<Task, object?> continuation, object? state) =>
        task.ContinueWith(continuation, state);
    public Task ContinueWith(Task task, Action<Task, object?> continuation, object? state, CancellationToken cancellation) =>
        task.ContinueWith(continuation, state, cancellation);
    /// <summary>
    /// If the options rule the continuation out, the returned task is cancelled. With
    /// OnlyOnFaulted, that happens when the task succeeds.
    /// </summary>
    public Task ContinueWith(Task task, Action<Task, object?> continuation, object? state, TaskContinuationOptions options) =>
        task.ContinueWith(continuation, state, options);
    /// <summary>
    /// Without a scheduler, ContinueWith uses the current one, which inside a task may not be the
    /// thread pool's.
    /// </summary>
    public Task ContinueWith(Task task, Action<Task> continuation) => task.ContinueWith(continuation);
    public Task ContinueWith(Task task, Action<Task> continuation, TaskContinuationOptions options) =>
        task.ContinueWith(continuation, options);
    public Task ContinueWith(Task task, Action<Task> continuation, CancellationToken cancellation) =>
        task.ContinueWith(continuation, cancellation);
    public Task<T> ContinueWith<T>(Task task, Func<Task, T> continuation) => task.ContinueWith(continuation);
    /// <summary>
    /// Naming the scheduler makes the place of the continuation independent of the caller.
    /// </summary>
    public Task<T> ContinueWith<T>(
        Task task, Func<Task, T> continuation,
        CancellationToken cancellation, TaskContinuationOptions options, TaskScheduler scheduler) =>
        task.ContinueWith(continuation, cancellation, options, scheduler);
    public Task<T> ContinueWith<T>(Task task, Func<Task, T> continuation, CancellationToken cancellation) =>
        task.ContinueWith(continuation, cancellation);
    public Task<T> ContinueWith<T>(Task task, Func<Task, T> continuation, TaskContinuationOptions options) =>
        task.ContinueWith(continuation, options);
    public Task<T> ContinueWith<T>(Task task, Func<Task, object?, T> continuation, object? state) =>
        task.ContinueWith(continuation, state);
    public Task<T> ContinueWith<T>(
        Task task, Func<Task, object?, T> continuation, object? state, CancellationToken cancellation) =>
        task.ContinueWith(continuation, state, cancellation);
    public Task<T> ContinueWith<T>(
        Task task, Func<Task, object?, T> continuation, object? state, TaskContinuationOptions options) =>
        task.ContinueWith(continuation, state, options);

    /// <summary>
    /// Turns -1 into the TimeSpan that means no end, and throws for -2 and below. 0 gives a delay
    /// that is already over.
    /// </summary>
    private static TimeSpan ToTime(int millisecondsDelay)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(millisecondsDelay, -1);
        return TimeSpan.FromMilliseconds(millisecondsDelay);
    }
}
