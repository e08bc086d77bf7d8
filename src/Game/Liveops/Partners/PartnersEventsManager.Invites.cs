using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Invitations that the player sends.</summary>
internal sealed partial class PartnersEventsManager
{
    private const string PARTNERS_INVITE_POPUP = "Invite_Partner_Popup";

    /// <summary>The server's texts for expected errors, and what they mean.</summary>
    private static readonly (string Text, RequestResponse Response)[] EXPECTED_ERRORS_MAP =
    [
        (RefusalTexts.NOT_ASKED, RequestResponse.NoPendingRequest), (RefusalTexts.CANNOT_BUILD, RequestResponse.ValidationError),
    ];

    /// <summary>Lists the friends with whom the player isn't building yet.</summary>
    /// <param name="source">Where the player has opened the invitation.</param>
    /// <param name="place">The free place that the player has pressed. The friend builds there.</param>
    internal async Task Invite(string source, int place)
    {
        Popups popups = Frame.Router.popUps;
        if (await popups.FindAsync(PARTNERS_INVITE_POPUP) is not FriendSuggestionsPopup popup || popups.OpenPopups.Contains(popup))
            return;

        Partners run = Event!;
        Task dressing = popup.Render(Images, titleText: null, buttonText: null, timer: null);
        Task<List<OtherPlayerInfo>> loading = popups.WithLoader(Frame.Client.GetPotentialPartners(LiveopsID));
        if (await popups.AnswerOrTell(loading, "Listing the friends who could build") is not { } friends)
            return;

        await dressing;
        if (run != Event)
            return;

        KeepFor(popup);

        // The list shows its last entry first.
        friends = [.. friends.OrderBy(friend => friend.IsAvailable).ThenBy(friend => friend.IsOnline).ThenBy(friend => friend.LogoutTime)];
        List<Dictionary<string, object?>> rows =
            [.. friends.Select(friend => new Dictionary<string, object?>(friend.ToDictionary()) { ["is_new"] = Player.IsFriendNew(friend.Id!) })];
        friends.Reverse();
        Send("partners_invite_popup_opened",
            ("source", source), ("available_partners_nakama_ids", Json.Write(friends.Select(friend => friend.Id))),
            ("available_partners_days_since_last_seen",
                Json.Write(friends.Select(friend => CountDaysAway(friend).ToString(CultureInfo.InvariantCulture)))));

        popup.WhileOpen(popup.OnFriendEntryTapped, (_, friend) =>
            Ask(popup, new OtherPlayerInfo(friend), run, place).Forget("Asking for a partnership"));
        popup.OnceClosed(() => Send("partners_invite_popup_closed"));
        friendsManager.StartFriendSuggestionsPopupRenderRoutine(
                popup, new AvatarTapHandler(popups), run.Config.show_friend_suggestions, Task.FromResult(rows), "partners")
            .Forget("Listing friends for a partnership");
        await popups.Open(popup);
    }

    /// <exception cref="Exception">The call failed with an unexpected error.</exception>
    internal static async Task<RequestResponse> HandleExpectedErrors(Task call)
    {
        try
        {
            await call;
            return RequestResponse.Success;
        }
        catch (Exception failure) when (Array.Exists(EXPECTED_ERRORS_MAP, known => failure.Message.Contains(known.Text, StringComparison.Ordinal)))
        {
            return Array.Find(EXPECTED_ERRORS_MAP, known => failure.Message.Contains(known.Text, StringComparison.Ordinal)).Response;
        }
    }

    /// <param name="friend">Null when the partner is no longer a friend.</param>
    internal void SendRequest(string name, string partner, OtherPlayerInfo? friend, RequestResponse response) => Send(
        name, ("partner_nakama_id", partner), ("partner_days_since_last_seen", friend == null ? null : CountDaysAway(friend)),
        ("partnership_server_response", response));

    private double CountDaysAway(OtherPlayerInfo friend) => friend.IsOnline ? 0 : (Player.ServerTime - friend.LogoutTime).TotalDays;

    private async Task Ask(FriendSuggestionsPopup popup, OtherPlayerInfo friend, Partners run, int place)
    {
        // The friend may accept before the answer is here.
        Places.Keep(run, friend.Id!, place);
        RequestResponse? response = null;
        try
        {
            response = await Frame.Router.popUps.WithLoader(
                HandleExpectedErrors(Frame.Client.SendPartnershipRequest(LiveopsID, friend.Id!)));
            SendRequest("partnership_request_sent", friend.Id!, friend, response.Value);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Note($"The request to build with {friend.Id} couldn't be sent: {failure.Message}");
        }

        FriendTabItem? row = popup.SceneObject.GetAllBelow<FriendTabItem>().FirstOrDefault(row => row.Id == friend.Id);
        if (response == RequestResponse.Success)
            row?.OnAsked.Raise();
        else
        {
            Places.Forget(run, friend.Id!);
            if (response == null)
                row?.OnNotAsked.Raise();
            else
                popup.EntryErrorOccured(friend.Id!, isSuggestionEntry: false);
        }
        scene.PartnerUpdated(friend.Id!);
    }

    /// <summary>Closes the invitation when the friend has accepted, so that the new house can be seen.</summary>
    private void CloseInvitation()
    {
        if (Frame.Router.popUps.OpenPopups.FirstOrDefault(popup => popup.id == PARTNERS_INVITE_POPUP) is { SceneObject.IsActiveInScene: true } popup)
            popup.Close();
    }
}
