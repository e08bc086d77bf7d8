namespace Kestrane.Server;

/// <summary>Neighbours collect cards too: they answer in their own time, and once a day one of them asks.</summary>
internal sealed class NeighbourCards(
    CardBook book, KnownCards known, TradeInbox inbox, Friendships friendships, Neighbours neighbours, TimeProvider clock) : ILoginStep, IActionListener
{
    private const string DOCUMENT = "neighbour_cards", ANSWERS = "card_answers", GIFTS = "card_gifts";

    private readonly CardsFile.TradingPlan plan = book.Rules.Trading;

    /// <summary>One would like to have a card of which there are several.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        int today = ServerTime.DayOf(clock.GetUtcNow()).DayNumber;
        if (player.Read<int?>(DOCUMENT) == today)
            return;

        player.Write<int?>(DOCUMENT, today);
        string[] friends = [.. friendships.FriendsOf(player).Where(id => neighbours.Find(id) != null)];
        Card[] several = [.. Tradable(player).Where(card => CardCopies.Count(player, card.Id) >= plan.CopiesToAskFor)];
        (string Friend, string Card)[] waiting = [.. inbox.Read(player).Values.Select(entry => (entry.Sender, entry.CardId))];
        (string Friend, string Card)[] wishes =
        [
            .. friends.SelectMany(friend => several.Select(card => (friend, card.Id)))
                .Where(wish => !waiting.Contains(wish) && !CardTrades.HasSent(player, wish.Id, wish.friend)),
        ];
        if (wishes.Length > 0)
        {
            (string friend, string card) = wishes[Random.Shared.Next(wishes.Length)];
            inbox.Deliver(player, CardTrades.SEND, friend, card);
        }
    }

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed)
            Answer(player);
    }

    /// <summary>The player would like to have a card. So many a day get one.</summary>
    public void Ask(PlayerSession player, Card card, string neighbour)
    {
        DateOnly today = ServerTime.DayOf(clock.GetUtcNow());
        Gifts gifts = player.Read<Gifts>(GIFTS) is { } past && past.Day == today ? past : new Gifts(today, 0);
        if (gifts.Count >= plan.GiftsADay)
            return;

        player.Write(GIFTS, gifts with { Count = gifts.Count + 1 });
        int seconds = Random.Shared.Next(plan.ShortestThought, plan.LongestThought);
        Promise(player, card, neighbour, new Gift(neighbour, clock.GetUtcNow().AddSeconds(seconds), card.Id));
    }

    /// <summary>The player has sent the card that was asked for. She gets one that is missing for it, a day later.</summary>
    public void Oblige(PlayerSession player, Card card, string neighbour) =>
        Promise(player, card, neighbour, new Gift(neighbour, clock.GetUtcNow().AddDays(1)));

    /// <summary>Those who have thought long enough send something.</summary>
    public void Answer(PlayerSession player)
    {
        foreach ((string key, Gift gift) in player.ReadAll<Gift>(ANSWERS).Where(gift => gift.Value.At <= clock.GetUtcNow()))
        {
            player.Write<Gift>(ANSWERS, key, null);
            string? card = gift.CardId ?? FindMissing(player)?.Id;
            if (card != null && friendships.AreFriends(player, gift.Neighbour))
                inbox.Deliver(player, CardTrades.COLLECT, gift.Neighbour, card);
        }
    }

    private static void Promise(PlayerSession player, Card card, string neighbour, Gift gift) => player.Write(ANSWERS, $"{card.Id}|{neighbour}", gift);

    private IEnumerable<Card> Tradable(PlayerSession player) =>
        known.Sets(player).SelectMany(set => set.Cards).Where(card => !card.IsOfChase && plan.Rarities.Contains(card.Rarity));

    private Card? FindMissing(PlayerSession player)
    {
        Card[] missing = [.. Tradable(player).Where(card => CardCopies.Count(player, card.Id) == 0)];
        return missing.Length == 0 ? null : missing[Random.Shared.Next(missing.Length)];
    }

    /// <param name="CardId">None for any that is missing then.</param>
    internal sealed record Gift(string Neighbour, DateTimeOffset At, string? CardId = null);

    /// <summary>Those of one day.</summary>
    internal sealed record Gifts(DateOnly Day, int Count);
}
