using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Speaks of invitations at the moments that the settings name.</summary>
[FollowsTriggers]
internal sealed class FriendInviteRenderOnAvailablePredicate(Invite invite, InviteManager invitations) : PredicateRender
{
    /// <summary>Once in a visit is enough.</summary>
    private bool hasSpoken;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(!hasSpoken && invite.IsPopupAvailable(eventsType) && invite.AvailableReward != null ? 1 : 0);

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        hasSpoken = true;
        return await invitations.RenderInvitePopup($"{eventsType}");
    }
}
