using System.Globalization;

namespace Kestrane.Platform;

/// <summary>
/// Replaces adverts, which desktops don't have, by postcards from neighbours. Each unit is a neighbour, who needs some time to write the next
/// card.
/// </summary>
public sealed class PostcardKit : IAdsKit
{
    public const string NETWORK = "neighbours";

    private const double LEAST_WORTH = 0.01, MOST_WORTH = 0.06;

    /// <summary>The number of failed attempts to load the next card after one was read.</summary>
    private const int LOOKS_IN_VAIN = 2;

    private readonly Dictionary<string, int> writing = [];

    public event Action<Advert>? OnClicked;

    public Task Start => Task.CompletedTask;
    public string Country => RegionInfo.CurrentRegion.TwoLetterISORegionName;

    /// <summary>The random numbers for the worth of cards.</summary>
    public Random Luck { get; set; } = new(1);

    /// <summary>Shows a card, and returns whether it was read. Set by the game's user interface.</summary>
    public Func<Task<bool>>? Screen { get; set; }

    /// <summary>Does nothing: postcards don't depend on the player's data.</summary>
    public void SetUser(string id) { }
    public void SetConsent(bool isAllowed) { }
    public void TrackEvent(string name, IReadOnlyDictionary<string, string> parameters) { }

    public Task<Advert> Load(AdvertFormat format, string unitId)
    {
        if (writing.TryGetValue(unitId, out int looks) && looks > 0)
        {
            writing[unitId] = looks - 1;
            return Task.FromException<Advert>(new InvalidOperationException("The next card isn't written yet."));
        }

        double worth = LEAST_WORTH + Luck.NextDouble() * (MOST_WORTH - LEAST_WORTH);
        return Task.FromResult(new Advert(unitId, format, NETWORK, worth, "estimated"));
    }

    public async Task<bool> Show(Advert advert, string placement)
    {
        if (Screen == null)
            throw new InvalidOperationException("There is nothing to show cards on.");

        if (!await Screen())
            return false;

        writing[advert.UnitId] = LOOKS_IN_VAIN;

        // Players close a card by answering it, which counts as a click.
        OnClicked?.Invoke(advert);
        return true;
    }
}
