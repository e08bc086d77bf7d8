using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Friends who need a card, or have sent one, stand in the player's inbox.</summary>
internal sealed class CardInbox(CardTrades trades, Friends friends) : IFillsInbox
{
    private const string TYPE = "trading";

    public IEnumerable<InboxEntry> EntriesOf(PlayerSession player) =>
        from entry in trades.Entries(player)
        let friend = friends.Find(player, entry.Value.Sender)
        where friend != null
        select InboxEntry.Write(
            entry.Key, TYPE, new Payload(
                friend.Id, friend.Name, entry.Value.Action == CardTrades.COLLECT ? "has sent you a card" : "needs one of your cards", friend.Avatar,
                entry.Value.Action, entry.Value.CardId),
            entry.Value.Since, trades.Rules.Days);

    public void Remove(PlayerSession player, string id) => CardTrades.Remove(player, id);

    private sealed record Payload(
        [property: JsonPropertyName("addresser_id")] string Sender,
        [property: JsonPropertyName("subject")] string Subject,
        [property: JsonPropertyName("message")] string Message,
        [property: JsonPropertyName("avatar_url")] string Avatar,
        [property: JsonPropertyName("trade_action")] string Action,
        [property: JsonPropertyName("card_id")] string CardId);
}
