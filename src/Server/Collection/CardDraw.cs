namespace Kestrane.Server;

/// <summary>
/// Draws the cards of a pack by rarity. Some packs must contain a missing card, so that players don't wait for their last one for ever.
/// </summary>
internal sealed class CardDraw(CardsFile rules, Card joker, IReadOnlyList<Card> cards, Dictionary<string, int> copies)
{
    private const int ALL = 100;

    /// <param name="isNew">Whether at least one card must be a missing one, unless none is missing.</param>
    public List<Card> Open(string pack, bool isNew, Random random)
    {
        int count = rules.Packs[pack];
        List<Card> drawn = [];
        while (drawn.Count < count)
            drawn.Add(Next(random, isNew && drawn.Count == count - 1 && !drawn.Exists(IsFirst)));
        return drawn;
    }

    /// <summary>Whether this is the player's only copy.</summary>
    public bool IsFirst(Card card) => copies[card.Id] == 1;

    private Card Next(Random random, bool isNew)
    {
        Card card = isNew && cards.Any(IsMissing) ? Draw(random, [.. cards.Where(IsMissing)])
            : random.Next(ALL) < rules.Jokers ? joker
            : Draw(random, cards);
        copies[card.Id] = copies.GetValueOrDefault(card.Id) + 1;
        return card;
    }

    private Card Draw(Random random, IReadOnlyList<Card> possible)
    {
        bool isOfChase = random.Next(ALL) < rules.ChaseCards;
        ILookup<bool, Card> kinds = possible.ToLookup(card => card.IsOfChase);
        Card[][] rarities =
            [.. (kinds.Contains(isOfChase) ? kinds[isOfChase] : possible).GroupBy(card => card.Rarity).Select(same => same.ToArray())];
        Card[] alike = random.Draw(rarities, same => rules.OddsOf(same[0]));
        Card[] missing = [.. alike.Where(IsMissing)];
        Card[] drawn = missing.Length > 0 && random.Next(ALL) < rules.NewCards ? missing : alike;
        return drawn[random.Next(drawn.Length)];
    }

    private bool IsMissing(Card card) => !copies.ContainsKey(card.Id);
}
