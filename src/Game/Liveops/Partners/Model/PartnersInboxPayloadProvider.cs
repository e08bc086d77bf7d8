using Kestrane.Ombrix;

namespace Kestrane.Tolvik;

/// <summary>Partnership requests expire with the event, and show when the friend was last active.</summary>
/// <param name="find">Returns the current run; null while there is none.</param>
public sealed class PartnersInboxPayloadProvider(Func<Partners?> find, Player player) : InboxPayloadProvider
{
    /// <summary>Shows when a friend was last active. For a player who isn't a friend yet, the server's text stays.</summary>
    public override InboxPayload GetPayload(InboxServerEntry serverData)
    {
        PartnersInboxPayload request = Read<PartnersInboxPayload>(serverData);
        if (player.friendsInfo.GetValueOrDefault(request.addresser_id) is { } friend)
            (request.message, request.TellsActivity) = (Activity.Describe(friend, player.ServerTime), true);
        return request;
    }

    public override int GetRemainingSeconds(DateTime createTime, InboxServerEntry serverData, DateTime now) =>
        find() is { } run ? (int)Math.Clamp((run.EndDate - now).TotalSeconds, 0, int.MaxValue) : 0;
}
