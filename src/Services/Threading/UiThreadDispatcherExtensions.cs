namespace Jorn.Threading;

public static class UiThreadDispatcherExtensions
{
    /// <summary>Runs the action at once when called on the UI thread, otherwise later on that thread.</summary>
    public static void Run(this IUiThreadDispatcher dispatcher, Action action)
    {
        ArgumentNullException.ThrowIfNull(dispatcher);
        ArgumentNullException.ThrowIfNull(action);
        if (dispatcher.IsOnUiThread)
            action();
        else
            dispatcher.Post(action);
    }

    /// <summary>Awaiting the result continues on the UI thread.</summary>
    public static UiThreadAwaitable SwitchToUiThread(this IUiThreadDispatcher dispatcher)
    {
        ArgumentNullException.ThrowIfNull(dispatcher);
        return new UiThreadAwaitable(dispatcher);
    }
}
