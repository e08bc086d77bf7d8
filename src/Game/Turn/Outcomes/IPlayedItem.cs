namespace Kestrane.Tolvik;

/// <summary>
/// An outcome that is played instead of given, such as a raid. The provider of its type makes it.
/// </summary>
public interface IPlayedItem : IBucketItem
{
    /// <summary>The id that is sent to the server as the turn's outcome.</summary>
    string ReportedId => Id;

    /// <summary>Plays the outcome after the reel has stopped on it. The board goes on when the task completes.</summary>
    Task Play();

    /// <summary>Describes the result, for the turn's report.</summary>
    IEnumerable<(string Key, object? Value)> Describe() => [];

    bool IBucketItem.IsAvailable() => true;
    Dictionary<string, long> IBucketItem.GetVcs(int level) => [];
}
