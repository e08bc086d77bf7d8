namespace Kestrane.Ombrix;

/// <summary>How things stand with the album, by the names of the page's scene events.</summary>
public enum AlbumState
{
    UnavailableEvent,
    EventWillStartSoon,
    Available,

    /// <summary>It can be begun anew.</summary>
    Completed,
    CompletedLast,
    EventHasRecentlyFinished
}
