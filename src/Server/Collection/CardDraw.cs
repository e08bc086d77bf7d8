namespace Kestrane.Server;

/// <summary>Draws the cards of a pack: by rarity, and now and then surely one that is missing, so that nobody waits for ever for the last.</summary>
internal sealed class CardDraw(CardsFile rules, Card joker, IReadOnlyList<Card> cards, Dictionary<string, int> copies)
{
    private const int ALL = 100;

    public Card Next(Random random)
    {
        if (random.Next(ALL) < rules.Jokers)
            return joker;

        bool isOfChase = random.Next(ALL) < rules.ChaseCards && cards.Any(card => card.IsOfChase);
        int rarity = random.Draw(rules.Odds, odds => odds.Value).Key;
        Card[] possible = [.. cards.Where(card => card.IsOfChase == isOfChase && card.Rarity == rarity)];
        Card[] missing = [.. possible.Where(card => !copies.ContainsKey(card.Id))];
        Card[] drawn = missing.Length > 0 && random.Next(ALL) < rules.NewCards ? missing : possible;
        Card card = drawn[random.Next(drawn.Length)];
        copies[card.Id] = copies.GetValueOrDefault(card.Id) + 1;
        return card;
    }
}
