namespace Kestrane.Rules;

/// <summary>What cards bring with them, by currency. Jokers bring nothing.</summary>
public static class CardRewards
{
    /// <summary>By rarity: stars for a card that is new, blue stars for each card of which there are several now.</summary>
    /// <param name="cards">Those that came together. One that came twice stands here twice.</param>
    public static Dictionary<string, long> OfPack(IReadOnlyCollection<CardGain> cards) => new()
    {
        [Currencies.STARS] = cards.GroupBy(card => card.Id).Where(copies => copies.First().Copies == copies.Count()).Sum(copies => (long)copies.First().Rarity),
        [Currencies.BLUE_STARS] = cards.Where(card => card.Copies > 1).Sum(card => (long)card.Rarity),
    };

    /// <summary>Of a card that came alone. What a new one brings, the treasure says that holds it on pillars.</summary>
    public static Dictionary<string, long> OfOne(CardGain card, IEnumerable<KeyValuePair<string, long>> treasure) =>
        card.Copies == 1 ? new(treasure) : OfPack([card]);
}
