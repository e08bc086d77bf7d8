/*
 * Defines how work is started through a given TaskFactory, for PlatformTaskFactory to forward to.
 * MobileTaskFactory implements it by calling the factory itself. There are four groups, for work
 * with or without a state and with or without a result, and each has the same four choices of
 * token, options and scheduler.
 */
namespace Jorn.Threading;

/// <summary>Starts work through a task factory.</summary>
public interface IPlatformTaskFactory
{
    Task StartNew(TaskFactory factory, Action action);
    Task StartNew(TaskFactory factory, Action action, CancellationToken cancellation);
    Task StartNew(TaskFactory factory, Action action, TaskCreationOptions options);
    /// <summary>
    /// The order of token, options and scheduler is that of TaskFactory.StartNew.
    /// </summary>
    Task StartNew(
        TaskFactory factory, Action action,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler);
    /// <summary>
    /// The state is passed to the action when it runs, and is also the AsyncState of the task.
    /// </summary>
    Task StartNew(TaskFactory factory, Action<object?> action, object? state);
    Task StartNew(TaskFactory factory, Action<object?> action, object? state, CancellationToken cancellation);
    Task StartNew(TaskFactory factory, Action<object?> action, object? state, TaskCreationOptions options);
    Task StartNew(
        TaskFactory factory, Action<object?> action, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler);
    /// <summary>
    /// If the function is asynchronous, T is itself a task, and the outer task ends as soon as the
    /// inner one is returned.
    /// </summary>
    Task<T> StartNew<T>(TaskFactory factory, Func<T> function);
    Task<T> StartNew<T>(TaskFactory factory, Func<T> function, CancellationToken cancellation);
    Task<T> StartNew<T>(TaskFactory factory, Func<T> function, TaskCreationOptions options);
    Task<T> StartNew<T>(
        TaskFactory factory, Func<T> function,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler);
    Task<T> StartNew<T>(TaskFactory factory, Func<object?, T> function, object? state);
    Task<T> StartNew<T>(TaskFactory factory, Func<object?, T> function, object? state, CancellationToken cancellation);
    Task<T> StartNew<T>(TaskFactory factory, Func<object?, T> function, object? state, TaskCreationOptions options);
    Task<T> StartNew<T>(
        TaskFactory factory, Func<object?, T> function, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler);
}
