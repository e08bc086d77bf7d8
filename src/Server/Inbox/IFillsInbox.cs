namespace Kestrane.Server;

/// <summary>
/// A feature in which players answer each other's requests. It stores and limits the entries itself, and removes those that can't be answered
/// any more. Each class that implements it is found by itself.
/// </summary>
internal interface IFillsInbox
{
    IEnumerable<InboxEntry> EntriesOf(PlayerSession player);

    /// <summary>Removes an entry that the player has dismissed. Must ignore the ids of other features.</summary>
    void Remove(PlayerSession player, string id);
}
