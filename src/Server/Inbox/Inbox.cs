using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Collects the entries of all features that wait for a player's answer.</summary>
internal sealed class Inbox(Every<IFillsInbox> features)
{
    /// <summary>The limit is far above what an inbox holds. All other players' calls wait while entries are removed.</summary>
    private const int MAX_REMOVED = 1000;

    [Procedure("GetInboxItems")]
    public Reply GetInboxItems(PlayerSession player) => new([.. features.SelectMany(feature => feature.EntriesOf(player))]);

    [Procedure("RemoveEntries")]
    public void RemoveEntries(PlayerSession player, Removal request)
    {
        if (request.Entries_For_Removal.Count > MAX_REMOVED)
            throw Refusal.Invalid($"At most {MAX_REMOVED} entries can be removed at once");

        foreach (string id in request.Entries_For_Removal.OfType<string>().Distinct())
        {
            foreach (IFillsInbox feature in features)
                feature.Remove(player, id);
        }
    }

    internal sealed record Reply([property: JsonPropertyName("Entries")] List<InboxEntry> Entries);

    internal sealed record Removal(List<string?> Entries_For_Removal);
}
