namespace Jorn.Threading;

/// <summary>Runs code on the UI thread.</summary>
public interface IUiThreadDispatcher
{
    bool IsOnUiThread { get; }

    /// <summary>Runs the action on the UI thread, in a later turn.</summary>
    void Post(Action action);
}
