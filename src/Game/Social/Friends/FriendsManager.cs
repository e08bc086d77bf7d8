/*
 * Opens the friends popup from the main menu or the inbox, keeps its rows current while it is
 * open, and sends the player's answers to suggestions. OnSceneLoaded has to run first, as it sets
 * the router and tap handler that opening relies on. Rows are built from player.friendsInfo, so a
 * change goes through player first and RefreshList renders afterwards. Event handlers start their
 * asynchronous work without awaiting it and hand the task to Forget with a description.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Notification = Kestrane.Tolvik.Notification;

namespace Kestrane.Tarnhold;

/// <summary>Shows friends and suggestions, and lets the player remove friends.</summary>
internal sealed class FriendsManager(
    Player player, InboxManager inbox, NotificationManager notifications, MainMenuManager mainMenu, Revenge revenge, GameHost host)
    : IFeature, IDisposable
{
    private const string FRIENDS_LIST_POPUP = "friendsListPopup", INVITE_DELETE_FRIEND_POPUP = "friendDeletePopup";
    private const string CONFIRMATION_POPUP = "confirmationItemPopUp";
    private const string SOURCE = "friends";
    private const float LOADER_GRACE_SECONDS = 1f;

    private Router router = null!;
    private AvatarTapHandler avatarTapHandler = null!;
    /// <summary>
    /// The latest attempt to open the popup. Show starts another only once this has completed, so a
    /// double tap opens it once; a failed attempt also counts as completed and can be repeated.
    /// </summary>
    private Task opening = Task.CompletedTask;

    /// <summary>
    /// Null unless the popup with this id is open, which turns RefreshList and ShowPresence into
    /// no-ops. The id is compared because other popups may share the class.
    /// </summary>
    private FriendItemContainer? OpenList =>
        router.popUps.OpenPopups.OfType<FriendSuggestionsPopup>().FirstOrDefault(open => open.id == FRIENDS_LIST_POPUP)?.friendsItemContainer;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        avatarTapHandler = new AvatarTapHandler(router.popUps);
        router.popUps.OnNewPopupAdded += NewPopupAdded;
        mainMenu.OnFriendsClicked += OnFriendsClicked;
        notifications.OnNotificationReceived += NotificationHandler;
        player.OnFriendPresence += ShowPresence;
        // Friends that were already new when the scene loaded raise no notification here, so the
        // badge is set from the count.
        if (player.NewFriendCount > 0)
            SetNotification(showNotification: true);
    }

    public void Dispose()
    {
        mainMenu.OnFriendsClicked -= OnFriendsClicked;
        notifications.OnNotificationReceived -= NotificationHandler;
        player.OnFriendPresence -= ShowPresence;
    }

    /// <summary>Shows or hides the badge in the main menu.</summary>
    public void SetNotification(bool showNotification) => mainMenu.SetNotification(NotificationItem.Invite, showNotification);

    /// <summary>
    /// Fills a popup that is about to open, and handles its suggestions until it closes. The caller handles the buttons of the friends.
    /// Completes when both lists are filled.
    /// </summary>
    public Task StartFriendSuggestionsPopupRenderRoutine(
        FriendSuggestionsPopup popup, AvatarTapHandler avatarTapHandler, bool showFriendSuggestions,
        Task<List<Dictionary<string, object?>>> friends, string openSource)
    {
        // WhileOpen ties both handlers to this opening; the popup is reused, and handlers that
        // stayed would answer a later tap twice.
        popup.WhileOpen(popup.OnAvatarTapped, tapped => avatarTapHandler.AvatarTapped(OffersToPart(tapped)));
        popup.WhileOpen(
            popup.OnSuggestionEntryTapped, (button, entry) => Answer(popup, button, (string)entry["id"]!).Forget("Answering a suggestion"));

        popup.waysToSuggestions.ForEach(way => way.SceneObject.SetActive(showFriendSuggestions));
        // An already completed empty list, so that RenderRoutine can await both tasks even when
        // suggestions are turned off.
        Task<List<Dictionary<string, object?>>> suggestions = Task.FromResult<List<Dictionary<string, object?>>>([]);
        if (showFriendSuggestions)
        {
            player.GetSuggestedFriends().Forget("Loading the suggested friends");
            suggestions = FriendSuggestions(popup.SuggestionTabItemCount);
            // Awaits the same task as the popup, so the reported ids are the ones handed to it.
            // The event on closing asks for the suggestions again, as answers may have changed
            // them.
            SendSuggestionsEvent("list_opened", source: openSource, suggestions: suggestions).Forget("Reporting suggestions");
            popup.OnceClosed(() => SendSuggestionsEvent(
                "list_closed", source: openSource, suggestions: FriendSuggestions(popup.SuggestionTabItemCount)).Forget("Reporting suggestions"));
        }

        return popup.RenderRoutine(suggestions, friends);
    }

    /// <param name="suggestions">Reported with the event once they are loaded.</param>
    public async Task SendSuggestionsEvent(
        string eventName, string? otherUserId = null, string? source = null, Task<List<Dictionary<string, object?>>>? suggestions = null)
    {
        // Both counts are taken before the await below, so they describe the moment of the event
        // and not the moment the suggestions arrive.
        int pending = inbox.CountEntriesOfType(InboxData.INVITE_INBOX_TYPE, includeSeenEntries: true), friends = player.friendsInfo.Count;
        // Without a suggestions task the ids are null, which differs from the empty JSON list
        // reported for a task that found none.
        string? ids = suggestions == null ? null : Json.Write((await suggestions).Select(entry => $"{entry["id"]}"));
        Send("suggestions", eventName,
            ("pending_requests", pending), ("total_friends", friends), ("other_user_nakama_id", otherUserId), ("source", source),
            ("suggested_nakama_ids", ids));
    }

    private async Task<List<Dictionary<string, object?>>> FriendSuggestions(int maxSuggestions) =>
        [.. (await player.SuggestedFriends(maxSuggestions)).Select(other => other.ToDictionary())];

    /// <param name="findsMore">Starts with the tab of suggested friends.</param>
    internal void Show(bool findsMore)
    {
        if (opening.IsCompleted)
            (opening = OpenFriends(findsMore)).Forget("Opening the friends");
    }

    private void OnFriendsClicked() => Show(findsMore: false);

    private async Task OpenFriends(bool findsMore)
    {
        // Gives up if the popup can't be found or is already open, as filling it again would add a
        // second set of handlers.
        if (await router.popUps.FindAsync(FRIENDS_LIST_POPUP) is not FriendSuggestionsPopup popup || router.popUps.OpenPopups.Contains(popup))
            return;

        // The indexes follow the order in which FriendPages.AddPages creates the tabs: 0 for
        // friends, 1 for suggestions.
        popup.FirstTab = findsMore ? 1 : 0;

        // Started before Open but not awaited yet: RenderRoutine waits until the popup is active
        // in the scene, so awaiting it here would never reach the Open call that makes it active.
        Task filling = StartFriendSuggestionsPopupRenderRoutine(popup, avatarTapHandler, true, Task.FromResult(GetRows()), SOURCE);
        // New friends keep their mark while the popup is open; closing it counts them as seen and
        // clears the badge.
        popup.OnceClosed(() =>
        {
            player.UpdateFriendsEntriesIsNew();
            SetNotification(showNotification: false);
        });
        await router.popUps.Open(popup);

        // Friends may have been added before the game was connected, when no notification could reach it.
        RenewAfter(filling).Forget("Reading the friends again");
    }

    /// <summary>Lists show their last entry first: friends who are online, then the most recently active.</summary>
    private List<Dictionary<string, object?>> GetRows() =>
    [
        .. player.friendsInfo.Values.OrderBy(friend => friend.IsOnline).ThenBy(friend => friend.LogoutTime).Select(GetRow),
    ];

    /// <summary>
    /// Adds "is_new" to a new dictionary, so the one returned by ToDictionary isn't changed.
    /// </summary>
    private Dictionary<string, object?> GetRow(OtherPlayerInfo friend) =>
        new(friend.ToDictionary()) { ["is_new"] = player.IsFriendNew(friend.Id!) };

    private void RefreshList() => OpenList?.Render(GetRows());

    /// <summary>
    /// Updates the one row instead of rendering the list again, so a friend coming online doesn't
    /// move to another place until the next RefreshList.
    /// </summary>
    private void ShowPresence(OtherPlayerInfo friend) => OpenList?.Update(GetRow(friend));

    /// <summary>
    /// Sends one answer, then replaces the row, leaves it with an error, or offers its buttons
    /// again, depending on how Tell ends.
    /// </summary>
    private async Task Answer(FriendSuggestionsPopup popup, string button, string userId)
    {
        // Starts before the request, so the time on the network counts towards it. With 2 seconds
        // and a request of 0.5, the row changes after 2 seconds and not 2.5.
        Task seen = host.Clock.Delay(popup.SecondsToSeeAnAnswer);
        bool isTaken;
        try
        {
            isTaken = await Tell(popup, button, userId);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The answer to the suggested friend {userId} couldn't be sent: {failure.Message}");
            await seen;
            // Runs after the delay, so the buttons don't reappear the moment the request fails.
            popup.AskAgain(userId);
            return;
        }

        // Read after the answer has been sent, so the list can reflect it.
        List<Dictionary<string, object?>> left = await FriendSuggestions(popup.SuggestionTabItemCount);
        if (isTaken)
        {
            await seen;
            // Only a full list can hold an entry that isn't shown yet. With 9 places and 9
            // suggestions left, the last one fills the gap; with 8, null removes the row. Replace
            // also drops the row if that entry is already visible.
            popup.UpdateSuggestionsAfterClick(userId, left.Count == popup.SuggestionTabItemCount ? left[^1] : null);
        }

        await (left.Count > 0
            ? SendSuggestionsEvent("list_updated", suggestions: Task.FromResult(left)) : SendSuggestionsEvent("finished_suggestions"));
    }

    /// <summary>Sends the player's answer to a suggestion. False when the other player's inbox is full, which the row then says.</summary>
    private async Task<bool> Tell(FriendSuggestionsPopup popup, string button, string userId)
    {
        if (button == "invite")
        {
            FriendshipInviteRequestResponse response = await player.SendFriendRequest(userId);
            Report("request_sent");
            if (response == FriendshipInviteRequestResponse.InboxFull)
            {
                popup.EntryErrorOccured(userId, isSuggestionEntry: true);
                Report("user_inbox_full");
                // Makes Answer keep the row, so the player can read the message in it.
                return false;
            }
        }
        else if (button == "hide")
        {
            await player.BlacklistSuggestedUser(userId);
            Report("hide_user");
        }

        return true;

        // Not awaited, so a report that fails isn't mistaken for an answer that couldn't be sent.
        void Report(string name) => SendSuggestionsEvent(name, userId).Forget("Reporting a suggestion");
    }

    /// <summary>
    /// Attaches the buttons when a popup is added rather than each time it opens, which is why
    /// these handlers use Add and not WhileOpen.
    /// </summary>
    private void NewPopupAdded(PopUp popup)
    {
        if (popup is SocialAvatarWithButtonPopup { id: INVITE_DELETE_FRIEND_POPUP } friend)
        {
            friend.OnButtonClicked.Add(() => AskToDelete(friend).Forget("Asking whether to delete a friend"));
            friend.OnRaidChosen.Add(() => ChooseRaid().Forget("Choosing whom to raid"));
        }
        else if (popup is InboxPopup post)
        {
            post.findFriends.OnClick.Add(() =>
            {
                router.popUps.Close(post);
                Show(findsMore: true);
            });
        }
    }

    /// <summary>A tap on a friend's face opens the popup with the button to remove them.</summary>
    private Dictionary<string, object?> OffersToPart(Dictionary<string, object?> tapped) =>
        tapped.GetValueOrDefault("id") is string id && player.friendsInfo.TryGetValue(id, out OtherPlayerInfo? friend)
            ? new(tapped) { ["popup"] = INVITE_DELETE_FRIEND_POPUP, ["canBeRaided"] = friend.CanBeRaided } : tapped;

    private async Task ChooseRaid() => revenge.OpponentId = await FindTappedFriend();

    private async Task AskToDelete(SocialAvatarWithButtonPopup friend)
    {
        // The id is kept, as the player may tap another friend before answering.
        string id = await FindTappedFriend();
        if (await router.popUps.FindAsync(CONFIRMATION_POPUP) is not ConfirmationItemPopUp question || router.popUps.OpenPopups.Contains(question))
            return;

        // Null if the friend has left the local list in the meantime; the question then uses a
        // general name and picture.
        OtherPlayerInfo? removed = player.friendsInfo.GetValueOrDefault(id);
        question.Render(Label.Escape($"Remove {removed?.Name ?? "this friend"}?"), "Yes", enablePrizeIcon: false);
        await question.ShowPicture(removed?.AvatarStr is { Length: > 0 } face ? face : "friends");
        // Bound to this opening, as the handler captures the id. If it outlived the question, a
        // later confirmation would delete this friend too.
        question.WhileOpen(question.OnConfirmed, () =>
        {
            router.popUps.Close(question);
            router.popUps.Close(friend);
            DeleteFriend(id).Forget("Deleting a friend");
        });
        await router.popUps.Open(question);
    }

    /// <summary>
    /// Reads the id from the avatar manager of the friends popup, and gives an empty string if the
    /// popup, the manager or the id is missing.
    /// </summary>
    private async Task<string> FindTappedFriend() =>
        (await router.popUps.FindAsync(FRIENDS_LIST_POPUP))?.SceneObject.Get<SocialAvatarManager>()?.CurrentDisplayedUserID ?? "";

    private async Task DeleteFriend(string id)
    {
        try
        {
            // A failure still reaches the caller's Forget after the list has been refreshed in the
            // finally block.
            await router.popUps.WithLoader(() => player.DeleteFriend(id), LOADER_GRACE_SECONDS);
        }
        finally
        {
            // The friend is removed from the local list even if the request fails.
            RefreshList();
        }
    }

    private void NotificationHandler(Notification notification, NotificationProcessType processType)
    {
        switch (notification.Code)
        {
            case NotificationId.FriendshipCreated:
                RefreshFriends().Forget("Reading the friends after a new one");
                break;
            case NotificationId.FriendshipRequested:
                inbox.FetchAndPopulate().Forget("Fetching a friend request");
                break;
            // Needs a string "user_id"; a deletion without one matches no case and is ignored. The
            // local copy changes first, because RefreshList reads it.
            case NotificationId.FriendDelete when notification.Data.GetValueOrDefault("user_id") is string id:
                player.RemoveFriendFromLocalCopy(id);
                RefreshList();
                break;
        }
    }

    private async Task RefreshFriends()
    {
        // Copied before Renew, which loads the friends again. If a and b were known and a, b and c
        // come back, only c gets a toast.
        string[] known = [.. player.friendsInfo.Keys];
        await Renew();
        foreach (OtherPlayerInfo friend in player.friendsInfo.Values.Where(friend => !known.Contains(friend.Id)))
        {
            router.Find<Ombrix.Notifications>("raidToasts")?.ShowNotification(new()
            {
                ["notification_code"] = NotificationId.FriendshipCreated,
                ["name"] = friend.Name,
                ["avatar"] = friend.AvatarStr,
            });
        }

        SetNotification(showNotification: true);

        // If both players have asked each other, the request in the inbox has become obsolete.
        await inbox.FetchAndPopulate();
    }

    private async Task RenewAfter(Task filling)
    {
        // Waits for the first fill, which would otherwise put the older rows over the renewed
        // ones.
        await filling;
        await Renew();
    }

    private async Task Renew()
    {
        // If this fails, the exception skips RefreshList and the rows on screen stay as they are.
        await player.GetFriendsInfo();
        RefreshList();
    }
}
