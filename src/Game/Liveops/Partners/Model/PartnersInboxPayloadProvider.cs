namespace Kestrane.Tolvik;

/// <summary>Requests to build together last as long as the event.</summary>
/// <param name="find">The present run; nothing while there is none.</param>
public sealed class PartnersInboxPayloadProvider(Func<Partners?> find) : InboxPayloadProvider
{
    public override InboxPayload GetPayload(InboxServerEntry serverData) => Read<PartnersInboxPayload>(serverData);

    public override int GetRemainingSeconds(DateTime createTime, InboxServerEntry serverData, DateTime now) =>
        find() is { } run ? (int)Math.Clamp((run.EndDate - now).TotalSeconds, 0, int.MaxValue) : 0;
}
