namespace Kestrane.Engine;

/// <summary>Something to await until the game's thread ends it.</summary>
internal sealed class Pause
{
    private readonly TaskCompletionSource source = new();
    private readonly CancellationTokenRegistration registration;

    public Pause(CancellationToken cancellation) =>
        registration = cancellation.Register(() => source.TrySetCanceled(cancellation));

    public Task Task => source.Task;

    /// <summary>False if it was cancelled before.</summary>
    public bool End()
    {
        registration.Dispose();
        bool hasEnded = false;
        Tasks.EndForNextFrame(() => hasEnded = source.TrySetResult());
        return hasEnded;
    }
}
