using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Lets the player invite friends by a link, and shows the rewards for that.</summary>
internal sealed class InviteManager(
    Client client, Invite invite, Player player, MainMenuManager mainMenu, AutoPlayManager autoPlay, UiEventManager uiEvents, ILinks links,
    GameHost host)
    : IFeature, ILiteModeHandler, IDisposable
{
    private const string INVITE_POPUP = "invitePopup", NOTE = "inviteMessage", SHARE_POPUP = "sharePopup";
    private const string BADGE = "inviteBadge";

    private Router router = null!;
    private Sticker badge = null!;
    private Task opening = Task.CompletedTask;

    /// <summary>The source that was last reported.</summary>
    private string popupSource = "";

    /// <summary>Raised when the invite link has been copied for the player to send.</summary>
    public event Action? OnFriendInviteSent;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        badge = router.Put(Place.IslandRight2, BADGE, new StickerLayout("invite"));
        badge.OnClick.Add(PressBadge);
        player.OnLevelChanged.Add(ShowBadge);
        uiEvents.OnSetInteractable += badge.SetInteractable;
        mainMenu.OnInviteClicked += OpenFromMenu;
        router.popUps.OnNewPopupAdded += NewPopupAdded;
        ShowBadge();
    }

    public void Dispose()
    {
        mainMenu.OnInviteClicked -= OpenFromMenu;
        player.OnLevelChanged.Remove(ShowBadge);
        if (badge != null)
            uiEvents.OnSetInteractable -= badge.SetInteractable;
    }

    public Task EnterLiteMode()
    {
        badge.Close();
        return Task.CompletedTask;
    }

    public Task ExitLiteMode()
    {
        ShowBadge();
        return Task.CompletedTask;
    }

    /// <summary>Fills the invite popup, which the caller opens. Null when the popup is already open or no reward is left.</summary>
    /// <param name="source">What has led here: "menu_panel", "badge_clicked", or the name of an event. Empty keeps the previous source.</param>
    /// <param name="isStepAhead">A friend has earned a reward: the progress advances by one when the popup opens.</param>
    public async Task<InvitePopup?> RenderInvitePopup(string source, bool isStepAhead = false)
    {
        if (await router.popUps.FindAsync(INVITE_POPUP) is not InvitePopup popup || router.popUps.OpenPopups.Contains(popup)
            || invite.AvailableReward is not { } next)
            return null;

        await popup.Render([.. invite.Images], titleText: null, buttonText: null, timer: null);
        await popup.Render(invite.Rewards, next, invite.GrandPrize, invite.CurrentProgress, invite.BaseStart, invite.RoundSize, isStepAhead);
        Report("invite_friend_popup_opened", source);
        return popup;
    }

    /// <summary>Shows the progress advancing by one reward. Completes when the popup closes.</summary>
    public async Task ShowStep()
    {
        if (await RenderInvitePopup("", isStepAhead: true) is { } popup)
            await router.popUps.OpenAndBlockUntilDeactivated(popup);
    }

    /// <summary>Shows a short message.</summary>
    public async Task Tell(string text)
    {
        if (await router.popUps.FindAsync(NOTE) is not TextPopup note)
            return;

        note.Render(text);
        await router.popUps.Open(note);
    }

    /// <summary>Tells the player that the server hasn't received what they have pressed.</summary>
    public Task TellFailure() => Tell("That didn't work. Please try again later.");

    private void ShowBadge()
    {
        if (!invite.IsBadgeAvailable())
            badge.Close();
        else
            badge.Render(new Dictionary<string, object?> { ["id"] = BADGE, ["isLocked"] = false, ["dynamicImages"] = invite.Images });
    }

    private void PressBadge()
    {
        if (router.buildButton.IsAutoPlayOn)
            autoPlay.StopAutoPlay();
        else
            Open("badge_clicked");
    }

    private void OpenFromMenu() => Open("menu_panel");

    private void Open(string source)
    {
        if (opening.IsCompleted)
            (opening = OpenInvitePopup(source)).Forget("Opening the invitations");
    }

    private async Task OpenInvitePopup(string source)
    {
        if (!invite.IsRead && !await ReadAgain())
            return;

        if (await RenderInvitePopup(source) is { } popup)
            await router.popUps.Open(popup);
    }

    /// <summary>Reads the invitations if that has failed at the login.</summary>
    private async Task<bool> ReadAgain()
    {
        try
        {
            await router.popUps.WithLoader(invite.Fetch());
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The invitations still can't be read: {failure.Message}");
            await TellFailure();
            return false;
        }
    }

    /// <summary>Any popup can have invite buttons.</summary>
    private void NewPopupAdded(PopUp popup)
    {
        foreach (IInviteHandler handler in popup.SceneObject.GetAllBelow<IInviteHandler>())
        {
            handler.OnGeneralInviteButtonClicked += source => Send(source).Forget("Inviting a friend");
            handler.OnMessengerInstalled(isMessengerInstalled: false);
        }

        if (popup is not InvitePopup { id: INVITE_POPUP } invitations)
            return;

        invitations.OnInfoButtonTapped.Add(() => Report("Invite_friend_info_popup_opened", popupSource));
        invitations.OnReceiveBarPrize.Add(() => router.popUps.Close(invitations));
        invitations.OnDeactivateClose += isByPlayer => Report(
            "Invite_friend_popup_closed", popupSource, ("action_taken", isByPlayer ? "x_button" : "giving_grand_prize"));
    }

    /// <summary>Desktops have no common share dialog: the link is copied for the player to paste, and can be sent by mail.</summary>
    private async Task Send(string source)
    {
        Report("invite_friend_clicked", source, ("invite_type", "general_invite"));
        InviteLinkConfig link;
        try
        {
            link = await router.popUps.WithLoader(client.GenerateInviteLink());
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The invite link couldn't be created: {failure.Message}");
            await TellFailure();
            return;
        }

        host.Input.Copy($"{link.invite_message}\n{link.invite_link}");
        OnFriendInviteSent.Raise();

        AreYouSurePopup popup = await router.popUps.FindOrThrow<AreYouSurePopup>(SHARE_POPUP);
        popup.WhileOpen(popup.OnConfirmButton, () => SendMail(link).Forget("Writing an invitation"));
        await router.popUps.Open(popup);
    }

    private async Task SendMail(InviteLinkConfig link)
    {
        string text = $"{link.invite_message}\r\n{link.invite_link}";
        if (!await links.Show(new Uri($"mailto:?subject={Uri.EscapeDataString(link.invite_title)}&body={Uri.EscapeDataString(text)}")))
            await Tell("If no email program has opened, paste your link anywhere: it is copied.");
    }

    private void Report(string name, string source, params IEnumerable<(string, object?)> details)
    {
        IEnumerable<(string, object?)> all = invite.DescribeRewards().Concat(details);
        if (source != "")
        {
            popupSource = source;
            all = all.Append(("source", source));
        }

        invite.Report(name, player, host, all);
    }
}
