using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Tells of an invited friend who has accepted the player's friendship.</summary>
internal sealed class InviteRequestApprovedPredicate(Invite invite, InvitedFriendsManager friends) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(invite.Current?.State == InviteState.AcceptedRequest ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => friends.RenderNewcomer(eventsType);
}
