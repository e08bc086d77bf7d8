using System.Net;
using System.Text.Json.Nodes;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Islands;

/// <summary>Builds an island through the real page, against the real server.</summary>
public sealed class IslandPageShould : IDisposable
{
    private const long PLENTY = 10_000_000;

    private readonly FaultyNetwork network = new();
    private readonly StartedServer server = new(HeadlessGame.Today);

    public void Dispose() => server.Dispose();

    [Fact]
    public void LeadFromTheFirstBuildingToTheNextIsland()
    {
        using PlayedIsland game = Open(PLENTY);

        game.Buy();
        game.AssertEqualBooks();
        game.RunUntil(() => game.Items[0].IsIntact);

        // Pressing a finished building shows its name.
        string name = game.Player.island!.IslandItems[0].Name;
        game.Run(0.5f);
        game.Click(game.Items[0].button);
        game.Run(0.5f);
        Assert.Contains(game.Items[0].SceneObject.GetAllBelow<Label>(), label => label.Text == name && label.SceneObject.IsActiveInScene);

        // Any building can be chosen; the panel then offers that one.
        game.Run(0.5f);
        game.Click(game.Items[2].button);
        Assert.Equal(game.Items[2], game.Page.itemPopUp.currentSelectedItem);
        game.Buy();
        game.RunUntil(() => game.Items[2].IsIntact);
        game.AssertEqualBooks();

        game.Run(0.5f);
        game.Click(game.Page.buildAllButton.button);
        game.CollectReward();
        game.AssertEqualBooks();

        game.Click(game.Page.continueBtn);
        game.RunUntil(() => game.Page.currentIsland?.Items[0].Id == "island_2_item_1");
        game.Run(2f);
        Assert.Equal(2, game.Player.Level);
        Assert.Equal("game", game.Router.menuTabs.GetCurrentTab()!.id);
        game.AssertEqualBooks();

        // On this island, one press buys all buildings.
        game.PressOnUntil(() => game.Page.currentIsland?.Items[0].Id == "island_3_item_1");
        Assert.Equal(3, game.Player.Level);
    }

    [Fact]
    public void BuyOnceHoweverOftenItIsTapped()
    {
        using PlayedIsland game = Open(PLENTY);
        long price = game.Player.island!.IslandItems[0].CoinPrice;

        game.Buy();
        game.Page.itemPopUp.buyButton.Click();
        game.Page.itemPopUp.buyButton.Click();

        game.AssertEqualBooks();
        Assert.Equal(PLENTY - price, game.Player.GetCoins());
        Assert.Single(game.Player.island.PlayerIslandItems);
    }

    /// <summary>Another device has spent the coins meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ShowTheServersBuildingsAfterARefusal(bool isBuildAll)
    {
        using PlayedIsland game = Open(PLENTY);
        int offers = 0;
        game.Page.buildAllButton.OnShow.Add(() => offers++);
        server.Change(game.Player.GetPlayFabId(), player => player.Balances["CN"] = 10);
        game.ExpectsErrors = true;

        if (isBuildAll)
            game.Click(game.Page.buildAllButton.button);
        else
            game.Buy();

        bool isTold = false;
        game.RunUntil(() =>
        {
            isTold |= game.Host.Scenes.FindAll<Label>().Any(label => label.Text == "Not built yet");
            return game.Player.GetCoins() == 10;
        });
        Assert.Equal(!isBuildAll, isTold);
        game.AssertEqualBooks();
        Assert.Empty(game.Player.island!.PlayerIslandItems);
        Assert.All(game.Items, item => Assert.False(item.IsReady || item.isBuilding));
        Assert.Equal(0, offers);
    }

    /// <summary>
    /// The button to the next island appears at once, but the server's answer to the last purchase takes longer than the building.
    /// </summary>
    [Fact]
    public void HideTheButtonToTheNextIslandAfterALateRefusal()
    {
        using PlayedIsland game = Open(PLENTY);
        BuildAllButOne(game);
        game.AssertEqualBooks();
        server.Change(game.Player.GetPlayFabId(), player => player.Balances["CN"] = 10);
        bool isReachable = false;
        network.Answer = request => IsPurchase(request) && !isReachable ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError) : null;
        game.ExpectsErrors = true;
        game.Buy();
        game.RunUntil(() => game.Page.continueBtn.SceneObject.IsActiveInScene);
        isReachable = true;
        game.RunUntil(() => !game.Page.continueBtn.SceneObject.IsActiveInScene);
        Assert.Equal(10, game.Player.GetCoins());
    }

    /// <summary>The server has sold all buildings, but the game doesn't hear of it until the connection is back.</summary>
    [Fact]
    public void PayOnceWhenAnAnswerIsLost()
    {
        using var cable = new NetworkCable(server.Address.Port);
        using PlayedIsland game = Open(PLENTY, cable);
        int built = 0;
        game.Find<GameManager>().Managers!.PlayerActions.OnPlayerAction +=
            action => built += action.Type == PlayerActionType.BUILD ? (int)action.Amount : 0;

        // The purchase's answer has to be the first that is lost.
        game.Run(1f);
        cable.LosesAnswers = true;
        game.Click(game.Page.buildAllButton.button);

        // Running a frame would wait for the answer.
        SpinWait.SpinUntil(() => cable.Lost > 0, TimeSpan.FromSeconds(20));
        cable.LosesAnswers = false;
        cable.Cut();

        game.CollectReward();
        game.AssertEqualBooks();
        Assert.Equal(game.Items.Count, built);
    }

    [Fact]
    public void RepairABuildingThatARaidHasBroken()
    {
        using (PlayedIsland before = Open(PLENTY))
        {
            before.Buy();
            before.RunUntil(() => before.Items[0].IsIntact);
            before.AssertEqualBooks();
            ChangeBuildings(before, buildings => buildings["island_1_item_1"]["IsBroken"] = true);
        }

        using PlayedIsland game = Open();
        Assert.True(game.Items[0].isBroken);
        Assert.Equal(game.Items[0], game.Page.itemPopUp.currentSelectedItem);
        game.Click(game.Page.itemPopUp.repairButton);
        game.RunUntil(() => game.Items[0].IsIntact);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// Only the answer to the first repair was lost. Whoever repairs again after another raid doesn't get that answer, whether the game has heard of the
    /// raid or has read the island anew.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BeRepairedAgainWhileTheLastRepairIsOpen(bool isTold)
    {
        const string HOUSE = "island_1_item_1";
        using var game = new PlayedBoard(
            player =>
            {
                player.Balances["CN"] = PLENTY;
                player.Write("island", "island_1", new Dictionary<string, object> { [HOUSE] = new { Start = DateTimeOffset.UnixEpoch, IsBuilt = true } });
            }, at: "2026-01-06T10:00:00Z", events: [], wrapTransport: network.Wrap, expectsErrors: true);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1.5f);
        Ombrix.IslandItem house = game.Router.islandPage.FindIslandItem(HOUSE)!;

        Break();
        network.FailOver("FixIslandItem", isCarriedOut: true, canSay: false);
        game.Click(game.Router.islandPage.itemPopUp.repairButton);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == OnItsWayLayout.ID, 60f);
        network.Mend();
        game.Run(1f);
        game.Click(game.Router.popUps.FindShown()!.actionButton!);
        game.RunUntil(() => house.IsIntact);

        Break();
        game.Click(game.Router.islandPage.itemPopUp.repairButton);
        game.RunUntil(() => house.IsIntact);
        game.Run(1f);
        Assert.False(game.Server.Look(
            game.Player.GetPlayFabId(), player => (bool)player.Read<Dictionary<string, JsonObject>>("island", "island_1")![HOUSE]["IsBroken"]!));
        game.AssertEqualBooks();

        void Break()
        {
            game.Server.Change(game.Player.GetPlayFabId(), player => player.Write("island", "island_1", new Dictionary<string, object>
            {
                [HOUSE] = new { Start = DateTimeOffset.UnixEpoch, IsBuilt = true, IsBroken = true }
            }));
            if (isTold)
            {
                game.Player.island!.FindPlayerItem(HOUSE)!.BreakItem(null, null);
                game.Router.islandPage.RefreshItems(game.Managers.Islands.GetPlayerIslandItemList());
            }
            else
            {
                game.Await(game.Managers.Islands.ReadAgain());
            }

            game.Run(1f);
            house.SelectItem();
            game.Run(1f);
        }
    }

    /// <summary>The player has gone on on another device, of which the game hears when a building is bought.</summary>
    [Fact]
    public void BeLeftAloneWhenTheLoginHasEnded()
    {
        using PlayedIsland game = Open(PLENTY);
        game.ExpectsErrors = true;
        network.Answer = request => request.RequestUri!.AbsolutePath == "/v2/rpc/PurchaseAndBuildItem"
            ? FaultyNetwork.Reply(HttpStatusCode.Unauthorized, """{"code":16,"message":"Missing or invalid token"}""") : null;
        game.Buy();
        game.RunUntil(() => game.Host.Scenes.FindByName("sessionRevokedPopup") != null);
        game.Run(20f);
        int errors = game.Errors.Count;
        game.Run(60f);
        Assert.Empty(game.Errors.Skip(errors));
    }

    /// <summary>The game was closed while the last building was under construction, and hasn't reported any of it.</summary>
    [Fact]
    public void BeCompletedAfterARestart()
    {
        using (PlayedIsland first = Open(PLENTY))
        {
            first.Buy();
            first.RunUntilIdle();
            Assert.True(first.Items[0].isBuilding);
            ChangeBuildings(first, buildings =>
            {
                foreach (Ombrix.IslandItem item in first.Items.Skip(1))
                    buildings[item.Id] = new JsonObject { ["Start"] = buildings["island_1_item_1"]["Start"]!.DeepClone(), ["IsBuilt"] = true };
            });
        }

        using PlayedIsland second = Open();
        second.CollectReward();
        second.Click(second.Page.continueBtn);
        second.RunUntil(() => second.Player.Level == 2 && second.Page.currentIsland?.Items[0].Id == "island_2_item_1");
        second.Run(2f);
        second.AssertEqualBooks();
    }

    /// <summary>The game had to report the last building again while the island already waited for its completion.</summary>
    [Fact]
    public void BeCompletedOnceHoweverOftenItIsAnnounced()
    {
        using PlayedIsland game = Open(PLENTY);
        game.Click(game.Page.buildAllButton.button);
        game.Page.OnIslandCompleted.Add(AnnounceAgain);

        game.CollectReward();
        Badge buildings = game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!.badge!;
        Assert.False(buildings.IsShown);

        game.Click(game.Page.continueBtn);
        game.RunUntil(() => game.Page.currentIsland?.Items[0].Id == "island_2_item_1");
        game.Run(2f);
        Assert.Equal(2, game.Player.Level);
        Assert.True(buildings.IsShown);
        game.AssertEqualBooks();

        void AnnounceAgain()
        {
            game.Page.OnIslandCompleted.Remove(AnnounceAgain);
            game.Page.OnIslandCompleted.Raise();
        }
    }

    /// <summary>
    /// The button to the next island appears as soon as everything is built, but the server hasn't heard of the last building yet.
    /// </summary>
    [Fact]
    public void GiveItsRewardBeforeThePlayerGoesOn()
    {
        using PlayedIsland game = Open(PLENTY);
        BuildAllButOne(game);
        bool isReachable = false;
        network.Answer = request => IsReport(request) && !isReachable ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError) : null;
        game.ExpectsErrors = true;
        game.Buy();
        game.RunUntil(() => game.Items[4].IsIntact);
        game.Run(0.5f);
        game.Click(game.Page.continueBtn);
        isReachable = true;

        game.CollectReward();
        game.RunUntil(() => game.Page.currentIsland?.Items[0].Id == "island_2_item_1");
        game.Run(2f);
        game.AssertEqualBooks();
    }

    /// <summary>The game reads its balances while the reward waits, so the reward is in them already.</summary>
    [Fact]
    public void GiveItsRewardOnce()
    {
        using PlayedIsland game = Open(PLENTY);
        BuildAllButOne(game);
        game.Buy();
        game.RunUntil(() => server.Look(game.Player.GetPlayFabId(), player => player.Level) == 2);
        game.Await(game.Player.LoadVirtualCurrencies());

        game.CollectReward();
        game.AssertEqualBooks();
    }

    [Fact]
    public void RepeatAReportWithPausesWhenTheServerDisagrees()
    {
        using PlayedIsland game = Open(PLENTY);
        int reports = 0;
        network.Answer = request =>
        {
            if (!IsReport(request))
                return null;

            reports++;
            return FaultyNetwork.Reply(HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""");
        };
        game.ExpectsErrors = true;
        game.Buy();
        game.RunUntil(() => reports == 1);
        game.Run(8f);
        Assert.Equal(2, reports);

        network.Answer = _ => null;
        game.RunUntil(() => game.Player.island!.PlayerIslandItems is [{ Completed: true }]);
    }

    /// <summary>The server refuses the report of a building while the others are being bought.</summary>
    [Fact]
    public void GoOnAfterARefusalDuringAPurchaseOfSeveral()
    {
        using PlayedIsland game = Open(PLENTY);
        game.Buy();
        game.Run(0.5f);
        bool isRefused = false;
        network.Answer = request => isRefused ? null
            : IsReport(request) && (isRefused = true) ? FaultyNetwork.Reply(HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""")
            : FaultyNetwork.Reply(HttpStatusCode.InternalServerError);
        game.ExpectsErrors = true;
        game.Click(game.Items[1].button);
        game.Run(0.5f);
        game.Click(game.Page.buildAllButton.button);

        game.CollectReward();
        game.AssertEqualBooks();
        Assert.True(isRefused);
    }

    /// <summary>On the fairground, tents cover the last two plots. The player can afford neither of them.</summary>
    [Fact]
    public void OfferTheBuildingWhoseSignIsPressed()
    {
        using var game = new PlayedBoard(player =>
        {
            player.Level = 7;
            player.Write("island", "island_7", Enumerable.Range(1, 4).ToDictionary(
                place => $"island_7_item_{place}", place => new { Start = player.Created, IsBuilt = place < 4, IsBroken = place == 1 }));
        }, events: [], content: new() { ["islands"] = """{ "buildSeconds": { "1": [1800] } }""" });
        IslandPage page = game.Router.islandPage;
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1f);
        page.currentIsland!.Items[0].OnAttackerTapped.Add(() => Assert.Fail("The tools don't ask who broke the building."));
        foreach (int place in (int[])[1, 5, 6])
        {
            page.Deselect();
            game.Run(1f);
            game.Click(FindSign(place));
            game.Click(FindSign(place));
            Assert.Equal(place, page.itemPopUp.currentSelectedItem?.Number);
        }

        // Nothing can be done with the time of a growing building, so a press there reaches the building itself.
        Assert.False(game.Host.Input.IsOverCanvas(FindSign(4).Transform.WindowPoint));

        Image FindSign(int place) =>
            page.currentIsland.Items[place - 1].SceneObject.GetAllBelow<Image>().First(sign => sign.SceneObject.IsActiveInScene);
    }

    /// <summary>A second press asks who has broken the selected building, but a double click only selects it.</summary>
    [Theory]
    [InlineData(0.2f, false)]
    [InlineData(0.6f, true)]
    public void TakeADoubleClickOnABrokenBuildingForOne(float pause, bool asks)
    {
        using var game = new PlayedBoard(player =>
        {
            player.Level = 7;
            player.Write("island", "island_7", new Dictionary<string, object>
            {
                ["island_7_item_1"] = new { Start = player.Created, IsBuilt = true, IsBroken = true }
            });
        }, events: []);
        IslandPage page = game.Router.islandPage;
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1f);
        page.Deselect();
        game.Run(1f);

        bool hasAsked = false;
        Ombrix.IslandItem broken = page.currentIsland!.Items[0];
        broken.OnAttackerTapped.Add(() => hasAsked = true);
        game.Click(broken.button);
        game.Run(pause);
        game.Tap();
        game.Run(0.2f);
        Assert.Equal(broken, page.itemPopUp.currentSelectedItem);
        Assert.Equal(asks, hasAsked);
    }

    /// <summary>"Mushroom Patch", and a hut for 140,000,000.</summary>
    [Theory]
    [InlineData(23, 2)]
    [InlineData(21, 3)]
    public void HaveRoomForLongNamesAndHighPrices(int level, int place)
    {
        using var game = new PlayedBoard(player => player.Level = level);
        IslandPage page = game.Router.islandPage;
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1f);
        game.Click(page.currentIsland!.Items[place - 1].button);
        game.Run(1f);
        ItemPopUp panel = page.itemPopUp;
        (float left, float right) = GetSides(panel.buyButton.Rect);
        (float priceLeft, float priceRight) = GetSides(panel.price.Rect);
        Assert.True(GetSides(panel.title.Rect).Right < left);

        // The button's background must be visible on both sides of the price.
        float margin = 0.02f * (right - left);
        Assert.True(left + margin < priceLeft && priceRight < right - margin);

        // Two lines are higher than one at full size.
        Assert.True(panel.price.Rect.Size.Y < 1.5f * panel.price.Style.Size, $"{panel.price.Text} stands in two lines.");

        static (float Left, float Right) GetSides(Rect rect) => (rect.Corners.Min(corner => corner.X), rect.Corners.Max(corner => corner.X));
    }

    [Fact]
    public void SayThatMoreIsOnItsWayAfterTheLastIsland()
    {
        using var game = new PlayedBoard(player => player.Level = 30);
        Assert.Equal("Coming soon", game.Router.islandPage.islandNameText.Text);

        game.Click(game.Router.mainMenu.menuButton);
        Assert.Equal("Coming soon", game.Router.mainMenu.panel.levelName.Text);
    }

    [Fact]
    public void OpenTheMapFromItsNameInTheMenu()
    {
        using var game = new PlayedBoard(player => player.Level = 3);
        game.Click(game.Router.mainMenu.menuButton);
        game.Run(1f);
        game.Click(game.Router.mainMenu.panel.levelName.SceneObject.GetAbove<Button>()!);
        game.Run(1f);
        Assert.True(game.Router.islandsMap.stage.SceneObject.IsActiveInScene);
    }

    [Theory]
    [InlineData(29, false)]
    [InlineData(30, true)]
    public void LeadFromTheLastIslandBackToTheEarlierOnes(int level, bool isLast)
    {
        using var game = new PlayedBoard(player => player.Level = level);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1f);
        Component outlook = game.Router.islandPage.outlook;
        Assert.Equal(isLast, outlook.SceneObject.IsActiveInScene);
        if (!isLast)
            return;

        game.Click(outlook.SceneObject.GetAllBelow<Button>().Single());
        game.Run(1f);
        Assert.True(game.Router.islandsMap.stage.SceneObject.IsActiveInScene);
    }

    /// <summary>The player may go on building bridges, and go to the next island later. Each treasure is paid once.</summary>
    [Fact]
    public void LeaveTheBoardPlayableWhenItIsComplete()
    {
        using var game = new PlayedBoard(player => player.Balances["CN"] = 60_000);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1.5f);
        game.Click(game.Router.islandPage.buildAllButton.button);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [RewardClaimPopup { SceneObject.IsActiveInScene: true }, ..]);
        game.Run(1.5f);
        game.Click(((RewardClaimPopup)game.Router.popUps.OpenPopups[0]).claim);
        game.Run(3f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1.5f);

        for (int turn = 0; turn < 8; turn++)
        {
            game.Build();
            game.Run(1f);
            game.AssertEqualBooks();
        }
    }

    /// <summary>The server fails over buying one building or all. What the game says then still holds at the next start.</summary>
    [Theory]
    [InlineData(false, false, true, "errorPopup", 0)]
    [InlineData(false, true, true, null, 1)]
    [InlineData(false, false, false, OnItsWayLayout.ID, 1)]
    [InlineData(true, false, true, "errorPopup", 0)]
    [InlineData(true, true, true, null, 5)]
    [InlineData(true, false, false, OnItsWayLayout.ID, 5)]
    public void HaveWhatTheGameSays(bool isBulk, bool isCarriedOut, bool canSay, string? said, int buildings)
    {
        using var game = new PlayedBoard(
            player => player.Balances["CN"] = 60_000, at: "2026-01-06T10:00:00Z", events: [], wrapTransport: network.Wrap, expectsErrors: true);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1.5f);
        IslandPage page = game.Router.islandPage;
        string call = isBulk ? "PurchaseAndBuildItems" : "PurchaseAndBuildItem";
        network.FailOver(call, isCarriedOut, canSay);
        HashSet<string> seen = [];
        game.Click(isBulk ? page.buildAllButton.button : page.itemPopUp.buyButton);
        double start = game.Host.Clock.RealTime;
        game.RunUntil(() =>
        {
            if (game.Router.popUps.FindShown() is { } shown)
                seen.Add(shown.id);
            return game.Host.Clock.RealTime - start > 40d;
        }, 60f);
        string[] notes = ["errorPopup", OnItsWayLayout.ID];
        Assert.Equal(said == null ? [] : [said], notes.Where(seen.Contains));

        network.Mend();
        game.ComeBackAt("2026-01-06T18:00:00Z");
        string id = game.Player.GetPlayFabId();

        // Whoever has built everything may be on the next island by then.
        Assert.Equal(buildings, game.Server.Look(
            id, player => player.Level > 1 ? 5 : player.Read<Dictionary<string, JsonObject>>("island", "island_1")?.Count ?? 0));
        game.AnswerNews();
        game.AssertEqualBooks();
    }

    /// <summary>After more than a day, the server can't say any more whether it has built them.</summary>
    [Theory]
    [InlineData("2026-01-06T18:00:00Z", RefusedGoodsLayout.ID)]
    [InlineData("2026-01-07T11:00:00Z", UnknownEndLayout.ID)]
    public void SayAtTheNextStartThatBuildingsOnTheirWayHaventCome(string back, string said)
    {
        using var game = new PlayedBoard(
            player => player.Balances["CN"] = 60_000, at: "2026-01-06T10:00:00Z", events: [], wrapTransport: network.Wrap, expectsErrors: true);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1.5f);
        network.FailOver("PurchaseAndBuildItems", isCarriedOut: false, canSay: false);
        game.Click(game.Router.islandPage.buildAllButton.button);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == OnItsWayLayout.ID, 60f);
        network.Mend();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["CN"] = 7);

        game.ComeBackAt(back);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == said, 30f);
        Assert.Equal(7, game.Player.GetCurrency("CN"));
    }

    /// <summary>A building keeps its price in reports, also when the discount has ended.</summary>
    [Fact]
    public void ReportWhatWasPaid()
    {
        using var game = new PlayedBoard(player =>
        {
            player.Level = 4;
            player.Balances["CN"] = PLENTY;
            player.Write("booster", BoosterIds.IslandBoom, new Server.Boosters.Started(player.Created, 1_800));
        });
        game.CloseNews();
        Tolvik.Island island = game.Player.island!;
        Assert.NotEqual(0f, island.Discount);
        long price = island.GetPrice(island.IslandItems[0]), total = price + island.IslandItems.Skip(1).Sum(item => item.CoinPrice);
        Assert.NotEqual(price, island.IslandItems[0].CoinPrice);
        game.Await(island.PurchaseAllIslandItems([island.IslandItems[0]], "a button"));

        island.Discount = 0f;
        island.SendItemCompletedEvent(island.IslandItems[0].Id, "a button");
        game.Run(1f);
        Assert.All(
            game.Events.Where(sent => sent["event"] == "item_completed").TakeLast(2),
            sent => Assert.Equal(($"{price}", $"{total}"), (sent["item_CN_cost"], sent["island_total_price"])));
    }

    private static bool IsPurchase(HttpRequestMessage request) =>
        request.RequestUri!.AbsolutePath.EndsWith("/PurchaseAndBuildItem", StringComparison.Ordinal);

    private static bool IsReport(HttpRequestMessage request) =>
        request.RequestUri!.AbsolutePath.EndsWith("/CompleteIslandItemBuild", StringComparison.Ordinal);

    private static void BuildAllButOne(PlayedIsland game)
    {
        foreach (Ombrix.IslandItem item in game.Items.SkipLast(1))
        {
            game.Buy();
            game.RunUntil(() => item.IsIntact);
        }
    }

    private PlayedIsland Open(long? coins = null, NetworkCable? cable = null)
    {
        var game = new PlayedIsland(server, cable?.Port ?? server.Address.Port);
        game.Config.WrapTransport = network.Wrap;
        game.Enter();
        if (coins is { } amount)
            game.Give(amount);
        return game;
    }

    private void ChangeBuildings(PlayedIsland game, Action<Dictionary<string, JsonObject>> change) =>
        server.Change(game.Player.GetPlayFabId(), player =>
        {
            var buildings = player.Read<Dictionary<string, JsonObject>>("island", "island_1")!;
            change(buildings);
            player.Write("island", "island_1", buildings);
        });
}
