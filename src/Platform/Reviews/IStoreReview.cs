namespace Kestrane.Platform;

/// <summary>Lets players rate the game in the device's store.</summary>
public interface IStoreReview
{
    /// <summary>Whether the store can ask for a rating within the game. If not, the game doesn't offer it.</summary>
    bool IsSupported { get; }

    /// <summary>Shows the store's question. Fails if it can't be shown.</summary>
    Task Request();
}
