namespace Kestrane.Server;

/// <summary>
/// A feature whose players want answers of one another. It keeps the entries itself, says how many of them there may be, and takes away
/// those that nobody can answer any more. It is found by itself.
/// </summary>
internal interface IFillsInbox
{
    IEnumerable<InboxEntry> EntriesOf(PlayerSession player);

    /// <summary>The player doesn't want it any more. Ids that aren't its own are for others.</summary>
    void Remove(PlayerSession player, string id);
}
