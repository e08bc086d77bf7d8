/*
 * Adds StartNewSafe to TaskFactory, with one overload for each form of StartNew in
 * IPlatformTaskFactory. Each call passes the factory and its arguments to one shared
 * implementation, so the platform is chosen in a single place. The factory stays the caller's, and
 * its settings fill in what an overload leaves out.
 */
namespace Jorn.Threading;

/// <summary>Starts work with a task factory, in the way of the platform.</summary>
public static class PlatformTaskFactory
{
    /// <summary>
    /// One instance serves all factories, as the factory comes with each call.
    /// </summary>
    private static readonly IPlatformTaskFactory PlatformTaskFactoryImpl = new MobileTaskFactory();

    /// <summary>
    /// For an async lambda, PlatformTask.Run is simpler, as it returns a task that covers the whole
    /// work.
    /// </summary>
    public static Task StartNewSafe(this TaskFactory factory, Action action) =>
        PlatformTaskFactoryImpl.StartNew(factory, action);
    /// <summary>
    /// Cancelling after the action has started doesn't stop it, unless the action checks the token.
    /// </summary>
    public static Task StartNewSafe(this TaskFactory factory, Action action, CancellationToken cancellation) =>
        PlatformTaskFactoryImpl.StartNew(factory, action, cancellation);
    /// <summary>
    /// LongRunning, for example, hints that the work should get its own thread and not hold one of
    /// the pool.
    /// </summary>
    public static Task StartNewSafe(this TaskFactory factory, Action action, TaskCreationOptions options) =>
        PlatformTaskFactoryImpl.StartNew(factory, action, options);
    /// <summary>
    /// Pass TaskScheduler.Default to be sure of the thread pool, even when called from a task that
    /// runs elsewhere.
    /// </summary>
    public static Task StartNewSafe(
        this TaskFactory factory, Action action,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        PlatformTaskFactoryImpl.StartNew(factory, action, cancellation, options, scheduler);
    /// <summary>
    /// A token as the only other argument would arrive as the state and cancel nothing, so the
    /// overload with both is needed.
    /// </summary>
    public static Task StartNewSafe(this TaskFactory factory, Action<object?> action, object? state) =>
        PlatformTaskFactoryImpl.StartNew(factory, action, state);
    public static Task StartNewSafe(
        this TaskFactory factory, Action<object?> action, object? state, CancellationToken cancellation) =>
        PlatformTaskFactoryImpl.StartNew(factory, action, state, cancellation);
    public static Task StartNewSafe(
        this TaskFactory factory, Action<object?> action, object? state, TaskCreationOptions options) =>
        PlatformTaskFactoryImpl.StartNew(factory, action, state, options);
    /// <summary>
    /// The state must fit the cast inside the action, as the compiler can't check it.
    /// </summary>
    public static Task StartNewSafe(
        this TaskFactory factory, Action<object?> action, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        PlatformTaskFactoryImpl.StartNew(factory, action, state, cancellation, options, scheduler);
    /// <summary>
    /// T is inferred from the function, so a lambda that returns 5 gives a Task&lt;int&gt;.
    /// </summary>
    public static Task<T> StartNewSafe<T>(this TaskFactory factory, Func<T> function) =>
        PlatformTaskFactoryImpl.StartNew(factory, function);
    public static Task<T> StartNewSafe<T>(this TaskFactory factory, Func<T> function, CancellationToken cancellation) =>
        PlatformTaskFactoryImpl.StartNew(factory, function, cancellation);
    /// <summary>
    /// With AttachedToParent, a parent task that allows children isn't complete until this one is.
    /// </summary>
    public static Task<T> StartNewSafe<T>(this TaskFactory factory, Func<T> function, TaskCreationOptions options) =>
        PlatformTaskFactoryImpl.StartNew(factory, function, options);
    public static Task<T> StartNewSafe<T>(
        this TaskFactory factory, Func<T> function,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        PlatformTaskFactoryImpl.StartNew(factory, function, cancellation, options, scheduler);
    /// <summary>
    /// Passing the state keeps the lambda free of captures, so one delegate can be reused for many
    /// calls.
    /// </summary>
    public static Task<T> StartNewSafe<T>(this TaskFactory factory, Func<object?, T> function, object? state) =>
        PlatformTaskFactoryImpl.StartNew(factory, function, state);
    public static Task<T> StartNewSafe<T>(
        this TaskFactory factory, Func<object?, T> function, object? state, CancellationToken cancellation) =>
        PlatformTaskFactoryImpl.StartNew(factory, function, state, cancellation);
    public static Task<T> StartNewSafe<T>(
        this TaskFactory factory, Func<object?, T> function, object? state, TaskCreationOptions options) =>
        PlatformTaskFactoryImpl.StartNew(factory, function, state, options);
    /// <summary>
    /// The full form: the state goes to the function, and the other three settings decide whether,
    /// how and where it runs.
    /// </summary>
    public static Task<T> StartNewSafe<T>(
        this TaskFactory factory, Func<object?, T> function, object? state,
        CancellationToken cancellation, TaskCreationOptions options, TaskScheduler scheduler) =>
        PlatformTaskFactoryImpl.StartNew(factory, function, state, cancellation, options, scheduler);
}
