/*
 * Gives the program one static way to delay, run, await and continue tasks. Each method forwards
 * to a single shared IPlatformTask, so another platform can be supported by changing that one
 * field. Methods that act on an existing task are extensions ending in Safe, and the others are
 * called on the class, like those of Task. Rules for arguments, such as the limits of a delay, are
 * kept by the implementation.
 */
using System.Runtime.CompilerServices;

namespace Jorn.Threading;

/// <summary>Awaits and delays tasks in the way of the platform.</summary>
public static class PlatformTask
{
    /// <summary>
    /// Shared by all threads, so an implementation must not keep state for a single call.
    /// MobileTask has no fields.
    /// </summary>
    private static readonly IPlatformTask PlatformTaskImpl = new MobileTask();

    /// <summary>
    /// The name has to differ from ConfigureAwait, since an instance method of Task would win over
    /// an extension of the same name.
    /// </summary>
    public static ConfiguredTaskAwaitable ConfigureAwaitSafe(this Task task, bool continueOnCapturedContext) =>
        PlatformTaskImpl.ConfigureAwait(task, continueOnCapturedContext);
    public static ConfiguredTaskAwaitable<T> ConfigureAwaitSafe<T>(this Task<T> task, bool continueOnCapturedContext) =>
        PlatformTaskImpl.ConfigureAwait(task, continueOnCapturedContext);
    /// <summary>
    /// Called in place of Task.Delay, so that the wait follows the clock of PlatformTime.
    /// </summary>
    public static Task Delay(int millisecondsDelay) => PlatformTaskImpl.Delay(millisecondsDelay);
    public static Task Delay(int millisecondsDelay, CancellationToken cancellation) =>
        PlatformTaskImpl.Delay(millisecondsDelay, cancellation);
    public static Task Delay(TimeSpan delay) => PlatformTaskImpl.Delay(delay);
    public static Task Delay(TimeSpan delay, CancellationToken cancellation) => PlatformTaskImpl.Delay(delay, cancellation);
    /// <summary>
    /// An async lambda without a result binds to the overload with Func&lt;Task&gt;, not to this
    /// one, so its end and its exceptions aren't lost.
    /// </summary>
    public static Task Run(Action work) => PlatformTaskImpl.Run(work);
    public static Task Run(Action work, CancellationToken cancellation) => PlatformTaskImpl.Run(work, cancellation);
    public static Task Run(Func<Task> work) => PlatformTaskImpl.Run(work);
    public static Task Run(Func<Task> work, CancellationToken cancellation) => PlatformTaskImpl.Run(work, cancellation);
    /// <summary>
    /// For work that computes a value without awaiting. The value is the result of the task.
    /// </summary>
    public static Task<T> Run<T>(Func<T> work) => PlatformTaskImpl.Run(work);
    public static Task<T> Run<T>(Func<T> work, CancellationToken cancellation) => PlatformTaskImpl.Run(work, cancellation);
    public static Task<T> Run<T>(Func<Task<T>> work) => PlatformTaskImpl.Run(work);
    public static Task<T> Run<T>(Func<Task<T>> work, CancellationToken cancellation) =>
        PlatformTaskImpl.Run(work, cancellation);
    /// <summary>
    /// A token given as the second argument would be taken as the state here, as it converts to
    /// object. To cancel, pass both state and token.
    /// </summary>
    public static Task ContinueWithSafe(this Task task, Action<Task, object?> continuation, object? state) =>
        PlatformTaskImpl.ContinueWith(task, continuation, state);
    public static Task ContinueWithSafe(
        this Task task, Action<Task, object?> continuation, object? state, CancellationToken cancellation) =>
        PlatformTaskImpl.ContinueWith(task, continuation, state, cancellation);
    public static Task ContinueWithSafe(
        this Task task, Action<Task, object?> continuation, object? state, TaskContinuationOptions options) =>
        PlatformTaskImpl.ContinueWith(task, continuation, state, options);
    /// <summary>
    /// Runs however the task ended, so the continuation has to check for failure or cancellation
    /// itself.
    /// </summary>
    public static Task ContinueWithSafe(this Task task, Action<Task> continuation) =>
        PlatformTaskImpl.ContinueWith(task, continuation);
    /// <summary>
    /// Options such as OnlyOnRanToCompletion limit which endings of the task start the
    /// continuation.
    /// </summary>
    public static Task ContinueWithSafe(this Task task, Action<Task> continuation, TaskContinuationOptions options) =>
        PlatformTaskImpl.ContinueWith(task, continuation, options);
    /// <summary>
    /// If the token is cancelled before the continuation starts, it doesn't run, and the returned
    /// task is cancelled.
    /// </summary>
    public static Task ContinueWithSafe(this Task task, Action<Task> continuation, CancellationToken cancellation) =>
        PlatformTaskImpl.ContinueWith(task, continuation, cancellation);
    /// <summary>
    /// The result isn't unwrapped: an asynchronous continuation gives a task within a task, which
    /// needs Unwrap or a second await.
    /// </summary>
    public static Task<T> ContinueWithSafe<T>(this Task task, Func<Task, T> continuation) =>
        PlatformTaskImpl.ContinueWith(task, continuation);
    /// <summary>
    /// To return to the UI thread, for example, pass the scheduler that
    /// TaskScheduler.FromCurrentSynchronizationContext gave there.
    /// </summary>
    public static Task<T> ContinueWithSafe<T>(
        this Task task, Func<Task, T> continuation,
        CancellationToken cancellation, TaskContinuationOptions options, TaskScheduler scheduler) =>
        PlatformTaskImpl.ContinueWith(task, continuation, cancellation, options, scheduler);
    public static Task<T> ContinueWithSafe<T>(this Task task, Func<Task, T> continuation, CancellationToken cancellation) =>
        PlatformTaskImpl.ContinueWith(task, continuation, cancellation);
    /// <summary>
    /// ExecuteSynchronously suits short continuations, as they usually run on the thread that ended
    /// the task.
    /// </summary>
    public static Task<T> ContinueWithSafe<T>(this Task task, Func<Task, T> continuation, TaskContinuationOptions options) =>
        PlatformTaskImpl.ContinueWith(task, continuation, options);
    /// <summary>
    /// The continuation gets the finished task first and the state second.
    /// </summary>
    public static Task<T> ContinueWithSafe<T>(this Task task, Func<Task, object?, T> continuation, object? state) =>
        PlatformTaskImpl.ContinueWith(task, continuation, state);
    public static Task<T> ContinueWithSafe<T>(
        this Task task, Func<Task, object?, T> continuation, object? state, CancellationToken cancellation) =>
        PlatformTaskImpl.ContinueWith(task, continuation, state, cancellation);
    public static Task<T> ContinueWithSafe<T>(
        this Task task, Func<Task, object?, T> continuation, object? state, TaskContinuationOptions options) =>
        PlatformTaskImpl.ContinueWith(task, continuation, state, options);
}
