using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Ui;

namespace Kestrane.Tests.Liveops.Rush;

public sealed class IslandRushPrizesShould
{
    /// <summary>
    /// The game ended before the player had taken an island's prize. The prize comes with the first bridge, in the amount that was paid,
    /// even if the rush is over. While the rush runs, the animal moves on to the next flag first.
    /// </summary>
    [Theory]
    [InlineData("2026-02-05T07:00:00Z", "islandRushV2", "islandRushRewardsV2")]
    [InlineData("2026-02-25T07:00:00Z", "islandRushRewardsV2")]
    public void WaitForThePlayer(string next, params string[] popups)
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-02-04T19:00:00Z", events: [], content: new()
        {
            ["title-data"] = """{ "json": { "unlock_config": { "unlockBarIsActive": false } } }"""
        });
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Level = 6;
            game.Server.Get<Actions>().Tell(player, new IslandCompleted(5));
        });
        game.ComeBackAt(next);
        game.AnswerNews();
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        game.Build();
        game.AnswerNews();
        game.Run(1f);

        Assert.Equal(popups, seen.Where(id => id.StartsWith("islandRush", StringComparison.Ordinal)));
        game.AssertEqualBooks();

        game.Build();
        game.AnswerNews();
        Assert.Equal(popups.Length, seen.Count(id => id.StartsWith("islandRush", StringComparison.Ordinal)));
    }

    /// <summary>
    /// The bank includes the prize from the start. The counters leave it out until it flies in, and what is in its gift never counts twice.
    /// </summary>
    [Fact]
    public void NeverBeTakenOutOfTheCounters()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-02-04T19:00:00Z", events: [], content: new()
        {
            ["rush/event"] = """
                { "config": { "prize_bundle_ids": [
                    { "prize_bundle": { "bundle_id": "gift_1", "virtual_currencies": { "CN": 600, "GM": 2 } },
                      "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }
                ] } }
                """
        });
        game.AnswerNews();
        long gems = game.Player.GetGems();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Level = 6;
            game.Server.Get<Actions>().Tell(player, new IslandCompleted(5));
        });
        game.ComeBackAt("2026-02-05T07:00:00Z");
        Assert.Equal(gems, game.Router.topPanel.gems.Value);
        game.AnswerNews();
        gems = (long)game.Router.topPanel.gems.Value;
        List<string> taken = [];
        long most = 0;
        game.Router.topPanel.coins.OnValueDecreased.Add(() => taken.Add("coins"));
        game.Router.topPanel.gems.OnValueDecreased.Add(() => taken.Add("gems"));
        game.Player.OnGemsChanged.Add(() => most = Math.Max(most, game.Player.GetGems()));

        game.Build();
        game.AnswerNews();
        game.Run(3f);
        Assert.Empty(taken);
        Assert.Equal((gems + 12, gems + 12), (most, game.Player.GetGems()));
        game.AssertEqualBooks();
    }

    /// <summary>The album opens on the way to the third island, whose prize holds cards. The coins grow with the islands.</summary>
    [Fact]
    public void BeShownFromTheStartAsTheyWillBePaid()
    {
        const int THIRD = 2;
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-02-04T19:00:00Z", events: []);
        game.AnswerNews();
        string[] promised = ReadPrize();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            for (int island = 5; island <= 7; island++)
            {
                player.Level = island + 1;
                game.Server.Get<Actions>().Tell(player, new IslandCompleted(island));
            }

            // The player has seen the first two.
            foreach (Tolvik.WaitingPrize seen in game.Server.Get<WaitingPrizes>().Get(player)
                .Where(prize => prize.Source == Tolvik.WaitingSources.RUSH).Take(THIRD))
                WaitingPrizes.Remove(player, seen.Id);
        });
        game.ComeBackAt("2026-02-05T07:00:00Z");
        game.AnswerNews();
        Assert.True(game.Await(game.Managers.Features.Get<IslandRushManager>().HasReward()));
        Assert.Equal(ReadPrize(), promised);

        string[] ReadPrize()
        {
            var popup = (IslandRushPopup)game.Await(
                game.Managers.Features.Get<IslandRushManager>().RenderIslandRush(showLastPrizeAnimation: false))!;
            return [.. popup.items[THIRD].prizePanel.SceneObject.GetAllBelow<Label>()
                .Where(label => label.SceneObject.IsActive).Select(label => label.Text)];
        }
    }

    [Fact]
    public void BeShownWhenThereIsOnlyOne()
    {
        const string PRIZE = """{ "bundle_id": "", "virtual_currencies": { "ST": 9 } }""";
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-02-04T19:00:00Z", events: [], content: new()
        {
            ["rush/event"] = $$"""{ "config": { "prize_bundle_ids": [{ "prize_bundle": {{PRIZE}}, "backup_prize_bundle": {{PRIZE}} }] } }"""
        });
        game.AnswerNews();
        var popup = (IslandRushPopup)game.Await(game.Managers.Features.Get<IslandRushManager>().RenderIslandRush(showLastPrizeAnimation: false))!;
        game.Router.popUps.Open(popup).Forget("Opening the way");
        game.RunUntil(() => popup.SceneObject.IsActiveInScene);
        Assert.Equal("0/1", popup.counterText.Text);
        Assert.Equal(popup.grandItem!.playerPlace, popup.playerImage.Transform.Parent);
    }

    /// <summary>
    /// The balance on the server includes the prizes already. The player may go to the new island before the first bridge, or have spent
    /// the prizes on another device.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NeverLeaveThePlayerInDebt(bool areSpent)
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-02-04T19:00:00Z", events: []);
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Level = 6;
            game.Server.Get<Actions>().Tell(player, new IslandCompleted(5));
            if (areSpent)
                player.Balances["CN"] = 0;
        });
        game.ComeBackAt("2026-02-05T07:00:00Z");
        game.AnswerNews();
        long least = 0;
        game.Player.OnCoinsChanged.Add(() => least = Math.Min(least, game.Player.GetCoins()));

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == "islandRushRewardsV2");
        game.AnswerNews();
        game.Run(3f);

        Assert.Equal(0, least);
        game.AssertEqualBooks();
    }

    /// <summary>The island chooses the cheapest building, whose panel opens behind the prize.</summary>
    [Fact]
    public void KeepTheBackKeyFromWhatLiesBehind()
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-02-04T19:00:00Z", events: []);
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Level = 6;
            game.Server.Get<Actions>().Tell(player, new IslandCompleted(5));
        });
        game.ComeBackAt("2026-02-05T07:00:00Z");
        game.AnswerNews();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == "islandRushRewardsV2");
        game.Run(1f);
        ItemPopUp panel = game.Router.islandPage.itemPopUp;
        game.Router.islandPage.Deselect();
        game.Router.islandPage.SelectCheapestItem();
        Assert.NotNull(panel.currentSelectedItem);

        game.PressBack();
        game.Run(0.5f);
        Assert.NotNull(panel.currentSelectedItem);
        Assert.Equal("islandRushRewardsV2", game.Router.popUps.FindShown()?.id);
    }

    /// <summary>The player goes to the island, back and there again while the prize's picture is still loading.</summary>
    [Fact]
    public void ComeOnceHoweverLongTheirPicturesTake()
    {
        using var host = new PictureHost();
        host.IsReady = Task.FromException(new InvalidOperationException("The pictures couldn't be had ahead."));
        using var game = new PlayedBoard(player => player.Level = 7, at: "2026-02-04T19:00:00Z", events: [], content: new()
        {
            ["rush/event"] = """
                { "config": { "prize_bundle_ids": [
                    { "prize_bundle": { "bundle_id": "pack_1", "virtual_currencies": { "ST": 9 } },
                      "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } }
                ] } }
                """,
            ["album/catalog"] = $$"""
                { "items": [{ "id": "ticket_pack_1", "class": "PackTicket", "name": "Small pack", "data": {
                    "Id": "PackTicket", "PackId": "pack_1", "TickedID": "ticket_pack_1",
                    "Images": [{ "id": "currency_sprite", "image_url": "{{host.Find("40")}}" }]
                } }] }
                """
        });
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Level = 8;
            game.Server.Get<Actions>().Tell(player, new IslandCompleted(7));
        });
        game.ComeBackAt("2026-02-05T07:00:00Z");
        game.AnswerNews();

        // Waits until the last attempt to load the picture has failed.
        game.Run(30f);
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        var pictures = new TaskCompletionSource();
        host.IsReady = pictures.Task;
        game.MeetsSilence = true;
        foreach (string tab in (string[])[MenuTabConstants.ISLAND_TAB_NAME, MenuTabConstants.GAME_TAB_NAME, MenuTabConstants.ISLAND_TAB_NAME])
        {
            game.Click(game.Router.menuTabs.GetTab(tab)!);
            game.Run(0.7f);
        }
        Assert.DoesNotContain("islandRushRewardsV2", seen);

        pictures.SetResult();
        game.RunUntil(() => seen.Contains("islandRushRewardsV2"));
        game.MeetsSilence = false;
        game.AnswerNews();
        game.Run(3f);
        game.AnswerNews();
        Assert.Single(seen, "islandRushRewardsV2");
        Assert.Single(seen, "packPopup");
        game.AssertEqualBooks();
    }

    /// <summary>The third island brings a pack. The game ends before the server has heard that the player took it.</summary>
    [Fact]
    public void OpenTheirPackOnce()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(
            player => player.Level = 7, at: "2026-02-04T19:00:00Z", addFeatures: [typeof(KnownEvents)], wrapTransport: network.Wrap);
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            for (player.Level = 8; player.Level <= 10; player.Level++)
                game.Server.Get<Actions>().Tell(player, new IslandCompleted(player.Level - 1));
            player.Level = 10;
        });
        int packs = 0;
        game.ComeBackAt("2026-02-05T07:00:00Z");
        game.AnswerNews();
        network.RefusedPath = "/v2/rpc/StrikeWaitingPrizes";
        game.ExpectsErrors = true;
        Play();
        Assert.Equal(1, packs);

        network.RefusedPath = null;
        game.ExpectsErrors = false;
        game.ComeBackAt("2026-02-05T19:00:00Z");
        game.AnswerNews();
        Play();
        Assert.Equal(1, packs);
        game.AssertEqualBooks();

        void Play()
        {
            game.Router.popUps.OnPopupOpens += id => packs += id == "packPopup" ? 1 : 0;
            for (int bridge = 0; bridge < 3; bridge++)
            {
                game.Build();
                game.AnswerNews();
                game.Run(1f);
            }
        }
    }
}
