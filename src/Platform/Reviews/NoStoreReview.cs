namespace Kestrane.Platform;

/// <summary>For desktops, which have no store to rate the game in.</summary>
public sealed class NoStoreReview : IStoreReview
{
    public bool IsSupported => false;
    public Task Request() => Task.FromException(new NotSupportedException("There is no store to rate the game in."));
}
