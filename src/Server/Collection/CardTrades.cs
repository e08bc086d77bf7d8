using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>
/// Friends ask one another for cards, and send them. A card leaves one player in the same moment in which it begins to wait for the other,
/// and what waits can be taken once. Each has it as the card of her own album.
/// </summary>
internal sealed class CardTrades(
    CardBook book, KnownCards known, Album album, CardGains gains, Friendships friendships, Neighbours neighbours, TimeProvider clock)
{
    public const string ASK = "ask", SEND = "send", COLLECT = "collect";

    private const string PENDING = "card_trades", ENTRIES = "card_inbox", TODAY = "card_trades_today", ANSWERS = "card_answers";

    /// <summary>Nobody's inbox grows without end.</summary>
    private const int MAX_ENTRIES = 50;

    private readonly CardsFile.TradingPlan plan = book.Rules.Trading;

    public TradingReply Rules => new(plan.Rarities, plan.SentADay, plan.Days);

    private DateTimeOffset Now => clock.GetUtcNow();

    /// <summary>The player would like to have a card of a friend's.</summary>
    [Procedure("RequestAlbumCard")]
    public void Request(PlayerSession player, TradeRequest request)
    {
        Card card = FindTradable(player, request);
        Begin(player, ASK, card, request.Receiver);
        if (player.Players.Find(request.Receiver) is { } friend)
            Deliver(friend, new TradeEntry(SEND, player.Id, card.Id, Now));
        else
            Think(player, card, request.Receiver);
    }

    /// <summary>A friend gets one of several copies.</summary>
    [Procedure("SendAlbumCard")]
    public void Send(PlayerSession player, TradeRequest request)
    {
        Card card = FindTradable(player, request);
        int copies = CardCopies.Count(player, card.Id);
        TradeCountReply today = Today(player);
        if (copies < 2)
            throw Refusal.NotNow("The last copy stays");
        if (today.Count >= plan.SentADay)
            throw Refusal.NotNow("No more cards today");

        Begin(player, SEND, card, request.Receiver);
        CardCopies.Set(player, card, copies - 1);
        player.Write(TODAY, new TradeCountReply(today.Count + 1, ServerTime.Text(Now)));
        bool wasAsked = Withdraw(player, SEND, card.Id, request.Receiver);
        if (player.Players.Find(request.Receiver) is { } friend)
            Deliver(friend, new TradeEntry(COLLECT, player.Id, card.Id, Now));
        else if (wasAsked)
            player.Write(ANSWERS, Key(card.Id, request.Receiver), new Promise(null, request.Receiver, Now.AddDays(1)));
    }

    /// <summary>Takes what a friend has sent.</summary>
    [Procedure("CollectAlbumCard")]
    public void Collect(PlayerSession player, CollectRequest request) => Transactions.Once(player, request.TransactionId, () =>
    {
        Card card = Find(player, request.CardId);
        if (!Withdraw(player, COLLECT, card.Id, request.Sender))
            throw Refusal.NotNow("Nobody has sent this card");

        player.Write<DateTimeOffset?>(PENDING, Key(ASK, card.Id, request.Sender), null);
        gains.Give(player, card);
    });

    /// <summary>What waits for the player, as cards of her present album.</summary>
    public Dictionary<string, TradeEntry> Entries(PlayerSession player)
    {
        Answer(player);
        if (album.Run(player) is not { } run)
            return [];

        var entries = new Dictionary<string, TradeEntry>();
        foreach ((string key, TradeEntry entry) in player.ReadAll<TradeEntry>(ENTRIES))
        {
            if (entry.Since.AddDays(plan.Days) <= Now || book.Find(entry.CardId) is not { } card)
                player.Write<TradeEntry>(ENTRIES, key, null);
            else
                entries.Add(key, entry with { CardId = book.Twin(card, run.Season).Id });
        }
        return entries;
    }

    /// <summary>The player doesn't want it any more.</summary>
    public static void Remove(PlayerSession player, string entry) => player.Write<TradeEntry>(ENTRIES, entry, null);

    /// <summary>Neighbours who have thought long enough send something.</summary>
    public void Answer(PlayerSession player)
    {
        foreach ((string key, Promise promise) in player.ReadAll<Promise>(ANSWERS).Where(promise => promise.Value.At <= Now))
        {
            player.Write<Promise>(ANSWERS, key, null);
            string? card = promise.CardId ?? FindMissing(player)?.Id;
            if (card != null && friendships.AreFriends(player, promise.Neighbour))
                Deliver(player, new TradeEntry(COLLECT, promise.Neighbour, card, Now));
        }
    }

    /// <summary>A neighbour would like to have one of several.</summary>
    public void AskFor(PlayerSession player)
    {
        string[] friends = [.. friendships.FriendsOf(player).Where(id => neighbours.Find(id) != null)];
        Card[] several = [.. Tradable(player).Where(card => CardCopies.Count(player, card.Id) >= plan.CopiesToAskFor)];
        if (friends.Length > 0 && several.Length > 0)
            Deliver(player, new TradeEntry(SEND, friends[Random.Shared.Next(friends.Length)], several[Random.Shared.Next(several.Length)].Id, Now));
    }

    /// <summary>The player's open trades by card.</summary>
    public Dictionary<string, PendingReply> Pending(PlayerSession player)
    {
        var pending = new Dictionary<string, PendingReply>();
        foreach ((string key, DateTimeOffset since) in player.ReadAll<DateTimeOffset>(PENDING))
        {
            int days = (int)Math.Ceiling((since.AddDays(plan.Days) - Now).TotalDays);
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

    private IEnumerable<Card> Tradable(PlayerSession player) =>
        known.Sets(player).SelectMany(set => set.Cards).Where(card => !card.IsOfChase && plan.Rarities.Contains(card.Rarity));

    private Card? FindMissing(PlayerSession player)
    {
        Card[] missing = [.. Tradable(player).Where(card => CardCopies.Count(player, card.Id) == 0)];
        return missing.Length == 0 ? null : missing[Random.Shared.Next(missing.Length)];
    }

    /// <summary>Once for each friend and card, until it has come to something or is forgotten.</summary>
    private void Begin(PlayerSession player, string kind, Card card, string friend)
    {
        string key = Key(kind, card.Id, friend);
        if (player.Read<DateTimeOffset?>(PENDING, key) is { } since && since.AddDays(plan.Days) > Now)
            throw Refusal.Taken("There is such a trade already");

        player.Write<DateTimeOffset?>(PENDING, key, Now);
    }

    /// <summary>Takes an entry away, and says whether there was one.</summary>
    private bool Withdraw(PlayerSession player, string action, string card, string sender)
    {
        string? found = Entries(player).Where(entry => entry.Value.Action == action && entry.Value.CardId == card && entry.Value.Sender == sender)
            .Select(entry => entry.Key).FirstOrDefault();
        if (found != null)
            Remove(player, found);
        return found != null;
    }

    /// <summary>A request is worth less than a card, so it gives way in a full inbox.</summary>
    private static void Deliver(PlayerSession receiver, TradeEntry entry)
    {
        Dictionary<string, TradeEntry> waiting = receiver.ReadAll<TradeEntry>(ENTRIES);
        if (waiting.Count >= MAX_ENTRIES)
        {
            if (waiting.Where(other => other.Value.Action == SEND).OrderBy(other => other.Value.Since).Select(other => other.Key).FirstOrDefault() is { } oldest)
                Remove(receiver, oldest);
            else if (entry.Action == SEND)
                return;
        }
        receiver.Write(ENTRIES, $"trade-{Guid.NewGuid():N}", entry);
    }

    /// <summary>So many a day get an answer.</summary>
    private void Think(PlayerSession player, Card card, string neighbour)
    {
        const string GIFTS = "card_gifts";
        DateOnly today = ServerTime.DayOf(Now);
        Gifts gifts = player.Read<Gifts>(GIFTS) is { } known && known.Day == today ? known : new Gifts(today, 0);
        if (gifts.Count >= plan.GiftsADay)
            return;

        player.Write(GIFTS, gifts with { Count = gifts.Count + 1 });
        int seconds = Random.Shared.Next(plan.ShortestThought, plan.LongestThought);
        player.Write(ANSWERS, Key(card.Id, neighbour), new Promise(card.Id, neighbour, Now.AddSeconds(seconds)));
    }

    private static string Key(params string[] parts) => string.Join('|', parts);

    internal sealed record Promise(string? CardId, string Neighbour, DateTimeOffset At);

    internal sealed record Gifts(DateOnly Day, int Count);

    internal sealed record TradeRequest(
        [property: JsonPropertyName("set_id")] string SetId, [property: JsonPropertyName("card_id")] string CardId,
        [property: JsonPropertyName("receiver_user_id")] string Receiver);

    internal sealed record CollectRequest(
        [property: JsonPropertyName("card_id")] string CardId, [property: JsonPropertyName("sender_user_id")] string Sender,
        [property: JsonPropertyName("transaction_id")] string TransactionId);
}
