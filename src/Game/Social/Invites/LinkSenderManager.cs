using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Handles invite links: shows the sender to a new player at the login, and asks on the board whether to become friends.</summary>
internal sealed class LinkSenderManager(
    Client client, Invite invite, InviteManager invitations, FriendsManager friends, Player player, GameHost host)
    : IFeature, IInviteManager, IDeepLinkHandler
{
    private const string INVITE_REQUEST_POPUP = "inviteRequestPopup", DECLINE = "decline";

    private const float SECONDS_TO_BE_GLAD = 1.6f;

    private readonly Dictionary<string, OtherPlayerInfo> linkSenderDataCache = [];
    private Popups popUps = null!;

    /// <summary>The token of the last invite link, which identifies its sender. Empty when there is none.</summary>
    private string resolvedToken = "";
    private bool isInitialized;

    public DeeplinkType DeeplinkType => DeeplinkType.invite;

    public bool DisplayModifiedLoginFlow => IsNew && GetInvitingPlayerData is { } sender && !player.FriendExists(sender.Id ?? "");
    public OtherPlayerInfo? GetInvitingPlayerData =>
        linkSenderDataCache.GetValueOrDefault(IsNew && !player.IsInvited ? resolvedToken : player.InviteSenderID);

    /// <summary>Only new players count as invited.</summary>
    private bool IsNew => player.IsInTutorial || player.Level <= 1;

    public void OnSceneLoaded(Router router) => popUps = router.popUps;

    /// <summary>
    /// Loads the invitations at the login, once the player is loaded. Errors are only logged, as the game
    /// can go on without invitations.
    /// </summary>
    async Task IInviteManager.Init()
    {
        if (resolvedToken == "")
        {
            resolvedToken = host.Preferences.GetText(Client.INVITER);
            ClearResolvedTokenCache();
        }

        try
        {
            await invite.Fetch();
            if (IsNew && player.IsInvited)
                await CacheInviteLinkSender(player.InviteSenderID);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("The invitations can't be read", failure);
        }

        isInitialized = true;
        await ProcessResolvedToken();
    }

    public void StoreProof(string proof) => host.Preferences.SetText(Client.PROOF, proof);

    public void StoreToken(string token)
    {
        resolvedToken = token;
        host.Preferences.SetText(Client.INVITER, token);
        Reports.Send("deeplinks", "game_open_with_deeplink", ("token", token), ("source", "invite_link"));
        if (isInitialized)
            ProcessResolvedToken().Forget("Looking for the sender of a link");
    }

    public bool IsTokenValid() => resolvedToken != "" && !player.FriendExists(resolvedToken) && resolvedToken != player.GetPlayFabId();

    public async Task ShowPopupAsync()
    {
        string token = resolvedToken;
        if (!await CacheInviteLinkSender(token) || await popUps.FindAsync(INVITE_REQUEST_POPUP) is not AvatarWithButtonPopup popup)
            return;

        OtherPlayerInfo sender = linkSenderDataCache[token];
        popup.Render(sender.AvatarStr, player.DefaultAvatar, sender.Name ?? "");
        popup.ShowPlayer(player.Avatar);
        popup.SetUserAvailability(isUserAvailable: false);

        popup.TakeAnswer(async button => button == DECLINE ? Decline(popup) : await ApproveFriendRequest(popup, sender));
        await popUps.Open(popup);
    }

    /// <summary>Makes the sender of the link a new player's first friend. If that fails, the player is asked on the board.</summary>
    public async Task BefriendSender()
    {
        if (GetInvitingPlayerData?.Id is not { } id || player.FriendExists(id))
            return;

        try
        {
            await Befriend(id);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The sender of the link couldn't be added as a friend: {failure.Message}");
        }
    }

    public void SendEvent(string eventName, string action_taken, string? friend_id) => invite.Report(
        eventName, player, host, ("action_taken", action_taken == "" ? null : action_taken), ("friend_id", friend_id));

    private bool Decline(PopUp popup)
    {
        ClearResolvedTokenCache();
        popUps.Close(popup);
        return true;
    }

    /// <summary>False when the server hasn't received the answer. The popup then stays open.</summary>
    private async Task<bool> ApproveFriendRequest(AvatarWithButtonPopup popup, OtherPlayerInfo sender)
    {
        string id = sender.Id!;
        try
        {
            await popUps.WithLoader(() => Befriend(id), graceTime: 1f);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"An invitation couldn't be accepted: {failure.Message}");
            if (failure is not TolvikException { error: TolvikErrorCode.Unanswered })
                await invitations.TellFailure();
            return false;
        }

        if (player.FriendExists(id))
        {
            popup.SetUserAvailability(isUserAvailable: true);
            await host.Clock.Delay(SECONDS_TO_BE_GLAD, popup.UntilDestroyed);
            popUps.Close(popup);
        }
        else
        {
            popUps.Close(popup);
            await invitations.Tell($"{Label.Escape(sender.Name ?? "")} gets your request.");
        }

        return true;
    }

    /// <summary>Adds the sender as a friend, or sends a friend request if the server has no proof of the invitation.</summary>
    private async Task Befriend(string id)
    {
        await player.AddFriend(id);
        linkSenderDataCache.Remove(id);
        ClearResolvedTokenCache();
        if (player.FriendExists(id))
            friends.SetNotification(showNotification: true);
    }

    /// <summary>Loads the sender of the link. If that fails, no sender is shown.</summary>
    private async Task ProcessResolvedToken()
    {
        if (!IsTokenValid())
            return;

        try
        {
            if (!IsNew || player.IsInvited)
                await CacheInviteLinkSender(resolvedToken);
            else
                Cache(resolvedToken, await client.SetLinkSenderData(resolvedToken, host.Preferences.GetText(Client.PROOF)));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The sender of a link can't be found: {failure.Message}");
        }
    }

    /// <summary>Loads a sender. True when their data is available.</summary>
    private async Task<bool> CacheInviteLinkSender(string inviteSenderId)
    {
        if (!linkSenderDataCache.ContainsKey(inviteSenderId))
            Cache(inviteSenderId, await client.GetLinkSenderData(inviteSenderId));
        return linkSenderDataCache.ContainsKey(inviteSenderId);
    }

    private void Cache(string id, DeeplinkData? link)
    {
        if (link != null && InvitedFriend.Read(link) is { Player.Id: not null } sender)
            linkSenderDataCache[id] = sender.Player;
    }

    private void ClearResolvedTokenCache() => host.Preferences.Delete(Client.INVITER);
}
