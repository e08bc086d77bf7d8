using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>When the game starts, shows the rewards for invited friends who have reached the required level, one after the other.</summary>
[Follows(EventType.AppLoad)]
[Follows(EventType.AfterInviteLevelAchieved)]
internal sealed class FriendLevelAchievedPredicate(Invite invite, InvitedFriendsManager friends) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(invite is { Current.State: InviteState.LevelAchievedReward, AvailableReward: not null } ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => friends.RenderReward();
}
