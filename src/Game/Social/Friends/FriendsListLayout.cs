namespace Kestrane.Ombrix;

[Asset("friendsListPopup")]
internal sealed class FriendsListLayout() : VillageLayout<FriendSuggestionsPopup>("Friends", "handshake")
{
    protected override void Build(Rect panel, FriendSuggestionsPopup popup) =>
        popup.AddPages(panel, new FriendRowLayout(isFriend: true), "Nobody here yet. Who's coming along?");
}

internal static class FriendPages
{
    private const int SUGGESTIONS = 9;
    private const float SECONDS_TO_SEE_AN_ANSWER = 2f;

    /// <summary>Adds a page with friends and a button to bring more of them to the game, and one with suggested friends.</summary>
    /// <param name="friend">A row of the first page, and the words when it has none.</param>
    public static void AddPages(this FriendSuggestionsPopup popup, Rect panel, ILayout<FriendTabItem> friend, string nobody)
    {
        Rect friends = panel.Area().Fill(), others = panel.Area().Fill();
        MenuTabs tabs = popup.tabs = panel.With<MenuTabs>();
        Rect row = panel.Row(gap: 16f).At(Spot.Top, y: 44f);
        tabs.Tab<MenuTab>(row, "friends", "Friends", friends);
        MenuTab find = tabs.Tab<MenuTab>(row, "suggestions", "Find some", others);

        FriendItemContainer list = popup.friendsItemContainer = friends.With<FriendItemContainer>();
        list.AddList(friends, friend, VillageTabs.List);
        Button way = list.AddEmptyPicture(friends, nobody).MainButton("Find friends", Look.Green);
        way.OnClick.Add(() => find.Select(dummyClick: true));
        popup.waysToSuggestions = [find, way];
        AddInvitation(friends, list);
        popup.With<SocialAvatarManager>().socialAvatarHandlers.Add(list);

        FriendSuggestionItemContainer suggestions = popup.friendSuggestionItemContainer = others.With<FriendSuggestionItemContainer>();
        (suggestions.maxItemSize, suggestions.minimumDelayBetweenClickAndUpdate) = (SUGGESTIONS, SECONDS_TO_SEE_AN_ANSWER);
        suggestions.AddList(others, new FriendRowLayout(isFriend: false), VillageTabs.List);
        suggestions.AddEmptyPicture(others, "You know everybody here!");
        others.With<Cover>();
    }

    private static void AddInvitation(Rect page, FriendItemContainer list)
    {
        Rect invite = page.Row(gap: 20f, padding: new(28f, 6f, 24f, 16f)).Sized(VillageTabs.ROW_WIDTH + 40f, 150f)
            .Background("cardGold").At(Spot.Bottom, y: 92f).Hidden();
        invite.Image("invite").Sized(110f, 110f);
        invite.Area().Grow().Text("Bring a friend!", Look.Strong with { Align = Spot.Left }).At(Spot.Left);
        list.generalInviteButtonMain = invite.SmallButton("Invite", Look.Green, 270f);
        list.OnInvitable.Add(() =>
        {
            invite.Show();
            list.infiniteScroll.Fill(VillageTabs.ListOverDock);
        });
    }

    /// <summary>A row of the suggestions lies where the button that leads to them was. A double click on that means no row.</summary>
    private sealed class Cover : Component, ICover;
}
