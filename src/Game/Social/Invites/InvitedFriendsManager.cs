/*
 * Turns the current invitation into a popup and does what follows when that popup closes.
 * RenderNewcomer handles friends who have joined or accepted, RenderReward those who have reached
 * the level; both only prepare the popup, and the caller opens it. Closing a notice marks it as
 * seen, while closing a reward starts Collect. Collect tells the server, shows the progress,
 * grants the prizes and finally raises OnMoment.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells the player about invited friends, and grants the rewards for them.</summary>
internal sealed class InvitedFriendsManager(
    Invite invite, InviteManager invitations, Player player, PrizeManager prizeManager, UiEventManager uiEvents, GameHost host)
    : IFeature, ITellsMoments
{
    private const string INVITE_FRIEND_JOINED_POPUP = "friendJoinedPopup", INVITE_REQUEST_APPROVED_POPUP = "inviteApprovedPopup";
    private const string INVITE_REWARD_POPUP = "inviteRewardPopup";

    private Router router = null!;

    public event Action<Moment>? OnMoment;

    private Popups PopUps => router.popUps;

    public void OnSceneLoaded(Router router) => this.router = router;

    /// <summary>Shows that a friend has joined or accepted. Null when there is no such news.</summary>
    public async Task<PopUp?> RenderNewcomer(EventType moment)
    {
        if (invite.Current is not { State: InviteState.JoinedGame or InviteState.AcceptedRequest } friend)
            return null;

        bool isJoining = friend.State == InviteState.JoinedGame;
        if (await PopUps.FindAsync(isJoining ? INVITE_FRIEND_JOINED_POPUP : INVITE_REQUEST_APPROVED_POPUP) is not AvatarWithButtonPopup popup)
            return null;

        if (isJoining)
        {
            // Counted and reported only after the popup was found, so a missing popup leaves no
            // trace of a notice that nobody saw.
            player.FriendInvited();
            Report("friend_joined_popup", friend, ("source", moment));
        }

        popup.Render(friend.Player.AvatarStr, player.DefaultAvatar, friend.Player.Name ?? "");
        popup.ShowPlayer(player.Avatar);
        popup.WhileOpen(popup.OnButtonClicked, _ => PopUps.Close(popup));
        // Tied to the closing and not to the button, so that any way of closing counts as seen.
        // The captured friend stays the right one even if invite.Current changes meanwhile.
        return popup.OnceClosed(() => invite.SetInviteUnavailable(friend).Forget("Marking the notice of an invited friend as seen"));
    }

    /// <summary>Shows the reward for a friend who has reached the required level. Null when there is none.</summary>
    public async Task<PopUp?> RenderReward()
    {
        if (invite.Current is not { State: InviteState.LevelAchievedReward } friend || invite.AvailableReward is not { } reward
            || await PopUps.FindAsync(INVITE_REWARD_POPUP) is not AvatarWithRewardsPopup popup)
            return null;

        await popup.Render(reward.Prizes, friend.Player.AvatarStr, player.DefaultAvatar, friend.Player.Name ?? "");
        popup.WhileOpen(popup.OnButtonClicked, _ => PopUps.Close(popup));

        // Holds the popup queue until all rewards are granted.
        IDisposable hold = PopUps.Hold();
        // Only Collect releases the hold, and it runs on closing, so the caller must open the
        // popup it gets. The hold is taken after Render, so a failure there leaves nothing held.
        return popup.OnceClosed(() => Collect(friend, reward, hold).Forget("Granting the reward for a friend"));
    }

    private async Task Collect(InvitedFriend friend, InviteRewardItem reward, IDisposable hold)
    {
        uiEvents.AddBlocker(this);
        try
        {
            // Read before the server call and the grants, as both can change the balances.
            // CheckBank needs the earlier ones at the end.
            Dictionary<string, long> bankWhenPaid = player.virtualCurrency;
            // Not awaited, so the player doesn't wait for the server. A refusal is handled inside
            // TellServer and doesn't stop the grants below.
            TellServer(friend).Forget("Collecting the reward for a friend");
            Report("friend_joined_reward_collected", friend);

            // Must come before IncrementInviteCounters, because the popup adds the step itself:
            // with progress 2 it starts at 2 and fills to 3. The prizes follow once it has closed,
            // or at once if it can't be shown.
            await invitations.ShowStep();
            await prizeManager.GrantPrizes(reward.Item, Invite.VC_MULTIPLIER_ID, RewardGainSource.Invite);
            // Read before the counters move, so that the prize granted belongs to the round just
            // finished. It is granted only if the increment returns true.
            InviteRewardItem? grandPrize = invite.GrandPrize;
            if (invite.IncrementInviteCounters() && grandPrize != null)
                await prizeManager.GrantPrizes(grandPrize.Item, Invite.VC_MULTIPLIER_ID, RewardGainSource.Invite);
            await prizeManager.CheckBank(bankWhenPaid);
        }
        finally
        {
            uiEvents.RemoveBlocker(this);
            hold.Dispose();
        }

        // Raised after the blocker and the hold are gone, so listeners find the popup queue free.
        // An exception above skips it.
        OnMoment.Raise(new Moment(EventType.AfterInviteLevelAchieved));
    }

    /// <summary>Collects the reward on the server. If the server refuses, the balances are loaded again.</summary>
    private async Task TellServer(InvitedFriend friend)
    {
        try
        {
            await invite.RewardForUserLevelAchieved(friend);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The failure ends here: the prizes already shown stay granted on screen until the
            // server's balances replace them.
            host.Note($"The reward for a friend was refused: {failure.Message}");
            await router.TakeOverBalances(player);
        }
    }

    private void Report(string name, InvitedFriend friend, params IEnumerable<(string, object?)> details) =>
        invite.Report(name, player, host, details.Concat([invite.DescribeNext(), ("friend_id", friend.Player.Id)]));
}
