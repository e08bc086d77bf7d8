/*
 * Loads and removes inbox entries through server calls; loading replaces a null reply with a new
 * InboxServerData.
 */
namespace Kestrane.Tolvik;

public sealed partial class Client
{
    public async Task<InboxServerData> GetInboxServerData() => await Ask<InboxServerData>("GetInboxItems") ?? new InboxServerData();

    public Task RemoveEntries(IEnumerable<string> entriesForRemoval) =>
        CallForText("RemoveEntries", new { entries_for_removal = entriesForRemoval });
}
