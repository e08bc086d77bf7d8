using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Speaks of invitations as long as there is news of an invited friend.</summary>
internal sealed class FriendInvitePopupPredicate(Invite invite, InviteManager invitations) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(invite is { Current: not null, AvailableReward: not null } ? 1 : 0);

    public override async Task<PopUp?> Render(EventType eventsType) => await invitations.RenderInvitePopup($"{eventsType}");
}
