/*
 * Calls StartNew on the factory it is given, and holds no state of its own. What an overload
 * doesn't take, such as the token, the options or the scheduler, comes from the factory's own
 * settings. PlatformTaskFactory holds an instance and passes its calls here.
 */
namespace Jorn.Threading;

/// <summary>Starts work with the given task factory.</summary>
public sealed class MobileTaskFactory : IPlatformTaskFactory
{
    /// <summary>
    /// Token, options and scheduler are the factory's. If it has no scheduler, the current one is
    /// used.
    /// </summary>
    public Task StartNew(TaskFactory factory, Action action) => factory.StartNew(action);
    /// <summary>
    /// This token replaces the factory's own for this task. If it is already cancelled, the action
    /// doesn't run.
    /// </summary>
    public Task StartNew(TaskFactory factory, Action action, CancellationToken cancellation) =>
        factory.StartNew(action, cancellation);
    /// <summary>
    /// These options replace the factory's own and aren't combined with them, so any default that
    /// is still wanted has to be given again.
    /// </summary>
    public Task StartNew(TaskFactory factory, Action action, TaskCreationOptions options) => factory.StartNew(action, options);
    /// <summary>
    /// Here nothing is left to the factory's settings, so the result doesn't depend on where the
    /// call is made.
    /// </summary>
    public Task StartNew(
        TaskFactory factory, Action action,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        factory.StartNew(action, cancellation, options, scheduler);
    public Task StartNew(TaskFactory factory, Action<object?> action, object? state) => factory.StartNew(action, state);
    public Task StartNew(TaskFactory factory, Action<object?> action, object? state, CancellationToken cancellation) =>
        factory.StartNew(action, state, cancellation);
    public Task StartNew(TaskFactory factory, Action<object?> action, object? state, TaskCreationOptions options) =>
        factory.StartNew(action, state, options);
    public Task StartNew(
        TaskFactory factory, Action<object?> action, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        factory.StartNew(action, state, cancellation, options, scheduler);
    /// <summary>
    /// An exception in the function is stored in the task, and appears when the task is awaited or
    /// its result is read.
    /// </summary>
    public Task<T> StartNew<T>(TaskFactory factory, Func<T> function) => factory.StartNew(function);
    public Task<T> StartNew<T>(TaskFactory factory, Func<T> function, CancellationToken cancellation) =>
        factory.StartNew(function, cancellation);
    public Task<T> StartNew<T>(TaskFactory factory, Func<T> function, TaskCreationOptions options) =>
        factory.StartNew(function, options);
    public Task<T> StartNew<T>(
        TaskFactory factory, Func<T> function,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        factory.StartNew(function, cancellation, options, scheduler);
    /// <summary>
    /// The function gets the state as an object, and has to cast it back.
    /// </summary>
    public Task<T> StartNew<T>(TaskFactory factory, Func<object?, T> function, object? state) =>
        factory.StartNew(function, state);
    public Task<T> StartNew<T>(
        TaskFactory factory, Func<object?, T> function, object? state, CancellationToken cancellation) =>
        factory.StartNew(function, state, cancellation);
    public Task<T> StartNew<T>(TaskFactory factory, Func<object?, T> function, object? state, TaskCreationOptions options) =>
        factory.StartNew(function, state, options);
    /// <summary>
    /// The state comes before the token here, while the overload without a state starts with the
    /// token.
    /// </summary>
    public Task<T> StartNew<T>(
        TaskFactory factory, Func<object?, T> function, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        factory.StartNew(function, state, cancellation, options, scheduler);
}
