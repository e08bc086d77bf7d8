using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Opens the invite popup while there is news about an invited friend.</summary>
internal sealed class FriendInvitePopupPredicate(Invite invite, InviteManager invitations, ChosenMoments moments)
    : ChosenPredicate(moments, "friend_news")
{
    protected override Task<bool> IsDue() => Task.FromResult(invite is { Current: not null, AvailableReward: not null });
    protected override async Task<PopUp?> RenderPopup(EventType moment) => await invitations.RenderInvitePopup($"{moment}");
}
