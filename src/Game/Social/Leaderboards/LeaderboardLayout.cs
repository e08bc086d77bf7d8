namespace Kestrane.Ombrix;

[Asset("leaderboardPopup")]
internal sealed class LeaderboardLayout() : VillageLayout<LeaderboardPopUp>("Ranking", "trophy")
{
    private const int ROWS = 50, VISIBLE_ROWS = 8;

    protected override void Build(Rect panel, LeaderboardPopUp popup)
    {
        LeaderboardTabs tabs = popup.leaderboard = panel.With<LeaderboardTabs>();
        Rect row = panel.Row(gap: 16f).At(Spot.Top, y: 44f);
        foreach ((string id, string text) in new[] { ("friends", "Friends"), ("local", "Nearby"), ("global", "World") })
        {
            Rect page = panel.Area().Fill();
            LeaderboardTab tab = tabs.Tab<LeaderboardTab>(row, id, text, page);
            tab.isSelectedOnStart = id == "friends";
            tab._leaderboard = AddBoard(page, tabs, tab);
            Rect alone = page.EmptyPicture(id == "friends" ? "Your friends will stand here." : "Nobody else is here yet.");
            tab.onListEmpty.Add(alone.Show);
            tab.onListNotEmpty.Add(alone.Hide);
        }

        Image waiting = panel.Hourglass().Hidden();
        tabs.OnLoadingLeaderboardStart.Add(() => waiting.SceneObject.SetActive(
            tabs.GetCurrentTab() is LeaderboardTab { _leaderboard.dockedItem.item.SceneObject.IsActive: false }));
        tabs.OnLoadingLeaderboardFinished.Add(() => waiting.Hide());
    }

    private static Leaderboard AddBoard(Rect page, LeaderboardTabs tabs, LeaderboardTab tab)
    {
        Leaderboard board = page.With<Leaderboard>();
        board.numberOfVisibleItems = VISIBLE_ROWS;
        ScrollView window = page.Scroll().Fill(VillageTabs.ListOverDock);
        Rect rows = window.Content.Column(gap: VillageTabs.GAP);
        for (int i = 0; i < ROWS; i++)
            board.items.Add(rows.Add(new LeaderboardRowLayout(window)));

        // The player's own row is docked only while it is scrolled out of view.
        LeaderboardItem docked = page.Add(new LeaderboardRowLayout()).At(Spot.Bottom, y: 100f).PopsIn();
        board.dockedItem = docked;
        board.onListEmpty.Add(() => docked.Show());
        board.onListNotEmpty.Add(() => docked.Show());
        board.onCurrentUserExitTheListView.Add(() => docked.Show());
        board.onCurrentUserEnteredTheListView.Add(() => docked.Hide());

        Button connect = page.SmallButton("Connect an account", Look.Blue, 460f).At(Spot.Bottom, y: 270f).Hidden();
        tabs.FacebookButtons.Add(connect);
        tabs.OnLoadingLeaderboardStart.Add(connect.Hide);
        tab.onFacebookNotLoggedIn.Add(() => connect.SceneObject.SetActive(tab.id == "friends"));
        return board;
    }
}

/// <summary>A row in the scrolled list, or the docked row if there is no window.</summary>
internal sealed class LeaderboardRowLayout(ScrollView? window = null) : CanvasLayout<LeaderboardItem>
{
    protected override void Build(Rect root, LeaderboardItem item)
    {
        RankRow row = root.Add(new RankRowLayout()).Sized(VillageTabs.ROW_WIDTH, VillageTabs.ROW_HEIGHT).At(Spot.Middle);
        root.Sized(VillageTabs.ROW_WIDTH, VillageTabs.ROW_HEIGHT);

        // Unused rows of the list are hidden as a whole, so that they take no space.
        (item.item, item.window, item.avatarCard) = (window == null ? row.Hidden() : root.Hidden(), window, row.player.face);
        item.defaultAvatar = root.Host.Assets.GetPicture("unknown");
        item.avatarButton = row.player.face.With<Button>();
        item.avatarButton.OnClick.Add(root.Sound("tap").Play);
        (item.playerName, item.score, item.rank) = (row.player.name, row.score, row.rank);
        item.playerName.IsOneLine = true;

        item.ShowsPlace(row.plate, row.medal, row.rank);
    }
}
