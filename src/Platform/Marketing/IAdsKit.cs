namespace Kestrane.Platform;

/// <summary>Loads and shows adverts. They may be personalised.</summary>
public interface IAdsKit
{
    /// <summary>Completes when the service accepts calls.</summary>
    Task Start { get; }

    /// <summary>The player's country according to the service, as a code of two letters.</summary>
    string Country { get; }

    /// <summary>Raised when the player has clicked an advert.</summary>
    event Action<Advert>? OnClicked;

    void SetUser(string id);

    /// <summary>Sets whether adverts may be personalised.</summary>
    void SetConsent(bool isAllowed);

    /// <summary>Loads an advert. Fails if there is none for the unit now; the caller decides about retries.</summary>
    Task<Advert> Load(AdvertFormat format, string unitId);

    /// <summary>Shows an advert. Returns true if the player has watched it to the end. Fails if it can't be shown.</summary>
    /// <param name="placement">The reward that the player gets for watching.</param>
    Task<bool> Show(Advert advert, string placement);

    void TrackEvent(string name, IReadOnlyDictionary<string, string> parameters);
}
