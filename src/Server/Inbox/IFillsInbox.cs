namespace Kestrane.Server;

/// <summary>
/// Adds a feature's entries to players' inboxes. The feature stores and limits them itself, and removes those that can't be answered any
/// more. Every class that implements it is found.
/// </summary>
internal interface IFillsInbox
{
    IEnumerable<InboxEntry> EntriesOf(PlayerSession player);

    /// <summary>Removes an entry that the player has dismissed. Must ignore the ids of other features.</summary>
    void Remove(PlayerSession player, string id);
}
