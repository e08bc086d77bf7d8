namespace Kestrane.Platform;

/// <summary>Lets players rate the game where they got it.</summary>
public interface IStoreReview
{
    /// <summary>Whether there is a store that asks within the game. Without one, nothing of it is offered.</summary>
    bool IsSupported { get; }

    /// <summary>Shows the store's own question. Fails when it can't be shown.</summary>
    Task Request();
}
