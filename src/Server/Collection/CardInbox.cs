using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Shows cards and card requests from friends in the player's inbox.</summary>
internal sealed class CardInbox(CardTrades trades, Friends friends) : IFillsInbox
{
    private const string TYPE = "trading";

    public IEnumerable<InboxEntry> EntriesOf(PlayerSession player) =>
        from entry in trades.Entries(player)
        let friend = friends.Find(player, entry.Value.Sender)
        where friend != null
        select InboxEntry.Write(entry.Key, TYPE, new TradeLetter(friend, entry.Value), entry.Value.Since, trades.Rules.Days);

    public void Remove(PlayerSession player, string id) => TradeInbox.Remove(player, id);

    private sealed class TradeLetter(FriendReply friend, TradeEntry trade)
        : Letter(friend, trade.Action == CardTrades.COLLECT ? "has sent you a card" : "needs one of your cards")
    {
        [JsonPropertyName("trade_action")]
        public string Action => trade.Action;

        [JsonPropertyName("card_id")]
        public string CardId => trade.CardId;
    }
}
