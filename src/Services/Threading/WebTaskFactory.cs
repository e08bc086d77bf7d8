namespace Jorn.Threading;

/// <summary>
/// Starts work on platforms without threads: it runs on the same thread, in a later turn. Factories, schedulers and creation options have no
/// effect there and are ignored.
/// </summary>
public sealed class WebTaskFactory : IPlatformTaskFactory
{
    public Task StartNew(Action action) => Start(_ => action(), null, CancellationToken.None);
    public Task StartNew(Action action, CancellationToken cancellation) => Start(_ => action(), null, cancellation);
    public Task StartNew(Action action, TaskCreationOptions options) => Start(_ => action(), null, CancellationToken.None);
    public Task StartNew(
        Action action, CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        Start(_ => action(), null, cancellation);
    public Task StartNew(Action<object?> action, object? state) => Start(action, state, CancellationToken.None);
    public Task StartNew(Action<object?> action, object? state, CancellationToken cancellation) =>
        Start(action, state, cancellation);
    public Task StartNew(Action<object?> action, object? state, TaskCreationOptions options) =>
        Start(action, state, CancellationToken.None);
    public Task StartNew(
        Action<object?> action, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        Start(action, state, cancellation);
    public Task<T> StartNew<T>(Func<T> function) => Start(_ => function(), null, CancellationToken.None);
    public Task<T> StartNew<T>(Func<T> function, CancellationToken cancellation) => Start(_ => function(), null, cancellation);
    public Task<T> StartNew<T>(Func<T> function, TaskCreationOptions options) =>
        Start(_ => function(), null, CancellationToken.None);
    public Task<T> StartNew<T>(
        Func<T> function, CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        Start(_ => function(), null, cancellation);
    public Task<T> StartNew<T>(Func<object?, T> function, object? state) => Start(function, state, CancellationToken.None);
    public Task<T> StartNew<T>(Func<object?, T> function, object? state, CancellationToken cancellation) =>
        Start(function, state, cancellation);
    public Task<T> StartNew<T>(Func<object?, T> function, object? state, TaskCreationOptions options) =>
        Start(function, state, CancellationToken.None);
    public Task<T> StartNew<T>(
        Func<object?, T> function, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        Start(function, state, cancellation);

    public Task StartNew(TaskFactory factory, Action action) => Start(_ => action(), null, CancellationToken.None);
    public Task StartNew(TaskFactory factory, Action action, CancellationToken cancellation) =>
        Start(_ => action(), null, cancellation);
    public Task StartNew(TaskFactory factory, Action action, TaskCreationOptions options) =>
        Start(_ => action(), null, CancellationToken.None);
    public Task StartNew(
        TaskFactory factory, Action action,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        Start(_ => action(), null, cancellation);
    public Task StartNew(TaskFactory factory, Action<object?> action, object? state) =>
        Start(action, state, CancellationToken.None);
    public Task StartNew(TaskFactory factory, Action<object?> action, object? state, CancellationToken cancellation) =>
        Start(action, state, cancellation);
    public Task StartNew(TaskFactory factory, Action<object?> action, object? state, TaskCreationOptions options) =>
        Start(action, state, CancellationToken.None);
    public Task StartNew(
        TaskFactory factory, Action<object?> action, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        Start(action, state, cancellation);
    public Task<T> StartNew<T>(TaskFactory factory, Func<T> function) => Start(_ => function(), null, CancellationToken.None);
    public Task<T> StartNew<T>(TaskFactory factory, Func<T> function, CancellationToken cancellation) =>
        Start(_ => function(), null, cancellation);
    public Task<T> StartNew<T>(TaskFactory factory, Func<T> function, TaskCreationOptions options) =>
        Start(_ => function(), null, CancellationToken.None);
    public Task<T> StartNew<T>(
        TaskFactory factory, Func<T> function,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        Start(_ => function(), null, cancellation);
    public Task<T> StartNew<T>(TaskFactory factory, Func<object?, T> function, object? state) =>
        Start(function, state, CancellationToken.None);
    public Task<T> StartNew<T>(
        TaskFactory factory, Func<object?, T> function, object? state, CancellationToken cancellation) =>
        Start(function, state, cancellation);
    public Task<T> StartNew<T>(TaskFactory factory, Func<object?, T> function, object? state, TaskCreationOptions options) =>
        Start(function, state, CancellationToken.None);
    public Task<T> StartNew<T>(
        TaskFactory factory, Func<object?, T> function, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        Start(function, state, cancellation);

    private static async Task Start(Action<object?> action, object? state, CancellationToken cancellation)
    {
        ArgumentNullException.ThrowIfNull(action);
        await Task.Yield();
        cancellation.ThrowIfCancellationRequested();
        action(state);
    }

    private static async Task<T> Start<T>(Func<object?, T> function, object? state, CancellationToken cancellation)
    {
        ArgumentNullException.ThrowIfNull(function);
        await Task.Yield();
        cancellation.ThrowIfCancellationRequested();
        return function(state);
    }
}
