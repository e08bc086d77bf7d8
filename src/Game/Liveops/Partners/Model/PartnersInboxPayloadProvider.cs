using Kestrane.Ombrix;

namespace Kestrane.Tolvik;

/// <summary>Requests to build together last as long as the event, and say when the friend was here last.</summary>
/// <param name="find">The present run; nothing while there is none.</param>
public sealed class PartnersInboxPayloadProvider(Func<Partners?> find, Player player) : InboxPayloadProvider
{
    /// <summary>Whoever isn't known as a friend yet has the server's words.</summary>
    public override InboxPayload GetPayload(InboxServerEntry serverData)
    {
        PartnersInboxPayload request = Read<PartnersInboxPayload>(serverData);
        if (player.friendsInfo.GetValueOrDefault(request.addresser_id) is { } friend)
            request.message = Activity.Describe(friend, player.ServerTime);
        return request;
    }

    public override int GetRemainingSeconds(DateTime createTime, InboxServerEntry serverData, DateTime now) =>
        find() is { } run ? (int)Math.Clamp((run.EndDate - now).TotalSeconds, 0, int.MaxValue) : 0;
}
