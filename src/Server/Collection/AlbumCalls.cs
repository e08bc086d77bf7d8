using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Answers the game's calls about the collection.</summary>
internal sealed class AlbumCalls(
    CardBook book, KnownCards known, Album album, Chase chase, CardSeasons seasons, CardGains gains, CardTrades trades)
{
    /// <summary>Returns the running sets, and removes the player's cards of all but the last albums.</summary>
    [Procedure("GetCollection")]
    public CollectionReply GetCollection(PlayerSession player)
    {
        CardSet[] sets = known.Tell(player);
        foreach (string old in album.HasBegun(player) ? seasons.FindOlder(player, CardCopies.All(player).Keys) : [])
            player.Write<OwnedItem>(OwnedItem.FEATURE, old, null);

        Dictionary<string, SetReply> replies = sets.ToDictionary(set => set.Id, set => Describe(set.Cards));
        if (sets.Length > 0)
            replies.Add(book.Joker.SetId, Describe([book.Joker]));
        return new CollectionReply(trades.Pending(player), replies, trades.Rules, trades.Today(player));
    }

    /// <summary>Exchanges a joker for any card of the album.</summary>
    [Procedure("UseJoker")]
    public void UseJoker(PlayerSession player, JokerRequest request) => Transactions.Once(player, request.TransactionId, () =>
    {
        int jokers = CardCopies.Count(player, Card.JOKER_ID);
        if (request.JokerId != Card.JOKER_ID || jokers == 0)
            throw Refusal.NotNow("The player has no joker");

        Card wanted = known.Sets(player).Where(set => !set.IsOfChase).SelectMany(set => set.Cards).FirstOrDefault(card => card.Id == request.CardId)
            ?? throw Refusal.NotFound("There is no such card");
        CardCopies.Set(player, book.Joker, jokers - 1);
        gains.Give(player, wanted);
    });

    /// <summary>Starts a completed album again, without any of its cards.</summary>
    [Procedure("ReCompleteAlbum")]
    public void BeginAnew(PlayerSession player)
    {
        Dictionary<string, int> copies = CardCopies.All(player);
        Card[] cards = [.. known.Sets(player).Where(set => !set.IsOfChase).SelectMany(set => set.Cards)];
        if (album.Open(player) is not { } run || cards.Length == 0 || !cards.All(card => copies.ContainsKey(card.Id)))
            throw Refusal.NotNow("The album isn't complete");

        AlbumProgress progress = album.Progress(player, run);
        if (!AlbumPrizes.MayBeginAnew(album.CompletionPrizes, progress.BegunAnew))
            throw Refusal.NotNow("The album was completed often enough");

        foreach (Card card in cards)
            CardCopies.Set(player, card, 0);
        album.Save(player, run, new AlbumProgress(progress.BegunAnew + 1, WonChase: progress.WonChase ?? chase.FindRaise(player, copies)));
    }

    /// <summary>Does nothing: the server pays treasures when they are found, so there is nothing to take back.</summary>
    [Procedure("RevokeCollectable")]
    public void RevokeCollectable(PlayerSession _)
    {
    }

    private static SetReply Describe(IEnumerable<Card> cards) => new([.. cards.Select(card => new CardReply(card))]);

    internal sealed record CollectionReply(
        [property: JsonPropertyName("PendingTrades")] Dictionary<string, PendingReply> PendingTrades, Dictionary<string, SetReply> Sets,
        TradingReply TradingConfig, TradeCountReply TradeCountData);

    internal sealed record SetReply(List<CardReply> CardCollection);

    internal sealed record CardReply(string Id, string Name, string SetId, int Rarity, bool IsConsumable, string ItemClass, string ImageAddress)
    {
        public CardReply(Card card) : this(card.Id, card.Name, card.SetId, card.Rarity, card.IsJoker, card.Class, card.Picture)
        {
        }
    }

    internal sealed record JokerRequest(
        [property: JsonPropertyName("selected_card_id")] string CardId, [property: JsonPropertyName("joker_card_item_id")] string JokerId,
        [property: JsonPropertyName("transaction_id")] string TransactionId);
}
