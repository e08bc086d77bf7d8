using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Opens the invite popup at the events that the settings name.</summary>
[FollowsTriggers]
internal sealed class FriendInviteRenderOnAvailablePredicate(Invite invite, InviteManager invitations, Player player, GameHost host) : PredicateRender
{
    private const string LAST_DAY = "InvitationsDay";

    /// <summary>The popup opens by itself once a day at most.</summary>
    private bool HasSpoken => host.Preferences.GetInt(LAST_DAY) == Today;

    private int Today => DateOnly.FromDateTime(player.ServerTime).DayNumber;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(!HasSpoken && invite.IsPopupAvailable(eventsType) && invite.AvailableReward != null ? 1 : 0);

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        host.Preferences.SetInt(LAST_DAY, Today);
        host.Preferences.Save();
        return await invitations.RenderInvitePopup($"{eventsType}");
    }
}
