namespace Kestrane.Tolvik;

/// <summary>Something that a pillar can reveal.</summary>
public interface IBucketItem
{
    string Id { get; }

    /// <summary>What the pillar's reel calls it.</summary>
    string Name { get; }

    /// <summary>Whether it may be revealed now.</summary>
    bool IsAvailable();

    /// <summary>What it is worth to a player of that level, by currency code and for a bet of 1.</summary>
    Dictionary<string, long> GetVcs(int level);
}
