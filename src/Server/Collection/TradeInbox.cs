using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Keeps the cards and card requests that friends have sent to a player, until the player answers or they expire.</summary>
internal sealed class TradeInbox(CardBook book, Album album, Notifications notifications, TimeProvider clock)
{
    private const string DOCUMENT = "card_inbox";

    private const int MAX_ENTRIES = 50;

    /// <summary>All entries, the oldest first, with the cards of the player's present album.</summary>
    public Dictionary<string, TradeEntry> Read(PlayerSession player)
    {
        if (album.FindSeason(player) is not { } season)
            return [];

        var entries = new Dictionary<string, TradeEntry>();
        foreach ((string key, TradeEntry entry) in player.ReadAll<TradeEntry>(DOCUMENT)
            .OrderBy(entry => entry.Value.Since).ThenBy(entry => entry.Value.CardId, StringComparer.Ordinal)
            .ThenBy(entry => entry.Value.Sender, StringComparer.Ordinal))
        {
            // Those that have expired are only removed when there are too many: the machine's clock may be wrong.
            if (book.Find(entry.CardId) is { } card && !IsExpired(entry))
                entries.Add(key, entry with { CardId = book.Twin(card, season).Id });
        }
        return entries;
    }

    /// <summary>
    /// Adds an entry to the receiver's inbox. If it is full, the oldest request of the friend with the most requests is removed, so that one
    /// friend's requests can't drive out all others.
    /// </summary>
    /// <param name="action">See <see cref="TradeEntry"/>.</param>
    public void Deliver(PlayerSession receiver, string action, string sender, string card)
    {
        Dictionary<string, TradeEntry> waiting = receiver.ReadAll<TradeEntry>(DOCUMENT);
        if (waiting.Count >= MAX_ENTRIES)
        {
            if (waiting.Where(other => IsExpired(other.Value)).OrderBy(other => other.Value.Since)
                .Select(other => other.Key).FirstOrDefault() is { } expired)
                Remove(receiver, expired);
            else if (waiting.Where(other => other.Value.Action == CardTrades.SEND)
                .GroupBy(other => other.Value.Sender).MaxBy(asked => asked.Count()) is { } most)
                Remove(receiver, most.MinBy(asked => asked.Value.Since).Key);
            else if (action == CardTrades.SEND)
                return;
        }
        receiver.Write(DOCUMENT, $"trade-{Guid.NewGuid():N}", new TradeEntry(action, sender, card, clock.GetUtcNow()));

        PlayerSession? friend = receiver.Players.Find(sender);
        Notifications.Withdraw(receiver, friend?.Id, NotificationId.FriendshipRequested);
        notifications.Send(receiver, NotificationId.FriendshipRequested, new { }, sender: friend);
    }

    private bool IsExpired(TradeEntry entry) => entry.Since.AddDays(book.Rules.Trading.Days) <= clock.GetUtcNow();

    /// <summary>Removes an entry that the player has answered or dismissed.</summary>
    public static void Remove(PlayerSession player, string entry) => player.Write<TradeEntry>(DOCUMENT, entry, null);
}
