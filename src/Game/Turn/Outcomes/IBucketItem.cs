namespace Kestrane.Tolvik;

/// <summary>Something that a pillar can reveal.</summary>
public interface IBucketItem
{
    string Id { get; }

    /// <summary>The outcome's name on the pillar's reel.</summary>
    string Name { get; }

    bool IsAvailable();

    /// <summary>Returns the outcome's worth for a player of that level, by currency code and for a bet of 1.</summary>
    Dictionary<string, long> GetVcs(int level);
}
