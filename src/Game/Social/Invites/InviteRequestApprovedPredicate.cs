using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Shows that an invited friend has accepted, without waiting for the next start of the game.</summary>
internal sealed class InviteRequestApprovedPredicate(Invite invite, InvitedFriendsManager friends, ChosenMoments moments)
    : ChosenPredicate(moments, "invite_approved")
{
    protected override Task<bool> IsDue() => Task.FromResult(invite.Current?.State == InviteState.AcceptedRequest);
    protected override Task<PopUp?> RenderPopup(EventType moment) => friends.RenderNewcomer(moment);
}
