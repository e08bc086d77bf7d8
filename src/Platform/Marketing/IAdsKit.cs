namespace Kestrane.Platform;

/// <summary>Fetches adverts and shows them, and may choose them by what it hears of the player.</summary>
public interface IAdsKit
{
    /// <summary>Ends when it takes calls and events.</summary>
    Task Start { get; }

    /// <summary>Where it believes the player to be, in two letters.</summary>
    string Country { get; }

    /// <summary>The player has followed an advert.</summary>
    event Action<Advert>? OnClicked;

    void SetUser(string id);

    /// <summary>Adverts may be chosen by what is known of the player.</summary>
    void SetConsent(bool isAllowed);

    /// <summary>Fails where there is none for that unit now. Trying again is up to the caller.</summary>
    Task<Advert> Load(AdvertFormat format, string unitId);

    /// <summary>True when the player has seen it to its end. Fails where it can't be shown.</summary>
    /// <param name="placement">For what she watches it.</param>
    Task<bool> Show(Advert advert, string placement);

    void TrackEvent(string name, IReadOnlyDictionary<string, string> parameters);
}
