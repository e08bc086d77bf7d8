namespace Kestrane.Platform;

/// <summary>Loads and shows adverts, and may choose them by the player's data.</summary>
public interface IAdsKit
{
    /// <summary>Completes when the kit accepts calls and events.</summary>
    Task Start { get; }

    /// <summary>The player's country as the kit sees it, in two letters.</summary>
    string Country { get; }

    /// <summary>The player has followed an advert.</summary>
    event Action<Advert>? OnClicked;

    void SetUser(string id);

    /// <summary>Whether adverts may be chosen by the player's data.</summary>
    void SetConsent(bool isAllowed);

    /// <summary>Fails when there is no advert for that unit now. Retries are up to the caller.</summary>
    Task<Advert> Load(AdvertFormat format, string unitId);

    /// <summary>True when the player has seen it to its end. Fails where it can't be shown.</summary>
    /// <param name="placement">What the player gets for watching it.</param>
    Task<bool> Show(Advert advert, string placement);

    void TrackEvent(string name, IReadOnlyDictionary<string, string> parameters);
}
