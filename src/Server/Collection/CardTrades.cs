using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>
/// Lets friends ask each other for cards and send them. A card leaves the sender in the same transaction in which it begins to wait for the
/// receiver, who can take it once. Each sees it as a card of their own album.
/// </summary>
internal sealed class CardTrades(
    CardBook book, KnownCards known, CardGains gains, Friendships friendships, TradeInbox inbox, NeighbourCards company, TimeProvider clock)
{
    public const string ASK = "ask", SEND = "send", COLLECT = "collect";

    private const string PENDING = "card_trades", TODAY = "card_trades_today";

    private readonly CardsFile.TradingPlan plan = book.Rules.Trading;

    public TradingReply Rules => new(plan.Rarities, plan.SentADay, plan.Days);

    private DateTimeOffset Now => clock.GetUtcNow();

    /// <summary>Asks a friend for a card.</summary>
    [Procedure("RequestAlbumCard")]
    public void Request(PlayerSession player, TradeRequest request)
    {
        Card card = FindTradable(player, request);
        Begin(player, ASK, card, request.Receiver);
        if (player.Players.Find(request.Receiver) is { } friend)
            inbox.Deliver(friend, SEND, player.Id, card.Id);
        else
            company.Ask(player, card, request.Receiver);
    }

    /// <summary>Sends a friend a copy of a card that the player has more than once.</summary>
    [Procedure("SendAlbumCard")]
    public void Send(PlayerSession player, TradeRequest request)
    {
        Card card = FindTradable(player, request);
        int copies = CardCopies.Count(player, card.Id);
        TradeCountReply today = Today(player);
        if (copies < 2)
            throw Refusal.NotNow("The player has no second copy to send");
        if (today.Count >= plan.SentADay)
            throw Refusal.NotNow("No more cards today");

        // A friend who asks again can get the card again.
        bool wasAsked = Withdraw(player, SEND, card.Id, request.Receiver);
        if (wasAsked)
            player.Write<DateTimeOffset?>(PENDING, Key(SEND, card.Id, request.Receiver), null);
        Begin(player, SEND, card, request.Receiver);
        CardCopies.Set(player, card, copies - 1);
        player.Write(TODAY, new TradeCountReply(today.Count + 1, ServerTime.Text(Now)));
        if (player.Players.Find(request.Receiver) is { } friend)
            inbox.Deliver(friend, COLLECT, player.Id, card.Id);
        else if (wasAsked)
            company.Oblige(player, card, request.Receiver);
    }

    /// <summary>Takes a card that a friend has sent.</summary>
    [Procedure("CollectAlbumCard")]
    public void Collect(PlayerSession player, CollectRequest request) => Transactions.Once(player, request.TransactionId, () =>
    {
        Card card = Find(player, request.CardId);
        if (!Withdraw(player, COLLECT, card.Id, request.Sender))
            throw Refusal.NotNow("Nobody has sent this card");

        player.Write<DateTimeOffset?>(PENDING, Key(ASK, card.Id, request.Sender), null);
        gains.Give(player, card);
    });

    /// <summary>Cards and requests that wait for the player, as cards of their present album.</summary>
    public Dictionary<string, TradeEntry> Entries(PlayerSession player)
    {
        company.Answer(player);
        return inbox.Read(player);
    }

    /// <summary>The player's open trades by card.</summary>
    public Dictionary<string, PendingReply> Pending(PlayerSession player)
    {
        var pending = new Dictionary<string, PendingReply>();
        foreach ((string key, DateTimeOffset since) in player.ReadAll<DateTimeOffset>(PENDING))
        {
            int days = DaysLeft(since);
            if (days <= 0)
            {
                player.Write<DateTimeOffset?>(PENDING, key, null);
                continue;
            }

            string[] parts = key.Split('|');
            if (!pending.TryGetValue(parts[1], out PendingReply? trades))
                pending[parts[1]] = trades = new PendingReply([], []);
            (parts[0] == ASK ? trades.Ask : trades.Send).Add(new TradeReply(parts[2], days));
        }
        return pending;
    }

    public TradeCountReply Today(PlayerSession player) =>
        player.Read<TradeCountReply>(TODAY) is { } known && known.Time[..10] == ServerTime.Text(Now)[..10]
            ? known : new TradeCountReply(0, ServerTime.Text(Now));

    /// <summary>Whether the player has sent the friend this card recently.</summary>
    public static bool HasSent(PlayerSession player, string card, string friend) =>
        player.Read<DateTimeOffset?>(PENDING, Key(SEND, card, friend)) != null;

    private Card FindTradable(PlayerSession player, TradeRequest request)
    {
        Card card = Find(player, request.CardId);
        if (card.SetId != request.SetId || card.IsOfChase || !plan.Rarities.Contains(card.Rarity))
            throw Refusal.Invalid("This card can't be traded");
        if (!friendships.AreFriends(player, request.Receiver))
            throw Refusal.NotFound("There is no such friend");

        return card;
    }

    private Card Find(PlayerSession player, string id) =>
        known.Sets(player).SelectMany(set => set.Cards).FirstOrDefault(card => card.Id == id) ?? throw Refusal.NotFound("There is no such card");

    /// <summary>Stores a trade. There is only one for each friend and card, until it is completed or expires.</summary>
    private void Begin(PlayerSession player, string kind, Card card, string friend)
    {
        string key = Key(kind, card.Id, friend);
        if (player.Read<DateTimeOffset?>(PENDING, key) is { } since && DaysLeft(since) > 0)
            throw Refusal.Taken("There is such a trade already");

        player.Write<DateTimeOffset?>(PENDING, key, Now);
    }

    /// <summary>Removes an entry of the inbox. Returns false if there was none.</summary>
    private bool Withdraw(PlayerSession player, string action, string card, string sender)
    {
        string? found = Entries(player).Where(entry => entry.Value.Action == action && entry.Value.CardId == card && entry.Value.Sender == sender)
            .Select(entry => entry.Key).FirstOrDefault();
        if (found != null)
            TradeInbox.Remove(player, found);
        return found != null;
    }

    /// <summary>The days until the trade expires; 0 also for a trade that was begun before the machine's clock was set back.</summary>
    private int DaysLeft(DateTimeOffset since) =>
        (int)Math.Ceiling((since.AddDays(plan.Days) - Now).TotalDays) is var days && days <= plan.Days + 1 ? days : 0;

    private static string Key(params string[] parts) => string.Join('|', parts);

    internal sealed record TradeRequest(
        [property: JsonPropertyName("set_id")] string SetId, [property: JsonPropertyName("card_id")] string CardId,
        [property: JsonPropertyName("receiver_user_id")] string Receiver);

    internal sealed record CollectRequest(
        [property: JsonPropertyName("card_id")] string CardId, [property: JsonPropertyName("sender_user_id")] string Sender,
        [property: JsonPropertyName("transaction_id")] string TransactionId);
}
