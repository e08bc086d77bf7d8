namespace Jorn.Threading;

/// <summary>The way back to the thread that owns what the user sees.</summary>
public interface IUiThreadDispatcher
{
    bool IsOnUiThread { get; }

    /// <summary>Runs it there, in a later turn.</summary>
    void Post(Action action);
}
