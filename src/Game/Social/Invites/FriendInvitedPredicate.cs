using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>When the game starts, shows who has joined by the player's link or accepted an invitation.</summary>
[Follows(EventType.AppLoad)]
internal sealed class FriendInvitedPredicate(Invite invite, InvitedFriendsManager friends) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(invite.NewcomersCount);

    public override Task<PopUp?> Render(EventType eventsType) => friends.RenderNewcomer(eventsType);
}
