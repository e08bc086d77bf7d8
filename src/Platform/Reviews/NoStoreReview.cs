namespace Kestrane.Platform;

/// <summary>The implementation for desktops, which have no store for ratings.</summary>
public sealed class NoStoreReview : IStoreReview
{
    public bool IsSupported => false;
    public Task Request() => Task.FromException(new NotSupportedException("There is no store to rate the game in."));
}
