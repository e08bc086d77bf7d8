using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Raids;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

public class BoostersShould
{
    /// <summary>Each booster comes with a prize, is shown on the board, and ends with its time.</summary>
    [Fact]
    public void WorkFromThePrizeToTheEndOfTheirTime()
    {
        using var game = new PlayedBoard(player => player.Level = 5, steps: 100);
        int usualBets = Bets(game).Length;
        long usualPrice = Price(game);

        Win(game, "island_25_30m_bundle");
        Assert.Equal((long)(usualPrice * 0.75f), Price(game));
        int bet = game.Models.Game.bet.value;
        Win(game, "bet_mania_30m_bundle");
        Assert.True(Bets(game).Length > usualBets);

        // The new bet is announced even if it equals the old one.
        game.RunUntil(() => game.Host.Scenes.FindAll<TextPopup>().Any(popup => popup.text?.Text == $"x{bet}" && popup.SceneObject.IsActive));
        Win(game, "steal_x2_30m_bundle");
        Assert.Equal(2, game.Managers.Features.Get<SocialManager>().StealMultiplier);
        Assert.Equal(["IslandBoom", "IslandBoom_IslandPage", "StealCraze"], Stickers(game));

        // A second one of the same kind extends the time, and there is still one countdown.
        game.Run(600f);
        Win(game, "steal_x2_30m_bundle");
        Assert.Equal(
            ["IslandBoom 0", "BetMania 0", "StealCraze 0", "StealCraze 1"],
            game.Events.Where(sent => sent["event"] == "booster_received").Select(sent => $"{sent["booster_type"]} {sent["is_booster_active"]}"));

        game.Run(1_300f);
        Assert.Equal((usualPrice, usualBets), (Price(game), Bets(game).Length));
        Assert.Equal(["StealCraze"], Stickers(game));
        game.Run(1_800f);
        Assert.Empty(Stickers(game));
        Assert.Equal(1, game.Managers.Features.Get<SocialManager>().StealMultiplier);
        Assert.Equal(3, game.Events.Count(sent => sent["event"] == "booster_timesup"));
        game.AssertEqualBooks();
    }

    [Fact]
    public void ComeFromABar()
    {
        using var game = new PlayedBar();
        game.Model.CurrentMission.prize_bundle = new PrizeBundle { bundle_id = "steal_x2_30m_bundle" };
        game.Server.GivePrize(game.Player.GetPlayFabId(), "steal_x2_30m_bundle", "");
        Task grant = game.Bar.GrantGae(renewBar: true, 10);
        game.RunUntil(() => game.Claim != null);
        game.Run(1f);
        Assert.Contains(game.Claim!.prizepanel.SceneObject.GetAllBelow<Image>(), image => image.Picture == game.Host.Assets.GetPicture("StealCraze"));

        game.Grant(grant);
        Assert.Equal(["StealCraze"], Stickers(game));
    }

    /// <summary>While the booster runs, the bar shows it and counts points twice.</summary>
    [Fact]
    public void DoubleThePointsOfTheMissionBar()
    {
        using var game = new PlayedBoard(
            player => player.Level = 10, at: "2026-01-06T12:30:00Z", events: ["Gae"],
            content: new() { ["outcomes"] = """{ "first": ["gae_collectable_small", "gae_collectable_small"] }""" });
        GaeBar bar = game.Router.Find<GaeBar>("gaeBar")!;
        game.Build();
        game.Run(1f);
        Assert.Equal((5, 5), Points());

        Win(game, "bar_x2_30m_bundle");
        game.Run(1f);
        Assert.True(bar.GameBooster!.IsActive);
        game.Build();
        game.Run(1f);
        Assert.Equal((15, 15), Points());

        game.Click(bar.BoosterInfoButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [TimerPopup { SceneObject.IsActive: true }]);
        Assert.Equal("BarBreaker", game.Find<TimerPopup>().id);
        game.Run(1_800f);
        Assert.False(bar.GameBooster!.IsActive);
        game.AssertEqualBooks();

        (double Seen, int Stored) Points() => (
            bar.AmountCounter.Value,
            game.Server.Look(game.Player.GetPlayFabId(), player =>
                player.Read<TimedEvent.Stored<MissionBar.Progress>>("event", "Gae")!.State.Points));
    }

    /// <summary>A popup from a badge would lie over the raid to which the running turn leads.</summary>
    [Fact]
    public void OpenNothingDuringATurn()
    {
        using var game = new PlayedBoard(player => player.Level = 10, at: "2026-01-06T12:30:00Z", events: ["Gae"]);
        Win(game, "bar_x2_30m_bundle");
        Win(game, "steal_x2_30m_bundle");
        game.Run(1f);
        BoosterPackItem sticker = game.Host.Scenes.FindAll<BoosterPackItem>().Single(sticker => sticker.SceneObject.IsActiveInScene);

        game.Managers.UiEvents.AddBlocker(this);
        game.Click(sticker);
        game.Click(game.Router.Find<GaeBar>("gaeBar")!.BoosterInfoButton!);
        game.Run(1f);
        Assert.Empty(game.Router.popUps.OpenPopups);

        game.Managers.UiEvents.RemoveBlocker(this);
        game.Click(sticker);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [TimerPopup { id: "StealCraze" }]);
    }

    /// <summary>Without a bar no view shows the booster, and the next bar begins without it.</summary>
    [Fact]
    public void EndWithTheirTimeAlsoWhileThereIsNoBar()
    {
        using var game = new PlayedBoard(player => player.Level = 10, at: "2026-01-06T12:30:00Z", events: ["Trail"]);
        Win(game, "bar_x2_30m_bundle");
        Assert.DoesNotContain(game.Events, sent => sent["event"] == "booster_timesup");
        game.Run(1_850f);
        Assert.Single(game.Events, sent => sent["event"] == "booster_timesup");
        Assert.Null(game.Server.Look(game.Player.GetPlayFabId(), player => player.Read<Server.Boosters.Started>("booster", "BarBreaker")));
    }

    [Fact]
    public void NotComeBackWithTheNextBar()
    {
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 10;
                player.Write("booster", BoosterIds.BarBreaker, new Server.Boosters.Started(DateTimeOffset.Parse("2026-01-12T10:31:00Z"), 1_800));
            },
            at: "2026-01-12T10:58:00Z", events: ["Gae"]);
        GaeBar bar = game.Router.Find<GaeBar>("gaeBar")!;
        GAEEventManager gae = game.Managers.Features.Get<GAEEventManager>();
        Assert.True(bar.GameBooster!.IsActive);
        game.RunUntil(() => gae.Event == null, seconds: 150f);
        game.RunUntil(() => gae.Event != null, seconds: 4_000f);
        game.Run(1f);
        Assert.Equal((true, false), (bar.SceneObject.IsActiveInScene, bar.GameBooster.IsActive));
    }

    [Fact]
    public void SayHowStrongTheyAre()
    {
        using var game = new PlayedBoard(
            player => player.Level = 5, content: new() { ["boosters"] = """{ "StealCraze": { "effect": { "Multiplier": 3 } } }""" });
        Win(game, "steal_x2_30m_bundle");
        game.Click(game.Router.Find<StickerContainer>("gameBoosterContainer")!.GetStickers()
            .First(sticker => sticker.Id == "StealCraze").clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [TimerPopup { SceneObject.IsActive: true }]);
        Assert.Equal(
            ("Triple loot", "Each steal brings 3 times as many coins home."),
            (game.Find<TimerPopup>().title.Text, game.Find<TimerPopup>().explanation.Text));
    }

    /// <summary>The ring is full at the booster's start and empty at its end, however much time its ticket has brought.</summary>
    [Fact]
    public void ShowTheShareOfTheirTimeThatIsLeft()
    {
        using var game = new PlayedBoard(player =>
        {
            player.Level = 5;
            player.Write("booster", BoosterIds.StealCraze, new Server.Boosters.Started(player.Created.AddSeconds(-150), 600));
        });
        Sticker sticker = game.Router.Find<StickerContainer>("gameBoosterContainer")!.GetStickers().First(sticker => sticker.Id == "StealCraze");
        Assert.InRange(Ring(sticker), 0.7f, 0.78f);
        game.Click(sticker.clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [TimerPopup { SceneObject.IsActive: true }]);
        game.Run(1f);
        Assert.InRange(Ring(game.Find<TimerPopup>()), 0.7f, 0.78f);

        static float Ring(Component view) => view.SceneObject.GetAllBelow<Image>().Single(image => image.FillShape == FillShape.Clockwise).FillAmount;
    }

    /// <summary>The rest of the prize is paid even if the server refuses the booster.</summary>
    [Fact]
    public void LeaveTheRestOfAPrizeWhenTheServerRefusesThem()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap) { ExpectsErrors = true };
        network.RefusedPath = "/v2/rpc/SaveBooster";
        Win(game, "steal_x2_30m_bundle");
        Assert.Empty(Stickers(game));
        Assert.Contains(game.Errors, error => error.Contains("StealCraze"));

        network.RefusedPath = null;
        Win(game, "steal_x2_30m_bundle");
        Assert.Equal(["StealCraze"], Stickers(game));
    }

    /// <summary>The player has paid for the boosters, and can go on playing until they are loaded.</summary>
    [Fact]
    public void WorkFromTheNextTurnWhenTheyCouldNotBeFetched()
    {
        var network = new FaultyNetwork { RefusedPath = "/v2/rpc/FetchAllBoostersByType" };

        // The failed call is logged as an error during the start.
        using var game = new PlayedBoard(player => Begin(player, BoosterIds.StealCraze), wrapTransport: network.Wrap, expectsErrors: true);
        game.Run(2f);
        game.Build();
        game.Run(2f);
        Assert.Empty(Stickers(game));

        network.RefusedPath = null;
        game.Build();
        game.Run(2f);
        Assert.Equal(["StealCraze"], Stickers(game));
    }

    /// <summary>The remaining time is kept, and game and server use the same factors.</summary>
    [Fact]
    public void WorkAfterARestart()
    {
        using var game = new PlayedBoard(
            player =>
            {
                (player.Level, player.Balances["CN"]) = (5, 1_000_000);
                Begin(player, BoosterIds.IslandBoom, BoosterIds.BetMania, BoosterIds.StealCraze);
            },
            device => device.SetInt(BetManager.BET_UNLOCKED_KEY, 1), steps: 100);
        Assert.Equal(["IslandBoom", "IslandBoom_IslandPage", "StealCraze"], Stickers(game));

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => game.Router.islandPage.itemPopUp.currentSelectedItem != null);
        game.Run(0.5f);
        game.Click(game.Host.Scenes.FindAll<BoosterPackItem>().Single(sticker => sticker.Id == "IslandBoom_IslandPage"));
        game.RunUntil(() => game.Router.popUps.FindShown<TimerPopup>() != null);
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown()!.FindWayOut()!);
        game.Run(1f);
        game.Click(game.Router.islandPage.itemPopUp.buyButton);
        game.Run(3f);
        game.AssertEqualBooks();
        long paid = 1_000_000 - game.Player.GetCoins();
        Assert.True(paid > 0);
        Assert.Equal($"{paid}", game.Events.Single(sent => sent["event"] == "build_clicked")["item_CN_cost"]);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        for (int i = 0; i < 6; i++)
        {
            game.Click(game.Router.betButton);
            game.Run(0.3f);
        }

        Assert.Equal(30, game.Models.Game.bet.value);
        game.Run(3f);
        game.Build();
        game.Run(1f);
        game.AssertEqualBooks();

        // While the booster runs, the highest bet is the booster's own.
        Assert.Equal(game.Router.betButton.boosted, game.Router.betButton.background.Picture);
    }

    [Fact]
    public void DoubleTheCoinsOfASteal()
    {
        using var game = new RaidingBoard(raids: 2);
        Win(game, "steal_x2_30m_bundle");
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        long before = game.Player.GetCoins();
        double shown = steal.score.counter.Value;
        game.GoHome(steal);
        Assert.Equal(shown, game.Player.GetCoins() - before);
        game.AssertEqualBooks();
    }

    [Fact]
    public void RestInLiteMode()
    {
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 5;
                Begin(player, BoosterIds.IslandBoom, BoosterIds.BetMania, BoosterIds.StealCraze);
            },
            device => device.SetInt("hasSeenLiteMode", 1), steps: 0);
        long price = Price(game);
        string table = string.Join(' ', Bets(game));
        game.Await(game.Managers.LiteMode.EnterLiteMode());
        Assert.True(Price(game) > price);
        Assert.Empty(Stickers(game));
        Assert.Equal(1, game.Managers.Features.Get<SocialManager>().StealMultiplier);

        game.Click(game.Router.exitLiteModeBadge);
        game.Run(3f);
        Assert.Equal(price, Price(game));
        Assert.Equal(table, string.Join(' ', Bets(game)));
        Assert.Equal(["IslandBoom", "IslandBoom_IslandPage", "StealCraze"], Stickers(game));
        game.AssertEqualBooks();
    }

    /// <summary>The line is slow while the discount ends, so the server takes the usual price.</summary>
    [Fact]
    public void LeaveNoPurchaseAtAnOldPrice()
    {
        using var game = new PlayedBoard(
            player =>
            {
                (player.Level, player.Balances["CN"]) = (5, 1_000_000);

                // The discount lasts 20 s by the game's clock. Other clocks are ahead of it on a busy machine, where the start takes longer.
                player.Write("booster", BoosterIds.IslandBoom, new Server.Boosters.Started(player.Created.AddSeconds(-1_780), 1_800));
            },
            hasCable: true);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => game.Router.islandPage.itemPopUp.currentSelectedItem != null);
        game.Run(0.5f);
        long price = Price(game);

        // Before and after this, the clock waits for answers, however long they take.
        game.MeetsSilence = game.ExpectsErrors = true;
        var line = new TaskCompletionSource();
        game.Cable!.Pause = line.Task;
        game.Click(game.Router.islandPage.itemPopUp.buyButton);
        game.RunUntil(() => Price(game) > price);
        game.Run(6f);

        line.SetResult();
        game.MeetsSilence = false;
        game.Run(5f);
        game.ExpectsErrors = false;
        game.AssertEqualBooks();
        Assert.Equal(1_000_000 - Price(game), game.Player.GetCoins());
    }

    /// <summary>The server has begun the discount, and the game hasn't heard of it yet: the price that the player sees counts.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LowerNoPriceBeforeThePlayerSeesIt(bool isBuildAll)
    {
        // Enough for a few buildings, and not for the island.
        const long COINS = 100_000;
        using var game = new PlayedBoard(player => (player.Level, player.Balances["CN"]) = (5, COINS));
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => game.Router.islandPage.itemPopUp.currentSelectedItem != null);
        game.Run(0.5f);
        game.Server.Change(game.Player.GetPlayFabId(), player => Begin(player, BoosterIds.IslandBoom));
        game.Click(isBuildAll ? game.Router.islandPage.buildAllButton.button : game.Router.islandPage.itemPopUp.buyButton);
        game.Run(3f);
        Assert.NotEqual(COINS, game.Player.GetCoins());
        game.AssertEqualBooks();
    }

    /// <summary>Starts boosters as if their tickets had been won ten minutes ago.</summary>
    private static void Begin(PlayerSession player, params string[] boosters)
    {
        foreach (string booster in boosters)
            player.Write("booster", booster, new Server.Boosters.Started(HeadlessGame.Today.GetUtcNow().AddMinutes(-10), 1_800));
    }

    private static void Win(PlayedBoard game, string item)
    {
        game.Server.GivePrize(game.Player.GetPlayFabId(), item, "");
        game.Await(game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find(item)!, "", RewardGainSource.Gae, source: "gae"));
    }

    private static int[] Bets(PlayedBoard game) => game.Models.Game.bet.GetPossibleBets(game.Player.GetSteps());

    private static long Price(PlayedBoard game) => game.Player.island!.GetPrice(game.Player.island.IslandItems[0]);

    private static IEnumerable<string> Stickers(PlayedBoard game) => game.Host.Scenes.FindAll<BoosterPackItem>()
        .Where(sticker => sticker.SceneObject.IsActive).Select(sticker => sticker.Id).Order();
}
