namespace Kestrane.Engine;

/// <summary>Brings whatever was awaited back to the game's thread, where it goes on in the next frame.</summary>
internal sealed class GameThread(GameHost host) : SynchronizationContext
{
    private readonly Lock access = new();
    private List<(SendOrPostCallback Callback, object? State)> arrived = [];
    private List<(SendOrPostCallback Callback, object? State)> running = [];

    public override void Post(SendOrPostCallback d, object? state)
    {
        lock (access)
            arrived.Add((d, state));
    }

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Current != this)
            throw new NotSupportedException("Waiting for the game's thread isn't possible. Post the work instead.");

        d(state);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs what has arrived until now. What arrives meanwhile waits for the next frame. Returns false if there was nothing.</summary>
    public bool Run()
    {
        lock (access)
            (arrived, running) = (running, arrived);

        foreach ((SendOrPostCallback callback, object? state) in running)
        {
            try
            {
                callback(state);
            }
            catch (Exception error)
            {
                host.Report("Something that was awaited failed", error);
            }
        }

        bool hasRun = running.Count > 0;
        running.Clear();
        return hasRun;
    }
}
