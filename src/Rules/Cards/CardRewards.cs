namespace Kestrane.Rules;

/// <summary>The currencies that cards bring. Jokers bring nothing.</summary>
public static class CardRewards
{
    /// <summary>Stars for a new card, and blue stars for each card of which there are several now, by rarity.</summary>
    /// <param name="cards">The cards of the pack. A card that came twice is in the list twice.</param>
    public static Dictionary<string, long> OfPack(IReadOnlyCollection<CardGain> cards) => new()
    {
        [Currencies.STARS] = cards.GroupBy(card => card.Id).Where(copies => copies.First().Copies == copies.Count()).Sum(copies => (long)copies.First().Rarity),
        [Currencies.BLUE_STARS] = cards.Where(card => card.Copies > 1).Sum(card => (long)card.Rarity),
    };

    /// <summary>The reward of a card that came alone. What a new card brings is set by the treasure that holds it on pillars.</summary>
    public static Dictionary<string, long> OfOne(CardGain card, IEnumerable<KeyValuePair<string, long>> treasure) =>
        card.Copies == 1 ? new(treasure) : OfPack([card]);
}
