namespace Kestrane.Tolvik;

/// <summary>Reads the inbox entries of one type, and knows how long they last.</summary>
public class InboxPayloadProvider
{
    /// <summary>Throws when the entry can't be read.</summary>
    public virtual InboxPayload GetPayload(InboxServerEntry serverData) => Read<InboxPayload>(serverData);

    public virtual int GetRemainingSeconds(DateTime createTime, InboxServerEntry serverData, DateTime now) =>
        (int)Math.Clamp((createTime.AddDays(serverData.life_time_days) - now).TotalSeconds, 0, int.MaxValue);

    protected static T Read<T>(InboxServerEntry serverData) where T : InboxPayload =>
        Json.Read<T>(serverData.payload) ?? throw new FormatException("There is no payload");
}
