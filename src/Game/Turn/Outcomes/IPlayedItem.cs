namespace Kestrane.Tolvik;

/// <summary>
/// An outcome that isn't given but played, such as a raid. Its type comes from the server, and whoever provides that type makes it.
/// </summary>
public interface IPlayedItem : IBucketItem
{
    /// <summary>What the server hears that the turn has revealed.</summary>
    string ReportedId => Id;

    /// <summary>The reel has stopped on it. The board goes on when the player is back.</summary>
    Task Play();

    /// <summary>How it went, for the turn's report.</summary>
    IEnumerable<(string Key, object? Value)> Describe() => [];

    bool IBucketItem.IsAvailable() => true;
    Dictionary<string, long> IBucketItem.GetVcs(int level) => [];
}
