namespace Kestrane.Platform;

/// <summary>A vendor's service that fetches adverts, and chooses them by what it hears of the player.</summary>
public interface IAdsKit
{
    /// <summary>Ends when it takes events.</summary>
    Task Start { get; }

    void TrackEvent(string name, IReadOnlyDictionary<string, string> parameters);
}
