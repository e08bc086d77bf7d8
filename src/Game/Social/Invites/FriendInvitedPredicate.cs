using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>At the start, tells of everybody who has joined by the player's link, or has become her friend.</summary>
[Follows(EventType.AppLoad)]
internal sealed class FriendInvitedPredicate(Invite invite, InvitedFriendsManager friends) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(invite.NewcomersCount);

    public override Task<PopUp?> Render(EventType eventsType) => friends.RenderNewcomer(eventsType);
}
