namespace Kestrane.Server;

/// <summary>Cards on pillars.</summary>
internal sealed class BoardCards(CardBook book, Album album, KnownCards known, CardGains gains, Actions actions) : IOutcomeSource, IActionListener
{
    /// <summary>Any of them may come, so that the mix stays the same for as long as the album runs.</summary>
    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) => (album.GivesCurrency(player) ? known.Sets(player) : [])
        .GroupBy(set => set.IsOfChase)
        .SelectMany(sets => Share([.. sets.SelectMany(set => set.Cards)]))
        .ToDictionary();

    /// <summary>A card comes once, whatever was bet: the rest of the bet comes back. A turn that has cost nothing brings none.</summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not TurnPlayed { Bet: > 0 } turn || book.OnPillar(turn.Found) is not { } card)
            return;

        actions.Give(player, Currencies.STEPS, turn.Bet - 1);
        gains.Give(player, card);
    }

    /// <summary>Cards are as rare on pillars as in packs.</summary>
    private IEnumerable<(string Id, double Pillars)> Share(Card[] cards)
    {
        ILookup<int, Card> rarities = cards.ToLookup(card => card.Rarity);
        double all = rarities.Sum(same => book.Rules.OddsOf(same.First()));
        return cards.Select(card => (card.BundleId, book.Rules.OnPillars * book.Rules.OddsOf(card) / all / rarities[card.Rarity].Count()));
    }
}
