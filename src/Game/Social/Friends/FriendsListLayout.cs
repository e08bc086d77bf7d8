namespace Kestrane.Ombrix;

[Asset("friendsListPopup")]
internal sealed class FriendsListLayout() : VillageLayout<FriendSuggestionsPopup>("Friends", "handshake")
{
    private const int SUGGESTIONS = 9;
    private const float SECONDS_TO_SEE_AN_ANSWER = 0.9f;

    protected override void Build(Rect panel, FriendSuggestionsPopup popup)
    {
        Rect friends = panel.Area().Fill(), others = panel.Area().Fill();
        MenuTabs tabs = popup.tabs = panel.With<MenuTabs>();
        Rect row = panel.Row(gap: 16f).At(Spot.Top, y: 44f);
        tabs.Tab<MenuTab>(row, "friends", "Friends", friends);
        MenuTab find = tabs.Tab<MenuTab>(row, "suggestions", "Find some", others);

        popup.friendsItemContainer = AddFriends(friends, find);
        SocialAvatarManager faces = popup.With<SocialAvatarManager>();
        faces.socialAvatarHandlers.Add(popup.friendsItemContainer);

        FriendSuggestionItemContainer suggestions = popup.friendSuggestionItemContainer = others.With<FriendSuggestionItemContainer>();
        (suggestions.maxItemSize, suggestions.minimumDelayBetweenClickAndUpdate) = (SUGGESTIONS, SECONDS_TO_SEE_AN_ANSWER);
        suggestions.AddList(others, new FriendRowLayout(isFriend: false), VillageTabs.List);
        suggestions.AddEmptyPicture(others, "You know everybody here!");
    }

    private static FriendItemContainer AddFriends(Rect page, MenuTab find)
    {
        FriendItemContainer list = page.With<FriendItemContainer>();
        list.AddList(page, new FriendRowLayout(isFriend: true), VillageTabs.List);
        Rect empty = list.AddEmptyPicture(page, "Nobody here yet. Who's coming along?");
        empty.MainButton("Find friends", Look.Green).OnClick.Add(() => find.Select(dummyClick: true));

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
        return list;
    }
}
