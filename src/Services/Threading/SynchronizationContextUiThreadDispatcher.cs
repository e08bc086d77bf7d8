namespace Jorn.Threading;

public sealed class SynchronizationContextUiThreadDispatcher : IUiThreadDispatcher
{
    private static readonly SendOrPostCallback PostCallback = action => ((Action)action!).Invoke();

    private readonly SynchronizationContext context;

    public SynchronizationContextUiThreadDispatcher(SynchronizationContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        this.context = context;
    }

    public bool IsOnUiThread => SynchronizationContext.Current == context;

    public static SynchronizationContextUiThreadDispatcher CaptureCurrent() => new(SynchronizationContext.Current ??
        throw new InvalidOperationException(
            "CaptureCurrent must be called on the UI thread, but the calling thread has no SynchronizationContext."));

    public void Post(Action action) => context.Post(PostCallback, action);
}
