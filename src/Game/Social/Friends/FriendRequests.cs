/*
 * Carries a friend request from a tap in the inbox to the server's reply. OnItemTapped starts Ask,
 * which fills and opens the popup and hands Respond to it as the answer callback. Respond sends
 * the choice, and on success removes the inbox entry, closes the popup and welcomes an accepted
 * friend. OnSceneLoaded must run before a tap, because it supplies the popups.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows friend requests from the inbox, and sends the player's answers.</summary>
internal sealed class FriendRequests(Player player, FriendsManager friends, InviteManager invitations, InboxManager inbox, GameHost host)
    : IFeature, IInboxPayloadManager
{
    private const string INVITE_INBOX_APPROVAL_POPUP = "friendRequestApprovalPopup";
    private const string NEW_FRIEND_MESSAGE = "newFriendMessage";
    private const string ACCEPT = "accept";

    private Popups popUps = null!;

    public string PayloadType => InboxData.INVITE_INBOX_TYPE;
    public Action<string>? RemoveItem { get; set; }

    public void OnSceneLoaded(Router router) => popUps = router.popUps;

    public void OnItemTapped(string entryId, InboxPayload inboxPayload) => Ask(entryId, inboxPayload).Forget("Showing a friend request");

    private async Task Ask(string entryId, InboxPayload request)
    {
        // A request tapped while the popup is open is ignored. Otherwise it would replace the
        // person shown, while the earlier callback still answered for the first one.
        if (await popUps.FindAsync(INVITE_INBOX_APPROVAL_POPUP) is not AvatarWithButtonPopup popup || popUps.OpenPopups.Contains(popup))
            return;

        popup.Render(request.avatar_url, player.DefaultAvatar, request.subject);
        popup.SetUserAvailability(isUserAvailable: true);

        // The callback holds this request and entry id, so each showing registers its own.
        popup.TakeAnswer(button => Respond(popup, entryId, request, accepts: button == ACCEPT));
        await popUps.Open(popup);
    }

    /// <summary>False when the server hasn't received the answer. The request then stays in the inbox.</summary>
    private async Task<bool> Respond(AvatarWithButtonPopup popup, string entryId, InboxPayload request, bool accepts)
    {
        try
        {
            await popUps.WithLoader(player.RespondToFriendRequest(request.addresser_id, accepts));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"A friend request couldn't be answered: {failure.Message}");

            // The other player may have withdrawn the request.
            await inbox.FetchAndPopulate();
            // The refreshed inbox decides what a failure means. If the entry is still there, the
            // answer can be tried again; if it is gone, nothing is left to answer.
            if (inbox.Knows(entryId))
            {
                // While the answer is on its way, a note says so.
                if (failure is not TolvikException { error: TolvikErrorCode.Unanswered })
                    await invitations.TellFailure();
                // False makes TakeAnswer accept another press.
                return false;
            }

            // The popup closes as if answered, but nobody is welcomed and no event is reported.
            popUps.Close(popup);
            return true;
        }

        // The report and the welcome run on their own, so neither delays the closing of the popup.
        friends.SendSuggestionsEvent(accepts ? "request_accepted" : "request_dismissed", request.addresser_id).Forget("Reporting an answer");
        RemoveItem?.Invoke(entryId);
        popUps.Close(popup);
        if (accepts)
        {
            friends.SetNotification(showNotification: true);
            Welcome(request.subject).Forget("Welcoming a friend");
        }

        return true;
    }

    private async Task Welcome(string friend)
    {
        if (await popUps.FindAsync(NEW_FRIEND_MESSAGE) is not TextPopup message)
            return;

        message.Render(Label.Escape(friend));
        await popUps.Open(message);
    }
}
