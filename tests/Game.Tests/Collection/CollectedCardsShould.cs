using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using BoardCards = Kestrane.Server.BoardCards;
using CardBook = Kestrane.Server.CardBook;
using CardCopies = Kestrane.Server.CardCopies;
using CardGains = Kestrane.Server.CardGains;
using EventCalendar = Kestrane.Server.EventCalendar;
using Friendships = Kestrane.Server.Friendships;
using Neighbours = Kestrane.Server.Neighbours;
using OwnedItem = Kestrane.Server.OwnedItem;
using PlayerSession = Kestrane.Server.PlayerSession;
using TradeInbox = Kestrane.Server.TradeInbox;
using WaitingPrizes = Kestrane.Server.WaitingPrizes;

namespace Kestrane.Tests.Collection;

/// <summary>Game and server have the same balances after each card, whatever it has led to.</summary>
public class CollectedCardsShould
{
    [Theory]
    [InlineData(5, true)]
    [InlineData(6, false)]
    public void HaveAPadlockOnTheirTabUntilThereIsAnAlbum(int level, bool isLocked)
    {
        using var game = new PlayedBoard(player => player.Level = level);
        Assert.Equal(isLocked, game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.IsLocked);
    }

    [Fact]
    public void ComeFromPillarsWithTheRestOfTheBet()
    {
        using var game = new CollectorsBoard(null, "card_104_9_bundle", "card_104_9_bundle", "card_110_3_bundle");
        (long stars, long blueStars) = (game.Player.GetStars(), game.Player.GetBlueStars());
        game.Models.Game.bet.Increase(game.Player.GetSteps(), isBoosterActive: false);
        string rest = $"{game.Models.Game.bet.value - 1}";

        for (int card = 0; card < 3; card++)
            game.Win();

        Assert.NotEqual("0", rest);
        Assert.All(game.Events.Where(sent => sent["event"] == "step"), sent => Assert.Equal(rest, sent["reward_ST"]));

        Assert.Equal((2, 1), (game.Cards.GetCardById("card_104_9").Count, game.Cards.GetCardById("card_110_3").Count));
        Assert.Equal((stars + 5 + 1, blueStars + 5), (game.Player.GetStars(), game.Player.GetBlueStars()));
        Assert.Contains("collectingCard", game.Seen);
    }

    [Fact]
    public void BeCountedAsNewUntilTheirSetIsOpened()
    {
        using var game = new CollectorsBoard(null, "card_104_9_bundle");
        game.Win();
        Badge mark = game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.badge!;
        Assert.True(mark.IsShown);

        game.OpenAlbum();
        game.Click(game.Host.Scenes.FindAll<SetOfCollection>().Single(set => set.setId == "set_104").setOfCollectionButton!);
        game.RunUntil(() => !mark.IsShown);
    }

    [Fact]
    public void BringAllTheirsAfterATurnThatWasRefused()
    {
        var network = new FaultyNetwork();
        using var game = new CollectorsBoard(network, null, "card_104_9_bundle", "card_104_9_bundle") { ExpectsErrors = true };
        (long stars, long blueStars) = (game.Player.GetStars(), game.Player.GetBlueStars());
        network.RefusedPath = "/v2/rpc/ProcessTurn";
        game.Win();
        Assert.Equal(0, game.Cards.GetCardById("card_104_9").Count);

        network.RefusedPath = null;
        game.Win();
        game.Win();
        Assert.Equal(2, game.Cards.GetCardById("card_104_9").Count);
        Assert.Equal((stars + 5, blueStars + 5), (game.Player.GetStars(), game.Player.GetBlueStars()));
        Assert.Equal(2, game.Seen.Count(popup => popup == "collectingCard"));
    }

    /// <summary>The server has given the last card and paid for the album, but the game couldn't read the answer.</summary>
    [Fact]
    public void FillTheAlbumOnceWhenTheAnswerIsUnreadable()
    {
        var network = new FaultyNetwork();
        using var game = new CollectorsBoard(network, CollectorsBoard.Almost("card_109_9"), "card_109_9_bundle", "card_101_9_bundle")
        {
            ExpectsErrors = true,
        };
        network.GarblesAnswer = request => request.RequestUri!.AbsolutePath == "/v2/rpc/ProcessTurn";
        game.Win();
        network.GarblesAnswer = _ => false;
        game.Win();
        Assert.Equal((1, 2), (game.Cards.GetCardById("card_109_9").Count, game.Cards.GetCardById("card_101_9").Count));
        Assert.DoesNotContain("albumComplete", game.Seen);
    }

    [Fact]
    public void ComeInPacksFromPrizes()
    {
        using var game = new CollectorsBoard();
        foreach (string pack in (string[])["pack_1", "pack_2", "pack_3", "pack_3"])
            game.WinPrize(pack);

        // The first set may be full by chance, which brings another small pack.
        int more = game.Seen.Count(popup => popup == "packPopup") - 4;
        Assert.InRange(more, 0, 1);
        Assert.Equal(24 + more * 3, game.Cards.Cards.Sum(card => card.Count));
    }

    /// <summary>A full set brings a pack while another one is still waiting to be opened.</summary>
    [Fact]
    public void BeShownPackByPack()
    {
        using var game = new CollectorsBoard();
        List<int> shown = [];
        var popup = (ChestRewardPopup)game.Await(game.Router.popUps.FindAsync("packPopup"))!;
        popup.OnBeginShowingRewards += () => shown.Add(popup.SceneObject.GetAllBelow<CardItem>().Count());
        foreach (string pack in (string[])["pack_1", "pack_2"])
        {
            game.Server.GivePrize(game.Player.GetPlayFabId(), pack, "");
            game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find(pack)!, "", RewardGainSource.Gae).Forget("Paying a prize");
        }

        game.TakeAll();

        Assert.Equal([3, 5], shown.Order());
        game.AssertEqualBooks();
    }

    /// <summary>
    /// A new card comes twice, beside one of which the player has four. They haven't opened the album since they got the first of those, so
    /// it counts as new there.
    /// </summary>
    [Fact]
    public void CallOnlyTheFirstOfTwoNewAndLetItStay()
    {
        using var game = new CollectorsBoard();
        var popup = (ChestRewardPopup)game.Await(game.Router.popUps.FindAsync("packPopup"))!;
        Dictionary<string, object?> twice = SampleAlbum.Card(1, 2, count: 2, isNew: true), known = SampleAlbum.Card(1, 3, count: 4, isNew: true);
        popup.Render(
            "pack_1", new Dictionary<string, object?> { ["card_list"] = new List<Dictionary<string, object?>> { twice, twice, known } }, 0, null);
        game.Router.popUps.Open(popup).Forget("Opening a pack");
        game.RunUntil(() => popup.SceneObject.GetAllBelow<CardItem>().Count() == 3);
        game.Run(0.5f);
        CardItem kept = Assert.Single(popup.SceneObject.GetAllBelow<CardItem>(), card => card.card.isNew.SceneObject.IsActive);
        Assert.Equal(twice["id"], kept.CardId);

        CardItem[] others = [.. popup.SceneObject.GetAllBelow<CardItem>().Where(card => card != kept)];
        Pack pack = popup.SceneObject.GetAllBelow<Pack>().Single();
        game.RunUntil(() =>
        {
            pack.Hurry();
            return popup.nextButton.SceneObject.IsActiveInScene;
        });
        game.Click(popup.nextButton);

        // The card that stays shows its star as long as the others show theirs, so that the numbers add up.
        game.RunUntil(() => others.All(card => card.Rect.Parent!.LocalScale.X < 0.3f));
        Assert.True(kept.duplicateAmountText.SceneObject.IsActiveInScene);
        game.RunUntil(() => others.All(card => card.Rect.Parent!.LocalScale.X < 0.01f));
        Assert.InRange(kept.Rect.Parent!.LocalScale.X, 0.5f, 2f);
    }

    /// <summary>The server has given the cards, but the game couldn't read the answer, and no turn follows.</summary>
    [Fact]
    public void BringTheirStarsWhenTheAnswerIsUnreadable()
    {
        var network = new FaultyNetwork();
        using var game = new CollectorsBoard(network, null) { ExpectsErrors = true };
        long stars = game.Player.GetStars();
        network.GarblesAnswer = request => request.RequestUri!.AbsolutePath == "/v2/rpc/GrantCardPack";
        game.PayPrize("pack_3");
        network.GarblesAnswer = _ => false;

        game.Run(30f);
        Assert.True(game.Player.GetStars() > stars);
        game.AssertEqualBooks();
    }

    [Fact]
    public void ComeAtTheNextPressWhenTheirPackCouldNotBeOpened()
    {
        var network = new FaultyNetwork();
        using var game = new CollectorsBoard(network, null) { ExpectsErrors = true };
        long stars = game.Player.GetStars();
        network.RefusedPath = "/v2/rpc/GrantCardPack";
        game.PayPrize("pack_3");
        network.RefusedPath = null;
        Assert.Equal(stars, game.Player.GetStars());

        game.OpenAlbum();
        Assert.True(game.Player.GetStars() > stars);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// The server refused the cards while the game started. The game asks for them again after a while, or at once when the player gets a
    /// pack.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ComeOnceTheServerAnswers(bool isPackFirst)
    {
        var network = new FaultyNetwork();
        using var game = new CollectorsBoard(network, null) { ExpectsErrors = true };
        network.RefusedPath = "/v2/rpc/GetCollection";
        game.ComeBackAt("2026-01-21T20:00:00Z");
        Assert.Empty(game.Cards.Sets);

        network.RefusedPath = null;
        if (isPackFirst)
            game.WinPrize("pack_3");
        else
            game.Run(90f);
        Assert.NotEmpty(game.Cards.Sets);
        Assert.Equal(isPackFirst, game.Cards.Cards.Any(card => card.Count > 0));
    }

    /// <summary>The game was closed before the packs were opened. A single card that wasn't shown is still counted on the tab.</summary>
    [Fact]
    public void WaitInTheirPacksForTheNextStart()
    {
        using var game = new CollectorsBoard();
        string player = game.Player.GetPlayFabId();
        foreach (string pack in (string[])["pack_2", "pack_1"])
            game.Server.GivePrize(player, pack, "");
        game.Server.Change(player, record => game.Server.Get<CardGains>().Give(record, game.Server.Get<CardBook>().Find("card_101_9")!));

        game.ComeBackAt("2026-01-21T20:00:00Z");
        MenuTab album = game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!;
        Assert.Equal("1", album.badge!.text.Text);

        game.TakeAll();
        Assert.Equal(1 + 5 + 3, game.Cards.Cards.Sum(card => card.Count));
        Assert.Equal($"{game.Cards.Cards.Count(card => card.Count > 0)}", album.badge.text.Text);
        game.AssertEqualBooks();
    }

    /// <summary>The game was closed before the set's prize was shown.</summary>
    [Fact]
    public void ShowTheSetsPrizeAtTheNextStart()
    {
        using var game = new CollectorsBoard(CollectorsBoard.Almost("card_101_9", "card_109_9"));
        game.Server.Change(
            game.Player.GetPlayFabId(), record => game.Server.Get<CardGains>().Give(record, game.Server.Get<CardBook>().Find("card_101_9")!));

        foreach ((string at, bool isNew) in new[] { ("2026-01-21T20:00:00Z", true), ("2026-01-22T08:00:00Z", false) })
        {
            game.ComeBackAt(at);
            game.Run(3f);
            game.TakeAll();

            // A set may bring a pack.
            game.Run(3f);
            game.TakeAll();
            Assert.Equal(isNew, game.Router.popUps.SceneObject.GetAllBelow<RewardClaimPopup>().Any(popup => popup.id == AlbumPrizeLeftLayout.ID));
            game.AssertEqualBooks();
        }
    }

    /// <summary>A single card completes a set, and with it the album. After that the player can start a new album.</summary>
    [Fact]
    public void FillTheAlbumOnceEachTime()
    {
        using var game = new CollectorsBoard(CollectorsBoard.Almost("card_109_9"), "card_109_9_bundle", "card_109_9_bundle");
        game.Win();
        Assert.Equal(["collectingCard", "setComplete", "packPopup"], game.Seen.Take(3));
        Assert.Single(game.Seen, "albumComplete");

        game.Win();
        Assert.Single(game.Seen, "albumComplete");

        game.OpenAlbum();
        game.Click(game.Host.Scenes.Find<CollectionPage>()!.reCompleteButton);
        game.TakeAll();
        Assert.Equal(0, game.Cards.GetNumberOfUniqueCollectedCards());
        game.AssertEqualBooks();
    }

    /// <summary>
    /// A full chase raises the album's prize, also if the chase is completed after the album, and if the prize's coins are in an item.
    /// </summary>
    [Theory]
    [InlineData("card_109_9_bundle", "card_111_9_bundle", 2)]
    [InlineData("card_111_9_bundle", "card_109_9_bundle", 1)]
    public void BringTheWholePrizeInWhateverOrderTheyCome(string first, string second, int prizes)
    {
        Dictionary<string, string> content = CollectorsBoard.First(first, second);
        content["cards"] = """{ "onPillars": 0, "jokers": 0, "chaseCards": 0, "dullPacks": { "pack_3": 9 } }""";
        content["catalog"] = """{ "items": [{ "id": "grand", "class": "Reward", "name": "Coins", "grants": { "CN": 100 } }] }""";
        content["album/event"] = """{ "config": { "completion_prize": [{ "prize_bundle": { "bundle_id": "grand" } }] } }""";
        using var game = new CollectorsBoard(new FaultyNetwork(), CollectorsBoard.AlmostWithChase("card_109_9", "card_111_9"), content);
        game.Win();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        game.Win();
        Assert.Equal(prizes, game.Seen.Count(popup => popup == "albumComplete"));
    }

    /// <summary>The last set's prize is a pack with the chase's last card, which still raises the album's prize.</summary>
    [Fact]
    public void FillTheAlbumBeforeTheChaseThatItsPrizesComplete()
    {
        Dictionary<string, string> content = CollectorsBoard.First("card_109_9_bundle");
        content["cards"] =
            """{ "onPillars": 0, "jokers": 0, "chaseCards": 100, "newCards": 100, "chaseOdds": { "1": 100, "2": 0, "3": 0, "4": 0, "5": 0 } }""";
        using var game = new CollectorsBoard(new FaultyNetwork(), CollectorsBoard.AlmostWithChase("card_109_9", "card_111_1"), content);
        game.Win();
        Assert.True(game.Managers.Features.Get<MidChaseManager>().IsMidChaseComplete());
        Assert.Equal("albumComplete", game.Seen.Last());
        Assert.Single(game.Seen, "albumComplete");
    }

    /// <summary>One card fills the bar for the first time, and two more fill it for the last time.</summary>
    [Theory]
    [InlineData(2, 1, true)]
    [InlineData(3, 2, false)]
    [InlineData(4, 2, false)]
    public void FillTheirBarToItsEnd(int cards, int shown, bool isPaid)
    {
        using var game = new CollectorsBoard(
            new FaultyNetwork(), player => CollectorsBoard.Own(player, Enumerable.Range(1, cards).Select(place => $"card_101_{place}")),
            new Dictionary<string, string>(CollectorsBoard.First("card_102_1_bundle"))
            {
                ["album/event"] = """
                    { "config": { "gaeBase": { "missions": [
                        { "goal": 1, "prize_bundle": { "virtual_currencies": { "GM": 4 } } },
                        { "goal": 2, "prize_bundle": { "virtual_currencies": { "GM": 4 } } }
                    ] } } }
                    """,
            });
        game.TakeAll();
        Assert.Equal(shown, game.Host.Scenes.Find<CollectionPage>()!.GaeBar.AmountCounter.Value);

        long gems = game.Player.GetGems();
        game.Win();
        Assert.Equal(isPaid, game.Player.GetGems() > gems);
    }

    /// <summary>The content gives the set no prize, and the album must go on without one.</summary>
    [Fact]
    public void FillASetThatHasNoPrize()
    {
        Dictionary<string, string> content = new(CollectorsBoard.First("card_101_9_bundle"))
        {
            ["album/event"] = """{ "config": { "pre_release_duration": null, "set_prizes": { "1": null } } }""",
            ["album/chase"] = """{ "config": { "album_multiplier": null, "album_multiplier_currencies": null, "set_prizes": null } }""",
        };
        using var game = new CollectorsBoard(new FaultyNetwork(), CollectorsBoard.Almost("card_101_9", "card_102_9"), content);
        game.Win();
        Assert.Equal(["collectingCard", "setComplete"], game.Seen);
    }

    [Fact]
    public void ComeInPlaceOfAJoker()
    {
        using var game = new CollectorsBoard();
        game.WinPrize("joker_card_bundle");

        Assert.Equal(["jokerReceivePopup", "jokerChoosePopup", "cardConfirmPopup"], game.Seen.Take(3));
        Assert.Equal(0, game.Cards.GetCardById("joker_card").Count);
        Assert.Equal(1, game.Cards.Cards.Sum(card => card.Count));
    }

    /// <summary>Both use the same popups, and each has to become a card.</summary>
    [Fact]
    public void ComeInPlaceOfEachOfTwoJokers()
    {
        using var game = new CollectorsBoard();
        foreach (int _ in (int[])[1, 2])
        {
            game.Server.GivePrize(game.Player.GetPlayFabId(), "joker_card_bundle", "");
            game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find("joker_card_bundle")!, "", RewardGainSource.Gae).Forget("Paying a prize");
        }

        game.TakeAll();
        string[] both = ["jokerReceivePopup", "jokerChoosePopup", "cardConfirmPopup"];
        Assert.Equal([.. both, .. both], game.Seen.Where(popup => both.Contains(popup)));
        Assert.Equal(0, game.Cards.GetCardById("joker_card").Count);
        Assert.Equal(2, game.Cards.Cards.Sum(card => card.Count));
        game.AssertEqualBooks();
    }

    /// <summary>The album has ended while the player chose a card. The server still takes it for some minutes.</summary>
    [Theory]
    [InlineData(60f, 0)]
    [InlineData(400f, 1)]
    public void ComeInPlaceOfAJokerShortlyAfterTheAlbum(float late, int jokersLeft)
    {
        DateTimeOffset now = DateTimeOffset.Parse(CollectorsBoard.DAY, CultureInfo.InvariantCulture);
        using var game = new CollectorsBoard(player =>
        {
            KeepJoker(player);
            player.Write("event_clock", "SeasonalAlbums", new EventCalendar.Clock(now.AddDays(-1), now.AddMinutes(2), IsWaiting: false));
        });
        game.RunUntil(() => game.Router.popUps.OpenPopups is [JokerCardPopup]);
        game.FramesPerSecond = 10;
        game.Run(120f + late);
        game.FramesPerSecond = 60;
        game.TakeAll();
        Assert.Equal(jokersLeft, game.Server.Look(game.Player.GetPlayFabId(), player => CardCopies.Count(player, "joker_card")));
        game.AssertEqualBooks();
    }

    /// <summary>At the start, the next popup announces a barn. It leads into a scene in which the new card and its set couldn't be seen.</summary>
    [Fact]
    public void BeShownBeforeTheNextNewsWhenAJokerBringsThem()
    {
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 12;
                KeepJoker(player);
            },
            at: "2026-01-21T14:10:00Z");
        game.RunUntil(() => game.Router.popUps.OpenPopups is [JokerCardPopup]);
        game.Run(1f);
        ((JokerCardPopup)game.Router.popUps.OpenPopups[0]).OnPlayerTakeCard.Raise("card_101_1");
        game.RunUntil(() => game.Router.popUps.FindShown<CardChooseConfirmPopup>() != null);
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown<CardChooseConfirmPopup>()!.confirmButton!);
        game.RunUntil(() => game.Router.popUps.FindShown<CollectionCardPopup>() != null);
        game.Run(3f);
        Assert.Single(game.Router.popUps.OpenPopups);

        game.Click(game.Router.popUps.FindShown<CollectionCardPopup>()!.nextButton);
        game.Run(2f);
        game.CloseNews();
        game.AssertEqualBooks();
    }

    /// <summary>A friend has sent a card that the player hasn't taken yet. The player closes the popup, and comes back to it.</summary>
    [Fact]
    public void BeMarkedWhileTheyLieInThePostAndWaitForTheirJokerInTheAlbum()
    {
        using var game = new CollectorsBoard();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            KeepJoker(player);
            game.Server.Get<TradeInbox>().Deliver(player, Trading.TRADE_TYPE_COLLECT, game.Server.Get<Neighbours>().All.First().Id, "card_101_8");
        });
        game.ComeBackAt("2026-01-21T20:00:00Z");
        JokerCardPopup choice = Await();
        CardItemSelectable posted = Assert.Single(
            choice.SceneObject.GetAllBelow<CardItemSelectable>(), card => card.card.newsText.Text == "Post");
        Assert.Equal("card_101_8", posted.CardId);
        game.Click(choice.close!);
        game.RunUntil(() => game.Router.popUps.IsQuiet);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.clickButton!);
        game.Run(2f);
        game.GoOn(() => game.Router.popUps.IsQuiet);
        CollectionPage page = game.Host.Scenes.Find<CollectionPage>()!;
        game.Click(page.jokerButton);
        game.Click(Await().chooseButton);
        game.Run(0.5f);
        Assert.Equal("Pick a card first!", game.Find<Tooltip>().words!.Text);
        game.TakeAll();
        Assert.Equal((0, false), (game.Cards.GetCardById("joker_card").Count, page.jokerButton.SceneObject.IsActive));
        game.AssertEqualBooks();

        JokerCardPopup Await()
        {
            game.RunUntil(() => game.Router.popUps.OpenPopups is [JokerCardPopup { SceneObject.IsActive: true }]);
            game.Run(1f);
            return (JokerCardPopup)game.Router.popUps.OpenPopups[0];
        }
    }

    /// <summary>The joker is offered at the next start, and with each new island.</summary>
    [Fact]
    public void BeOfferedAgainForAJokerThatWasKept()
    {
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 14;
                KeepJoker(player);
            },
            at: CollectorsBoard.DAY, addFeatures: [typeof(KnownEvents), typeof(NewIsland)]);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "jokerChoosePopup" }]);
        game.CloseNews();

        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        game.Managers.Features.Get<NewIsland>().Tell();
        game.Run(1f);
        game.CloseNews();
        Assert.Equal(["jokerReceivePopup", "jokerChoosePopup"], seen.Where(popup => popup.StartsWith("joker", StringComparison.Ordinal)));
    }

    /// <summary>The last game ended before the player saw the prize. The server has given its joker already.</summary>
    [Fact]
    public void ComeOnceInPlaceOfAJokerThatWasMissed()
    {
        using var game = new CollectorsBoard(player =>
        {
            KeepJoker(player);
            WaitingPrizes.Add(player, new WaitingPrize("raid", WaitingSources.RAID, 14, new PrizeBundle { bundle_id = "joker_card_bundle" }));
        });
        game.TakeAll();

        Assert.Single(game.Seen, "jokerChoosePopup");
        Assert.Equal(0, game.Cards.GetCardById("joker_card").Count);
        Assert.Equal(1, game.Cards.Cards.Sum(card => card.Count));
    }

    /// <summary>An album that hasn't begun can only be looked at, so the joker has to wait.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(60 * 24 * 60 * 60, 1)]
    public void WaitWithAKeptJokerUntilTheirAlbumBegins(int preRelease, int jokers)
    {
        using var game = new CollectorsBoard(
            new FaultyNetwork(), KeepJoker,
            content: new() { ["album/event"] = $$"""{ "config": { "pre_release_duration": {{preRelease}} } }""" });
        game.TakeAll();

        Assert.Equal(jokers, game.Cards.GetCardById("joker_card").Count);
        Assert.Equal(jokers == 0, game.Server.Look(game.Player.GetPlayFabId(), player => game.Server.Get<BoardCards>().OnPillars(player).Count > 0));
    }

    /// <summary>Each report contains the album's progress, or the chase's for one of its cards.</summary>
    [Fact]
    public void BeReportedWithAllThatTheyLeadTo()
    {
        using var game = new CollectorsBoard(CollectorsBoard.Almost("card_109_9"), "card_109_9_bundle", "card_110_3_bundle");
        game.Win();
        game.Win();

        ILookup<string, IReadOnlyDictionary<string, string>> reports =
            game.Events.Where(report => report["table"] == "seasonal_albums").ToLookup(report => report["event"]);
        string[] expected =
        [
            "event_joined", "login_status", "card_granted", "set_completed", "set_reward_collected", "pack_opened",
            "milestone_reward_collected", "grand_reward_collected", "album_completed"
        ];
        Assert.Empty(expected.Except(reports.Select(report => report.Key)));
        Assert.DoesNotContain(reports, report => report.Key.EndsWith("_failed", StringComparison.Ordinal));

        IReadOnlyDictionary<string, string> last = reports["card_granted"].First(),
            chase = reports["card_granted"].Last(report => report["source"] == "GamePlay");
        Assert.Equal(("card_109_9", "81", "9"), (last["card_id"], last["cards_collected_uniq"], last["sets_complete"]));
        Assert.Equal(("card_110_3", "2"), (chase["card_id"], chase["sets_amount"]));
    }

    [Fact]
    public void ShowThemselvesLargeWhenTheirPrizeIsPressed()
    {
        using var game = new CollectorsBoard();
        PrizePanel prizes = game.Router.Area().At(Spot.Middle).Prizes();
        game.Await(prizes.Render(game.Models.Catalog.Find("joker_card_bundle")!.ResolvePrizes("", 1, 1)));
        game.Run(1f);
        game.Click(prizes.SceneObject.GetAllBelow<CardPreview>().Single(card => card.SceneObject.IsActiveInScene).button);
        game.Run(1f);
        Assert.Equal("cardtooltipPopup", game.Seen.Last());

        game.Run(5f);
        Assert.Equal(0, game.Router.popUps.OpenPopupsAmount);
    }

    /// <summary>The server doesn't know this pack, so the game gets no cards for it.</summary>
    [Fact]
    public void LetTheBoardGoOnWithoutThem()
    {
        using var game = new CollectorsBoard { ExpectsErrors = true };
        Task prize = game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find("pack_1")!, "", RewardGainSource.Gae);
        game.TakeAll();

        Assert.True(prize.IsCompletedSuccessfully);
        game.Win();
    }

    /// <summary>A card that lies alone on a pillar brings what the content says, here gems. In a pack it would bring a star.</summary>
    [Fact]
    public void PayTheAmountsOfTheirTreasureWhenTheyComeAlone()
    {
        Dictionary<string, string> content = CollectorsBoard.First("card_101_1_bundle", "card_101_1_bundle");
        content["cards"] = """{ "onPillars": 0, "jokers": 0, "alone": { "1": { "XP": 0, "GM": 4 } } }""";
        using var game = new CollectorsBoard(new FaultyNetwork(), prepare: null, content);
        (long gems, long stars, long blueStars) = (game.Player.GetGems(), game.Player.GetCurrency("XP"), game.Player.GetBlueStars());
        game.Win();
        Assert.Equal((gems + 4, stars, blueStars), (game.Player.GetGems(), game.Player.GetCurrency("XP"), game.Player.GetBlueStars()));

        game.Win();
        Assert.Equal((gems + 4, stars, blueStars + 1), (game.Player.GetGems(), game.Player.GetCurrency("XP"), game.Player.GetBlueStars()));
    }

    [Fact]
    public void ComeFromFriendsWhoWereAsked()
    {
        using var game = new CollectorsBoard();
        string id = game.Player.GetPlayFabId();
        game.Server.Change(id, player => game.Server.Get<Friendships>().Befriend(player, game.Server.Get<Neighbours>().All.First()));
        game.Build();
        game.Await(game.Player.GetFriendsInfo());
        OtherPlayerInfo friend = game.Player.friendsInfo.Values.First();
        Tolvik.Card card = game.Cards.GetCardById("card_101_8");
        game.Await(card.RequestAndSaveTrade(friend));

        game.Sleep(400f);
        game.Run(1f);
        InboxServerEntry gift = game.Await(game.Managers.Features.Get<EventFrame>().Client.GetInboxServerData())
            .Entries!.Single(entry => entry.entry_type == "trading");
        CardTrades trades = game.Managers.Features.Get<CardTrades>();
        trades.OnItemTapped(gift.id, trades.PayloadProvider.GetPayload(gift));
        game.TakeAll();

        Assert.Equal(1, card.Count);
        Assert.False(card.PendingTradeExists("ask", friend.Id!));
        Assert.Contains("collectingCardTrading", game.Seen);
        game.AssertEqualBooks();
    }

    /// <summary>The day's limit of sent cards ends at midnight, even if the game stays open.</summary>
    [Fact]
    public void GoToFriendsAgainOnTheNextDay()
    {
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 14;
                player.Write(OwnedItem.FEATURE, "card_101_1", new OwnedItem("card_101_1", "card_101_1", "SeasonalCard", "") { RemainingUses = 4 });
            },
            at: "2026-01-21T23:58:00Z", content: new() { ["cards"] = """{ "onPillars": 0, "trading": { "sentADay": 1 } }""" });
        game.CloseNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
            game.Server.Get<Friendships>().Befriend(player, game.Server.Get<Neighbours>().All.First()));
        game.Await(game.Player.GetFriendsInfo());
        Tolvik.Card card = game.Managers.Features.Get<CardsCollection>().GetCardById("card_101_1");
        CardTrades trades = game.Managers.Features.Get<CardTrades>();
        Assert.True(trades.IsSendValid(card));
        game.Await(card.SendAndSaveTrade(game.Player.friendsInfo.Values.First()));
        Assert.False(trades.IsSendValid(card));

        game.RunUntil(() => game.Player.ServerTime.Day == 22, 150f);
        Assert.True(trades.IsSendValid(card));
    }

    /// <summary>The server fails over a card that a friend has asked for. What the game says then still holds at the next start.</summary>
    [Theory]
    [InlineData(false, true, CardKeptLayout.ID, true, 2)]
    [InlineData(true, true, "cardSentMessage", false, 1)]
    [InlineData(false, false, OnItsWayLayout.ID, false, 1)]
    [InlineData(true, false, OnItsWayLayout.ID, false, 1)]
    public void StayOrGoAsTheGameSays(bool isCarriedOut, bool canSay, string said, bool canGoToAnother, int left)
    {
        const string CARD = "card_101_1";
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 14;
                player.Write(OwnedItem.FEATURE, CARD, new OwnedItem(CARD, CARD, "SeasonalCard", "") { RemainingUses = 2 });
            },
            at: "2026-01-21T12:30:00Z", content: new() { ["cards"] = """{ "onPillars": 0 }""" }, wrapTransport: network.Wrap, expectsErrors: true);
        game.CloseNews();
        string id = game.Player.GetPlayFabId();
        game.Server.Change(id, player =>
        {
            var friend = game.Server.Get<Neighbours>().All.First();
            game.Server.Get<Friendships>().Befriend(player, friend);
            game.Server.Get<TradeInbox>().Deliver(player, Trading.TRADE_TYPE_SEND, friend.Id, CARD);
        });
        game.Await(game.Player.GetFriendsInfo());
        InboxServerEntry request = game.Await(game.Managers.Features.Get<EventFrame>().Client.GetInboxServerData())
            .Entries!.Single(entry => entry.entry_type == "trading");
        CardTrades trades = game.Managers.Features.Get<CardTrades>();
        network.FailOver("SendAlbumCard", isCarriedOut, canSay);
        trades.OnItemTapped(request.id, trades.PayloadProvider.GetPayload(request));
        game.RunUntil(game.Sees<TradingConfirmPopup>);
        game.Run(1f);
        game.Click(game.Find<TradingConfirmPopup>().confirmButton);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id is { } shown and not "loading" && shown != "inboxConfirmCardSelectedPopup", 90f);
        Assert.Equal(said, game.Router.popUps.FindShown()!.id);
        Assert.Equal(canGoToAnother, trades.IsSendValid(game.Managers.Features.Get<CardsCollection>().GetCardById(CARD)));

        network.Mend();
        game.ComeBackAt("2026-01-21T20:30:00Z");
        Assert.Equal(left, game.Managers.Features.Get<CardsCollection>().GetCardById(CARD).Count);
        Assert.Equal(left, game.Server.Look(id, player => CardCopies.Count(player, CARD)));
    }

    /// <summary>The friend may have asked for the card before the album began anew, so the player doesn't have it any more.</summary>
    [Fact]
    public void ShowARequestForAMissingCardWithoutAnAnswer()
    {
        using var game = new CollectorsBoard();
        game.Server.Change(game.Player.GetPlayFabId(), player => game.Server.Get<TradeInbox>()
            .Deliver(player, Trading.TRADE_TYPE_SEND, game.Server.Get<Neighbours>().All.First().Id, "card_101_8"));
        InboxServerEntry request = game.Await(game.Managers.Features.Get<EventFrame>().Client.GetInboxServerData())
            .Entries!.Single(entry => entry.entry_type == "trading");
        CardTrades trades = game.Managers.Features.Get<CardTrades>();
        trades.OnItemTapped(request.id, trades.PayloadProvider.GetPayload(request));
        game.Run(1f);

        PopUp popup = Assert.Single(game.Router.popUps.OpenPopups);
        Assert.Same(popup.close, popup.FindPress());
    }

    /// <summary>Connecting Facebook during a trade may switch to an account that the player already has there.</summary>
    [Fact]
    public void BeTradedInTheAccountThatFacebookOpens()
    {
        const string TOKEN = "token of Ada";
        using var game = new PlayedBoard(
            player => player.Level = 14, at: CollectorsBoard.DAY, addFeatures: [typeof(KnownEvents)],
            content: new() { ["title-data"] = """{ "json": { "unlock_config": { "unlockBarIsActive": false }, "disable_facebook": true } }""" },
            facebook: new ScriptedFacebook { NextToken = TOKEN });
        string here = game.Player.GetPlayFabId();
        using (var home = new Client(game.Config.titleId, game.Server.Address.Host, game.Server.Address.Port, game.Server.Key, false, game.Host))
        {
            game.Await(home.AnonymousLogin("at home"));
            game.Await(home.LinkFacebook(TOKEN));
        }

        CardsView set = game.Router.SceneObject.GetAllBelow<CollectionPage>().Single().cardsView;
        set.Show();
        set.cardUiItem[0].OnSelected.Raise("card_101_1");
        Press<TradingConfirmPopup>(popup => popup.cancelButton);
        Press<PopUp>(popup => popup.SceneObject.GetAllBelow<TradingItemContainer>().SingleOrDefault()?.facebookConnectButton);
        Press<AreYouSurePopup>(popup => popup.confirmButton);
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();
        Assert.NotEqual(here, game.Player.GetPlayFabId());

        void Press<T>(Func<T, Button?> find) where T : PopUp
        {
            Button? button = null;
            game.RunUntil(() => (button = game.Router.popUps.OpenPopups.OfType<T>().Select(find).FirstOrDefault(found => found.Exists())) != null);
            game.Run(1f);

            // Facebook is switched off here so that the start doesn't ask how to play; the test shows the hidden button itself.
            button!.Show();
            game.Run(0.1f);
            game.Click(button!);
        }
    }

    private static void KeepJoker(PlayerSession player) => player.Write(
        OwnedItem.FEATURE, "joker_card", new OwnedItem("joker_card", "joker_card", "ConsumableCard", "Joker") { RemainingUses = 1 });

    public sealed class NewIsland : IFeature, ITellsMoments
    {
        public event Action<Moment>? OnMoment;

        public void Tell() => OnMoment.Raise(new Moment(EventType.LevelAchieved));
    }
}
