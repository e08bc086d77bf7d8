using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Notification = Kestrane.Tolvik.Notification;

namespace Kestrane.Tarnhold;

/// <summary>Notifications from partners: a request to build together, its acceptance, and the progress of a house.</summary>
internal sealed class PartnershipRequests(
    Player player, Client client, PartnersEventsManager partners, InboxManager inbox, NotificationManager notifications, GameHost host)
    : IFeature, IInboxPayloadManager, IDisposable
{
    private const string PARTNERS_INBOX_APPROVAL_POPUP = "partners_Approve_Popup", ACCEPT = "accept";

    private Popups popUps = null!;

    public string PayloadType => InboxData.PARTNERS_INBOX_TYPE;
    public InboxPayloadProvider PayloadProvider { get; } = new PartnersInboxPayloadProvider(() => partners.Event, player);
    public Action<string>? RemoveItem { get; set; }

    public int GetStartingLevelAvailable() => partners.Event?.StartingLevelAvailable ?? 0;

    public void OnSceneLoaded(Router router)
    {
        popUps = router.popUps;
        notifications.OnNotificationReceived += Take;
        partners.OnPartnershipsOver += Forget;
    }

    public void Dispose()
    {
        notifications.OnNotificationReceived -= Take;
        partners.OnPartnershipsOver -= Forget;
    }

    public void OnItemTapped(string entryId, InboxPayload inboxPayload) => Ask(entryId, inboxPayload).Forget("Showing a partnership request");

    /// <summary>Removes all requests, when no more partnerships are possible.</summary>
    private void Forget() => inbox.RemoveEntriesOfType(PayloadType);

    private void Take(Notification notification, NotificationProcessType processType)
    {
        if (notification.Data.GetValueOrDefault("liveopsId") as string != partners.LiveopsID
            || notification.Data.GetValueOrDefault("partnerUserId") is not string partner)
            return;

        if (notification.Code == NotificationId.PartnershipRequested)
            partners.PartnershipRequested().Forget("Fetching a partnership request");
        else if (notification.Code == NotificationId.PartnershipCreated)
            partners.PartnershipCreated(partner).Forget("Adding a partner");
        else if (notification.Code == NotificationId.PartnershipScoreUpdated)
            partners.PartnerScoreUpdated(partner, Convert.ToInt32(notification.Data["currentPartnerScore"], CultureInfo.InvariantCulture));
    }

    private async Task Ask(string entryId, InboxPayload request)
    {
        if (await popUps.FindAsync(PARTNERS_INBOX_APPROVAL_POPUP) is not AvatarWithButtonPopup popup || popUps.OpenPopups.Contains(popup))
            return;

        popup.Render(request.avatar_url, player.DefaultAvatar, request.subject);
        popup.ShowActivity(player.friendsInfo.GetValueOrDefault(request.addresser_id) is { } friend
            ? Activity.Describe(friend, player.ServerTime) : null);

        // If the answer came too late, the popup says so, and the next press closes it.
        bool isAnswered = false, isTooLate = request is PartnersInboxPayload { HasRoom: false };
        popup.SetUserAvailability(!isTooLate);
        popup.WhileOpen(popup.OnButtonClicked, button =>
        {
            if (isTooLate)
                popUps.Close(popup);
            else if (!isAnswered)
                Answer(button == ACCEPT).Forget("Answering a partnership request");
        });
        popup.OnceClosed(() =>
        {
            if (isTooLate)
                RemoveItem?.Invoke(entryId);
        });
        await popUps.Open(popup);

        async Task Answer(bool accepts)
        {
            isAnswered = true;
            try
            {
                RequestResponse response = await Respond(request.addresser_id, accepts);
                isTooLate = response != RequestResponse.Success;
                popup.SetUserAvailability(!isTooLate);
                if (isTooLate)
                    return;

                RemoveItem?.Invoke(entryId);
                popUps.Close(popup);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                // The player can try again.
                host.Note($"Answering a partnership request failed: {failure.Message}");
                isAnswered = false;
            }
        }
    }

    private async Task<RequestResponse> Respond(string partner, bool accepts)
    {
        RequestResponse response = await popUps.WithLoader(PartnersEventsManager.HandleExpectedErrors(
            client.RespondToPartnershipRequest(partners.LiveopsID, partner, accepts)));
        partners.SendRequest(
            accepts ? "partnership_request_accepted" : "partnership_request_dismissed", partner, player.friendsInfo.GetValueOrDefault(partner),
            response);
        if (accepts && response == RequestResponse.Success)
            await partners.PartnershipCreated(partner);
        return response;
    }
}
