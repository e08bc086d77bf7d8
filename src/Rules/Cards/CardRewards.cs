namespace Kestrane.Rules;

/// <summary>The currencies that cards bring. Jokers bring nothing.</summary>
public static class CardRewards
{
    /// <summary>
    /// Returns the rewards for the cards of a pack: stars for each new card, and blue stars for each card that the player now has more than
    /// once. Both depend on the rarity.
    /// </summary>
    /// <param name="cards">The cards of the pack. A card that came twice is in the list twice.</param>
    public static Dictionary<string, long> OfPack(IReadOnlyCollection<CardGain> cards) => new()
    {
        [Currencies.STARS] = cards.GroupBy(card => card.Id).Where(copies => copies.First().Copies == copies.Count())
            .Sum(copies => (long)copies.First().Rarity),
        [Currencies.BLUE_STARS] = cards.Where(card => card.Copies > 1).Sum(card => (long)card.Rarity),
    };

    /// <summary>Returns the reward for a card that didn't come in a pack. A new card brings the currencies of its treasure on pillars.</summary>
    public static Dictionary<string, long> OfOne(CardGain card, IEnumerable<KeyValuePair<string, long>> treasure) =>
        card.Copies == 1 ? new(treasure) : OfPack([card]);
}
