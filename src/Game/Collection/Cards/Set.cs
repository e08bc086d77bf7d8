using System.Globalization;
using Kestrane.Tarnhold;

namespace Kestrane.Tolvik;

/// <summary>A set of cards, with a prize for completing it.</summary>
public sealed class Set
{
    public const string TYPE_SEASONAL = "seasonal";
    public const string TYPE_MID_CHASE = "mid_chase";

    private const string KNOWN_CARDS = "_known_cards";
    private const char OWNED = '1', MISSING = '0';

    private readonly Preferences preferences;

    /// <summary>All cards of the set, also when <see cref="Cards"/> is filtered.</summary>
    private IReadOnlyList<Card> all;

    internal Set(string id, string name, List<Card> cards, string imageUrl, Preferences preferences)
    {
        (Id, Name, Cards, ImageUrl) = (id, name, cards, imageUrl);
        all = cards;
        this.preferences = preferences;
        SetType = cards.FirstOrDefault()?.Id == Card.MID_CHASE ? TYPE_MID_CHASE : TYPE_SEASONAL;
    }

    /// <summary>The set is complete; with the source of its last card.</summary>
    public event Action<Set, RewardGainSource>? OnGrantedSet;

    public string Id { get; }
    public string Name { get; }
    public string ImageUrl { get; }
    public string SetType { get; }
    public List<Card> Cards { get; }

    /// <summary>The set's prizes, for views. Null until the album has started.</summary>
    public Dictionary<string, object?>? Prizes { get; set; }

    public bool IsCompleted => Cards.TrueForAll(card => card.Count > 0);

    /// <summary>The number of different cards that the player has.</summary>
    public int CardsCount => all.Count(card => card.Count > 0);
    public int TotalCardsCount => all.Count;

    /// <summary>Both stay true until the album's page has shown the animation.</summary>
    public bool IsNewUnlocked { get => Read("_is_new_unlocked"); set => Write("_is_new_unlocked", value); }
    public bool IsNewCompleted { get => Read("_is_new_completed"); set => Write("_is_new_completed", value); }

    public void Grant(RewardGainSource source)
    {
        if (SetType == TYPE_SEASONAL)
            IsNewCompleted = true;

        // Only the animation of a full set is shown.
        IsNewUnlocked = false;
        OnGrantedSet?.Invoke(this, source);
    }

    public void ResetCards()
    {
        foreach (Card card in Cards)
            card.Reset();

        IsNewCompleted = IsNewUnlocked = false;
        RememberCards();
    }

    /// <summary>Marks cards as new that the player got shortly before the game ended, and so hasn't seen.</summary>
    internal void FindNewCards()
    {
        string known = preferences.GetText(Id + KNOWN_CARDS);
        for (int place = 0; place < known.Length && place < Cards.Count; place++)
            Cards[place].IsNew |= known[place] == MISSING && Cards[place].Count > 0;

        RememberCards();
    }

    /// <summary>The player has got the first copy of one of the cards.</summary>
    internal void TakeNewCard()
    {
        IsNewUnlocked |= CardsCount == 1;
        RememberCards();
    }

    private void RememberCards() =>
        preferences.SetText(Id + KNOWN_CARDS, string.Concat(Cards.Select(card => card.Count > 0 ? OWNED : MISSING)));

    public Dictionary<string, object?> ConvertToDictionary() => new()
    {
        ["id"] = Id,
        ["name"] = Name,
        ["cards"] = Cards.ConvertAll(card => card.ToDictionary()),
        ["cardsCount"] = CardsCount,
        ["totalCardCount"] = TotalCardsCount,
        ["isNewCompleted"] = IsNewCompleted,
        ["isNewUnlocked"] = IsNewUnlocked,
        ["prizes"] = Prizes,
        ["imageUrl"] = ImageUrl,
        ["isCompleted"] = IsCompleted,
        ["setType"] = SetType
    };

    /// <summary>Describes the set for analytics events.</summary>
    public Dictionary<string, string> GetDataEventProperties()
    {
        var properties = new Dictionary<string, string>
        {
            ["set_id"] = Id,
            ["is_set_completed"] = IsCompleted.ToString(),
            ["set_card_remaining"] = (TotalCardsCount - CardsCount).ToString(CultureInfo.InvariantCulture),
            ["set_cards_status"] = Json.Write(Cards.ConvertAll(card => new Dictionary<string, int> { [card.ItemId] = card.Count }))
        };
        foreach ((string key, string prize) in PrizeManager.CreatePrizeAnalyticsDict(Prizes ?? [], includeGiftPrizes: false))
            properties[$"set_prize_{key}"] = prize;

        return properties;
    }

    /// <summary>A copy with only some of the cards, for lists. Its counts still include all cards.</summary>
    internal Set With(Func<Card, bool> isShown) =>
        new(Id, Name, [.. Cards.Where(isShown)], ImageUrl, preferences) { Prizes = Prizes, all = all };

    private bool Read(string flag) => preferences.GetInt(Id + flag) == 1;

    private void Write(string flag, bool isSet) => preferences.SetInt(Id + flag, isSet ? 1 : 0);
}
