using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>Requests and gifts from other players, until they are answered or expire. Remembers which entries the player has seen.</summary>
public sealed class Inbox(Client client, GameHost host)
{
    private const string SEEN_INBOX_IDS_KEY = "SEEN_INBOX_IDS_KEY";

    /// <summary>Entries that expire within this time are hidden, as there is no time left to answer them.</summary>
    private const int EXPIRED_THRESHOLD_SECONDS = 10;

    private List<InboxData> inboxDataList = [];
    private HashSet<string> inboxSeenIds = [];

    public int NewInboxItemCount => inboxDataList.Count(entry => entry.IsNew && !IsExpired(entry));

    private DateTime Now => host.Clock.Provider.GetUtcNow().UtcDateTime;

    /// <summary>Loads all entries. Entries that can't be read are left out; if the request fails, the old list stays.</summary>
    public async Task FetchAndPopulate(IReadOnlyDictionary<string, InboxPayloadProvider> payloadProviders)
    {
        InboxServerData reply = await client.GetInboxServerData();
        inboxSeenIds = ReadSeenIds();
        inboxDataList = [.. (reply.Entries ?? []).Select(Read).OfType<InboxData>().OrderBy(entry => entry.CreateTime)];

        InboxData? Read(InboxServerEntry entry)
        {
            try
            {
                if (!payloadProviders.TryGetValue(entry.entry_type, out InboxPayloadProvider? provider))
                    throw new FormatException("invalid inbox type");

                var data = new InboxData(provider, entry);
                data.IsNew |= !inboxSeenIds.Contains(data.Id);
                return data;
            }
            catch (Exception failure) when (failure is FormatException or JsonException or InvalidOperationException)
            {
                host.Note($"An entry of the inbox ({entry.entry_type}) is left out: {failure.Message}");
                return null;
            }
        }
    }

    /// <summary>The entries that haven't expired, oldest first.</summary>
    public IReadOnlyList<InboxData> GetInboxData()
    {
        inboxDataList.RemoveAll(IsExpired);
        return inboxDataList;
    }

    public InboxData? GetInboxEntryData(string entryId) => inboxDataList.Find(entry => entry.Id == entryId);

    public int CountEntriesOfType(string entryType, bool includeSeenEntries) =>
        inboxDataList.Count(entry => entry.EntryType == entryType && (includeSeenEntries || entry.IsNew) && !IsExpired(entry));

    /// <summary>Removes all entries of a type, here and on the server.</summary>
    public void RemoveEntriesOfType(string entryType)
    {
        string[] ids = [.. inboxDataList.Where(entry => entry.EntryType == entryType).Select(entry => entry.Id)];
        if (ids.Length == 0)
            return;

        client.RemoveEntries(ids).Forget("Removing entries of the inbox");
        inboxDataList.RemoveAll(entry => entry.EntryType == entryType);
    }

    /// <summary>Removes the entry only here, as the server has already handled the answer.</summary>
    public void RemoveEntry(string entryId) => inboxDataList.RemoveAll(entry => entry.Id == entryId);

    public void UpdateInboxEntriesIsNew()
    {
        foreach (InboxData entry in inboxDataList)
        {
            entry.IsNew = false;
            inboxSeenIds.Add(entry.Id);
        }

        host.Preferences.SetText(SEEN_INBOX_IDS_KEY, Json.Write(inboxDataList.Select(entry => entry.Id)));
    }

    private bool IsExpired(InboxData entry) => entry.GetSecondsLeft(Now) < EXPIRED_THRESHOLD_SECONDS;

    private HashSet<string> ReadSeenIds()
    {
        try
        {
            return Json.Read<HashSet<string>>(host.Preferences.GetText(SEEN_INBOX_IDS_KEY)) ?? [];
        }
        catch (JsonException failure)
        {
            host.Note($"The seen entries of the inbox can't be read, so all count as new: {failure.Message}");
            return [];
        }
    }
}
