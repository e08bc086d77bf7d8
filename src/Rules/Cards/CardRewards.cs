namespace Kestrane.Rules;

/// <summary>What cards bring with them. Jokers bring nothing.</summary>
public static class CardRewards
{
    /// <summary>By rarity: stars for a card that is new, blue stars for each card of which there are several now.</summary>
    /// <param name="cards">Those that came together. One that came twice stands here twice.</param>
    public static (long Stars, long BlueStars) Of(IReadOnlyCollection<CardGain> cards) => (
        cards.GroupBy(card => card.Id).Where(copies => copies.First().Copies == copies.Count()).Sum(copies => (long)copies.First().Rarity),
        cards.Where(card => card.Copies > 1).Sum(card => (long)card.Rarity));
}
