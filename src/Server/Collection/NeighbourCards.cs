namespace Kestrane.Server;

/// <summary>Lets neighbours trade cards: they answer requests after a while, and once a day one of them asks for a card.</summary>
internal sealed class NeighbourCards(
    CardBook book, KnownCards known, TradeInbox inbox, Friendships friendships, Neighbours neighbours, TimeProvider clock)
    : ILoginStep, IActionListener
{
    private const string DOCUMENT = "neighbour_cards", WISHES = "card_wishes", THANKS = "card_thanks", BUSY = "card_search_ends";

    private readonly CardsFile.TradingPlan plan = book.Rules.Trading;

    /// <summary>Lets a neighbour ask for a card of which the player has several, once a day.</summary>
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
            (string friend, string card) = wishes[player.Luck(DOCUMENT).Next(wishes.Length)];
            inbox.Deliver(player, CardTrades.SEND, friend, card);
        }
    }

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed)
            Answer(player);
    }

    public void Ask(PlayerSession player, Card card, string neighbour) =>
        Promise(player, WISHES, card, neighbour, TimeSpan.FromSeconds(player.Luck(DOCUMENT).Next(plan.ShortestThought, plan.LongestThought)));

    /// <summary>Has the neighbour send another card after a day, because the player has sent the one that the neighbour asked for.</summary>
    public void Oblige(PlayerSession player, Card card, string neighbour) => Promise(player, THANKS, card, neighbour, TimeSpan.FromDays(1));

    /// <summary>Sends the cards of all neighbours whose waiting time is over.</summary>
    public void Answer(PlayerSession player)
    {
        foreach ((string key, Gift gift) in Due(player, THANKS))
        {
            player.Write<Gift>(THANKS, key, null);
            Send(player, gift.Neighbour, FindOther(player, book.Find(gift.CardId)!));
        }
        foreach ((string key, Gift wish) in Due(player, WISHES))
            Grant(player, key, wish);
    }

    private void Promise(PlayerSession player, string document, Card card, string neighbour, TimeSpan thought) =>
        player.Write(document, $"{card.Id}|{neighbour}", new Gift(neighbour, clock.GetUtcNow() + thought, card.Id));

    /// <summary>Cards that are missing from the content wait on, because that may be a mistake.</summary>
    private IEnumerable<KeyValuePair<string, Gift>> Due(PlayerSession player, string document) => player.ReadAll<Gift>(document)
        .Where(gift => gift.Value.At <= clock.GetUtcNow() && book.Find(gift.Value.CardId) != null).OrderBy(gift => gift.Value.At);

    /// <summary>Sends the player the card that they asked for. The rarer it is, the longer the next one takes.</summary>
    private void Grant(PlayerSession player, string key, Gift wish)
    {
        DateTimeOffset now = clock.GetUtcNow();
        Card? wanted = book.Find(wish.CardId) is { } card && IsMissing(player, card) && wish.At.AddDays(plan.Days) > now ? card : null;

        // A later end was stored while the machine's clock was wrong.
        if (wanted != null && player.Read<DateTimeOffset?>(BUSY) is { } end && end > now && end <= now.AddDays(plan.DaysToFind.Values.Max()))
            return;

        player.Write<Gift>(WISHES, key, null);
        if (wanted != null && Send(player, wish.Neighbour, wanted))
            player.Write<DateTimeOffset?>(BUSY, now.AddDays(plan.DaysToFind[wanted.Rarity]));
    }

    private bool Send(PlayerSession player, string neighbour, Card card)
    {
        bool isFriend = friendships.AreFriends(player, neighbour);
        if (isFriend)
            inbox.Deliver(player, CardTrades.COLLECT, neighbour, card.Id);
        return isFriend;
    }

    private static bool IsMissing(PlayerSession player, Card card) => CardCopies.Count(player, card.Id) == 0;

    private IEnumerable<Card> Tradable(PlayerSession player) =>
        known.Sets(player).SelectMany(set => set.Cards).Where(card => !card.IsOfChase && plan.Rarities.Contains(card.Rarity));

    /// <summary>Returns another card of the same rarity, if possible one that the player doesn't have.</summary>
    private Card FindOther(PlayerSession player, Card card)
    {
        Card[] others = [.. Tradable(player).Where(other => other.Rarity == card.Rarity && other.Id != card.Id)];
        Card[] missing = [.. others.Where(other => IsMissing(player, other))];
        return missing.Length > 0 ? missing[player.Luck(DOCUMENT).Next(missing.Length)]
            : others.Length > 0 ? others[player.Luck(DOCUMENT).Next(others.Length)]
            : card;
    }

    internal sealed record Gift(string Neighbour, DateTimeOffset At, string CardId);
}
