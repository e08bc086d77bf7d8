using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Tells of an invited friend who has accepted the player's friendship, without waiting for the next start.</summary>
internal sealed class InviteRequestApprovedPredicate(Invite invite, InvitedFriendsManager friends, ChosenMoments moments)
    : ChosenPredicate(moments, "invite_approved")
{
    protected override Task<bool> IsDue() => Task.FromResult(invite.Current?.State == InviteState.AcceptedRequest);
    protected override Task<PopUp?> RenderPopup(EventType moment) => friends.RenderNewcomer(moment);
}
