/*
 * Combines a server entry with the payload provider for its type, which parses the content and
 * works out the time left. The payload and date are read once on construction, while the remaining
 * seconds are calculated anew for the time passed in.
 */
namespace Kestrane.Tolvik;

public sealed class InboxData(InboxPayloadProvider payloadProvider, InboxServerEntry serverData)
{
    public const string TRADING_INBOX_TYPE = "trading", PARTNERS_INBOX_TYPE = "partnership_request", INVITE_INBOX_TYPE = "friendship_request";

    public string Id => serverData.id;
    public string EntryType => serverData.entry_type;
    /// <summary>
    /// Parsed on construction, so an unreadable payload throws there and Inbox.FetchAndPopulate can
    /// leave the entry out.
    /// </summary>
    public InboxPayload Payload { get; } = payloadProvider.GetPayload(serverData);

    /// <summary>The player hasn't seen it yet.</summary>
    public bool IsNew { get; set; } = serverData.is_new;

    public DateTime CreateTime { get; } = Dates.ReadServerDate(serverData.create_timestamp);

    public int GetSecondsLeft(DateTime now) => payloadProvider.GetRemainingSeconds(CreateTime, serverData, now);

    public Dictionary<string, object?> ToDictionary(DateTime now)
    {
        Dictionary<string, object?> payload = Payload.ToDictionary();
        return new()
        {
            ["id"] = Id,
            ["entry_type"] = EntryType,
            ["payload"] = payload,
            ["seconds_remaining"] = GetSecondsLeft(now),
            ["is_new"] = IsNew,
            ["avatar"] = payload["avatar_url"]
        };
    }
}
