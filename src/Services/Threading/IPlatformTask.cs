/*
 * Defines the task operations that PlatformTask forwards to, so that callers don't depend on how a
 * platform carries them out. MobileTask implements them with the runtime's own tasks. The
 * overloads mirror those of Task, and differ in whether they take a token, a state, options or a
 * scheduler.
 */
using System.Runtime.CompilerServices;

namespace Jorn.Threading;

/// <summary>Awaits and delays tasks in the way of the platform.</summary>
public interface IPlatformTask
{
    /// <summary>
    /// With false, the code after the await needn't return to the captured context, such as the UI
    /// thread.
    /// </summary>
    ConfiguredTaskAwaitable ConfigureAwait(Task task, bool continueOnCapturedContext);
    ConfiguredTaskAwaitable<T> ConfigureAwait<T>(Task<T> task, bool continueOnCapturedContext);
    /// <summary>
    /// In MobileTask, -1 waits without end, and lower values throw.
    /// </summary>
    Task Delay(int millisecondsDelay);
    Task Delay(int millisecondsDelay, CancellationToken cancellation);
    Task Delay(TimeSpan delay);
    Task Delay(TimeSpan delay, CancellationToken cancellation);
    Task Run(Action work);
    Task Run(Action work, CancellationToken cancellation);
    /// <summary>
    /// The returned task stands for the inner one: it ends when the asynchronous work ends, not
    /// when the work has returned its task.
    /// </summary>
    Task Run(Func<Task> work);
    Task Run(Func<Task> work, CancellationToken cancellation);
    Task<T> Run<T>(Func<T> work);
    Task<T> Run<T>(Func<T> work, CancellationToken cancellation);
    Task<T> Run<T>(Func<Task<T>> work);
    Task<T> Run<T>(Func<Task<T>> work, CancellationToken cancellation);
    /// <summary>
    /// The state reaches the continuation as its second argument, so a static lambda can do without
    /// captured variables.
    /// </summary>
    Task ContinueWith(Task task, Action<Task, object?> continuation, object? state);
    Task ContinueWith(Task task, Action<Task, object?> continuation, object? state, CancellationToken cancellation);
    Task ContinueWith(Task task, Action<Task, object?> continuation, object? state, TaskContinuationOptions options);
    Task ContinueWith(Task task, Action<Task> continuation);
    Task ContinueWith(Task task, Action<Task> continuation, TaskContinuationOptions options);
    /// <summary>
    /// The token cancels the continuation, not the task before it.
    /// </summary>
    Task ContinueWith(Task task, Action<Task> continuation, CancellationToken cancellation);
    Task<T> ContinueWith<T>(Task task, Func<Task, T> continuation);
    Task<T> ContinueWith<T>(
        Task task, Func<Task, T> continuation,
        CancellationToken cancellation, TaskContinuationOptions options, TaskScheduler scheduler);
    Task<T> ContinueWith<T>(Task task, Func<Task, T> continuation, CancellationToken cancellation);
    Task<T> ContinueWith<T>(Task task, Func<Task, T> continuation, TaskContinuationOptions options);
    Task<T> ContinueWith<T>(Task task, Func<Task, object?, T> continuation, object? state);
    Task<T> ContinueWith<T>(Task task, Func<Task, object?, T> continuation, object? state, CancellationToken cancellation);
    Task<T> ContinueWith<T>(Task task, Func<Task, object?, T> continuation, object? state, TaskContinuationOptions options);
}
