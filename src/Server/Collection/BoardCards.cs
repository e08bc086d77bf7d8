namespace Kestrane.Server;

/// <summary>Puts cards on pillars, and gives them to players who reach these.</summary>
internal sealed class BoardCards(CardBook book, Album album, KnownCards known, CardGains gains, Actions actions) : IOutcomeSource, IActionListener
{
    /// <summary>By the ids of the sets. Cached, because each turn asks for a hundred cards.</summary>
    private readonly Dictionary<string, Dictionary<string, double>> shares = [];

    /// <summary>
    /// Returns the frequency of each card. Cards that the player has are included, so that the mix stays the same while the album runs.
    /// </summary>
    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player)
    {
        CardSet[] sets = album.GivesCurrency(player) ? [.. known.Sets(player)] : [];
        string ids = string.Join(' ', sets.Select(set => set.Id));
        if (!shares.TryGetValue(ids, out Dictionary<string, double>? found))
            shares.Add(ids, found = sets.GroupBy(set => set.IsOfChase)
                .SelectMany(kind => Share([.. kind.SelectMany(set => set.Cards)])).ToDictionary());
        return found;
    }

    /// <summary>
    /// Gives the card of the pillar. It comes once, whatever the bet was, so the rest of the bet is paid back. A turn without a bet brings
    /// none.
    /// </summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not TurnPlayed { Bet: > 0 } turn || book.OnPillar(turn.Found) is not { } card)
            return;

        actions.Give(player, Currencies.STEPS, turn.Bet - 1);
        gains.Give(player, card);
    }

    /// <summary>Divides the pillars among the cards, with the same rarities as in packs.</summary>
    private IEnumerable<(string Id, double Pillars)> Share(Card[] cards)
    {
        ILookup<int, Card> rarities = cards.ToLookup(card => card.Rarity);
        double all = rarities.Sum(same => book.Rules.OddsOf(same.First()));
        return cards.Select(card => (card.BundleId, book.Rules.OnPillars * book.Rules.OddsOf(card) / all / rarities[card.Rarity].Count()));
    }
}
