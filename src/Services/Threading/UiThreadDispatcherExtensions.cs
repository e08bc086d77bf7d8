namespace Jorn.Threading;

public static class UiThreadDispatcherExtensions
{
    /// <summary>At once when this is the UI thread, otherwise there, later.</summary>
    public static void Run(this IUiThreadDispatcher dispatcher, Action action)
    {
        ArgumentNullException.ThrowIfNull(dispatcher);
        ArgumentNullException.ThrowIfNull(action);
        if (dispatcher.IsOnUiThread)
            action();
        else
            dispatcher.Post(action);
    }

    /// <summary>What follows the await runs on the UI thread.</summary>
    public static UiThreadAwaitable SwitchToUiThread(this IUiThreadDispatcher dispatcher)
    {
        ArgumentNullException.ThrowIfNull(dispatcher);
        return new UiThreadAwaitable(dispatcher);
    }
}
