using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Gives players cards, and pays the rewards for them: stars, full sets, the album's bar, the whole album. The game computes the same amounts
/// itself, and doesn't ask for them.
/// </summary>
internal sealed class CardGains(CardBook book, Album album, Chase chase, EventPrizes prizes, PointBars bars, Actions actions)
    : ILoginStep
{
    public void Give(PlayerSession player, Card card) => Give(player, [card], copies => card.IsJoker ? [] : CardRewards.OfOne(
        Count(card, copies), book.Treasure(card).Select(amount => KeyValuePair.Create(amount.Key, (long)amount.Value))));

    /// <summary>Gives the cards of a pack.</summary>
    public void Give(PlayerSession player, IReadOnlyList<Card> together) => Give(
        player, together, copies => CardRewards.OfPack([.. together.Where(card => !card.IsJoker).Select(card => Count(card, copies))]));

    /// <summary>Keeps what a chase adds to the album's prize if it was completed before that was kept.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        if (album.OpenLately(player) is { } run)
            KeepRaise(player, run, CardCopies.All(player), isOfChase: false);
    }

    private void Give(PlayerSession player, IReadOnlyList<Card> together, Func<Dictionary<string, int>, Dictionary<string, long>> count)
    {
        Dictionary<string, int> copies = CardCopies.All(player);
        Card[] found = [.. together.Where(card => !copies.ContainsKey(card.Id)).Distinct()];
        foreach (Card card in together)
            copies[card.Id] = copies.GetValueOrDefault(card.Id) + 1;
        foreach (Card card in together.Distinct())
            CardCopies.Set(player, card, copies[card.Id]);

        player.Statistics.Add("joker_count", together.Count(card => card.IsJoker));
        foreach ((string code, long amount) in count(copies))
            actions.Give(player, code, amount);
        foreach (Card card in together)
            actions.Tell(player, new CardCollected(card));

        if (found.Length > 0 && album.OpenLately(player) is { } run)
            Complete(player, run, found, copies);
    }

    private static CardGain Count(Card card, Dictionary<string, int> copies) => new(card.Id, card.Rarity, copies[card.Id]);

    private void Complete(PlayerSession player, EventRun run, Card[] found, Dictionary<string, int> copies)
    {
        CardSet[] sets = [.. album.SetsOf(player)];
        foreach (CardSet set in sets.Where(IsNowFull))
        {
            Pay(player, WaitingSources.OfSet(set.Id), prizes.For(player).GetValidPrizeBundle(album.PrizeOf(set)), album.MultipliersId);
            player.Counters.Add("complete_sets", 1);
        }
        foreach (CardSet set in chase.SetsOf(player).Where(IsNowFull))
            Pay(player, WaitingSources.OfSet(set.Id), prizes.For(player).GetValidPrizeBundle(chase.PrizeOf(set)), chase.MultipliersId);

        int all = sets.Sum(set => set.Cards.Count(card => copies.ContainsKey(card.Id)));
        int more = found.Count(card => !card.IsOfChase && !card.IsJoker);
        if (!album.Bar.IsFull(all - more))
            bars.Add(player, album.Bar, all - more, more);
        KeepRaise(player, run, copies, found.Any(card => card.IsOfChase));
        if (sets.All(IsFull) && found.Any(card => !card.IsJoker))
            PayForAlbum(player, run, isNew: more > 0);

        bool IsFull(CardSet set) => set.Cards.All(card => copies.ContainsKey(card.Id));
        bool IsNowFull(CardSet set) => set.Cards.Any(found.Contains) && IsFull(set);
    }

    /// <summary>A chase counts when its last card comes, and as long as it runs also for each further prize that nothing else raises.</summary>
    /// <param name="isOfChase">Whether the player has just got a new card of the chase.</param>
    private void KeepRaise(PlayerSession player, EventRun run, Dictionary<string, int> copies, bool isOfChase)
    {
        AlbumProgress progress = album.Progress(player, run);
        if (chase.FindRaise(player, copies) is { } raise && (isOfChase || progress is { IsChaseApplied: false, WonChase: null }))
            album.Save(player, run, progress with { WonChase = progress.WonChase?.And(raise) ?? raise });
    }

    /// <param name="isNew">False when the album was full before, and only the chase may have been completed now.</param>
    private void PayForAlbum(PlayerSession player, EventRun run, bool isNew)
    {
        AlbumProgress progress = album.Progress(player, run);
        PrizeBundle prize = prizes.For(player).GetValidPrizeBundle(AlbumPrizes.Current(album.CompletionPrizes, progress.BegunAnew));
        if (isNew)
        {
            Pay(player, WaitingSources.WHOLE_ALBUM, prize, album.MultipliersId);
            if (progress.BegunAnew == 0)
                player.Statistics.Add("albums_completed", 1);
        }
        if (progress.IsChaseApplied || progress.WonChase is not { } raise)
            return;

        Dictionary<string, uint> bonus = AlbumPrizes.Bonus(prizes.CurrenciesOf(prize), raise.Multiplier, raise.Currencies);
        Pay(player, WaitingSources.CHASE, new PrizeBundle { virtual_currencies = bonus }, album.MultipliersId);
        album.Save(player, run, progress with { IsChaseApplied = true, WonChase = null });
    }

    /// <summary>Pays a prize, and lists it until the player has seen it.</summary>
    private void Pay(PlayerSession player, string id, PrizeBundle prize, string? multipliersId)
    {
        prizes.Pay(player, prize, multipliersId);
        if (!prize.IsEmpty())
            WaitingPrizes.Add(player, new WaitingPrize(id, WaitingSources.ALBUM, player.Level, prize, multipliersId ?? ""));
    }
}
