using System.Globalization;

namespace Kestrane.Platform;

/// <summary>
/// Nobody advertises on a desktop: neighbours send postcards instead. Each unit is a neighbour, who needs a while to write the next card.
/// </summary>
public sealed class PostcardKit : IAdsKit
{
    public const string NETWORK = "neighbours";

    private const double LEAST_WORTH = 0.01, MOST_WORTH = 0.06;

    /// <summary>So often somebody looks in vain after a card was read.</summary>
    private const int LOOKS_IN_VAIN = 2;

    private readonly Dictionary<string, int> writing = [];

    public event Action<Advert>? OnClicked;

    public Task Start => Task.CompletedTask;
    public string Country => RegionInfo.CurrentRegion.TwoLetterISORegionName;

    /// <summary>By which cards are worth more or less.</summary>
    public Random Luck { get; set; } = new(1);

    /// <summary>Shows a card, and answers whether it was read. Set by whoever has a screen for it.</summary>
    public Func<Task<bool>>? Screen { get; set; }

    /// <summary>Neighbours write to everybody alike, whatever is known of them.</summary>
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

        // A card is read to its end by answering it.
        OnClicked?.Invoke(advert);
        return true;
    }
}
