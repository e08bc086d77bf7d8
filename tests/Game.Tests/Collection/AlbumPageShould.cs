using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Islands;
using CardsCollection = Kestrane.Tolvik.CardsCollection;
using Json = Kestrane.Tolvik.Json;
using RewardGainSource = Kestrane.Tolvik.RewardGainSource;
using Set = Kestrane.Tolvik.Set;

namespace Kestrane.Tests.Collection;

/// <summary>The album's tab, with content that has pictures and dates of its own.</summary>
public class AlbumPageShould
{
    /// <summary>A new album begins every four weeks.</summary>
    private const string ALBUMS = """{ "runs": [{ "slot": "album", "ids": ["SeasonalAlbums"], "days": [0], "lasts": 28 }] }""";

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OpenTheOfferWhoseStickerIsPressed(bool isBanner)
    {
        using var game = new CollectorsBoard();
        game.TakeAll();
        game.OpenAlbum();
        CollectionPage page = FindPage(game);
        List<string> pressed = [];
        page.OnStickerClicked += (id, _, _) => pressed.Add(id);
        page.RenderStickers([new() { ["id"] = "cards", ["is_banner"] = isBanner }], new Dictionary<string, PopUp>());
        game.Run(0.5f);

        Sticker offer = page.FindStickerItem("cards")!;
        page.TriggerInteractable(false);
        Assert.False(offer.clickButton!.IsInteractable);
        page.TriggerInteractable(true);
        game.Click(offer.clickButton);
        Assert.Equal(["cards"], pressed);
    }

    /// <summary>Players who haven't reached the album see these pictures, and must be able to play without them.</summary>
    [Fact]
    public void LetThePlayerPlayWhenItsUsualPicturesAreWrittenWrongly()
    {
        using var game = new PlayedBoard(
            player => player.Level = 3, changeContent: (_, text) => text.Replace("{ \"images\": [] }", "[{ \"image_address\": \"cake\" }]"));
        game.AnswerNews();
        game.Build();
    }

    /// <summary>The cards of a set show its scenery behind them, and the set's page shows its picture.</summary>
    [Fact]
    public void ShowThePicturesOfASet()
    {
        using var game = new CollectorsBoard(new FaultyNetwork(), CollectorsBoard.Almost("card_101_9"), content: new()
        {
            ["album/event"] = """
                { "config": { "sets_data": { "1": { "images": [
                    { "id": "set_image", "image_address": "cake" }, { "id": "card_background", "image_address": "skyEvening" }
                ] } } } }
                """
        });
        game.TakeAll();
        game.OpenAlbum();
        CollectionPage page = FindPage(game);
        game.Click(page.SceneObject.GetAllBelow<SetOfCollection>().Single(set => set.setId == "set_101").setOfCollectionButton!);
        game.Run(1f);

        Assert.Equal(game.Host.Assets.GetPicture("cake"), page.cardsView.setImage!.Picture);
        Assert.Equal(
            [.. Enumerable.Repeat(true, 8), false], page.cardsView.cardUiItem.Select(card => card.scenery.SceneObject.IsActiveInScene));
        Assert.Equal(game.Host.Assets.GetPicture("skyEvening"), page.cardsView.cardUiItem[0].scenery.Picture);
    }

    [Fact]
    public void ShowItsSetsBeforeTheyCanBeFilled()
    {
        using var game = new CollectorsBoard(new FaultyNetwork(), null, content: new()
        {
            ["album/event"] = $$"""{ "config": { "pre_release_duration": {{60 * 24 * 60 * 60}} } }"""
        });
        game.TakeAll();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.clickButton!);
        game.Run(1f);

        CollectionPage page = FindPage(game);
        Assert.True(page.timeLeftCounter.SceneObject.IsActiveInScene);
        Assert.Equal(9, page.seasonalSetsHolder.SceneObject.GetAllBelow<SetOfCollection>().Count(set => set.SceneObject.IsActiveInScene));
    }

    /// <summary>The sets have four, twelve and seven cards. The last one completes the whole album.</summary>
    [Fact]
    public void HoldSetsOfAnySize()
    {
        Dictionary<string, string> content = new(OtherWorld.Content.Where(file => file.Key.StartsWith("album/", StringComparison.Ordinal)))
        {
            ["outcomes"] = CollectorsBoard.First("card_102_12_bundle")["outcomes"],
        };
        using var game = new CollectorsBoard(new FaultyNetwork(), player =>
        {
            foreach ((int set, int cards) in ((int, int)[])[(1, 4), (2, 11), (3, 7)])
                CollectorsBoard.Own(player, Enumerable.Range(1, cards).Select(place => $"card_10{set}_{place}"));
        }, content);
        game.TakeAll();
        game.OpenAlbum();
        CollectionPage page = FindPage(game);
        SetOfCollection[] sets = [.. page.seasonalSetsHolder.SceneObject.GetAllBelow<SetOfCollection>()
            .Where(set => set.SceneObject.IsActiveInScene)];
        Assert.Equal(["4/4", "11/12", "7/7"], sets.Select(set => set.count.Text));

        game.Click(sets[1].setOfCollectionButton!);
        game.Run(1f);
        CardItemSelectable[] cards = [.. page.cardsView.cardUiItem.Where(card => card.SceneObject.IsActiveInScene)];
        Assert.Equal(12, cards.Select(card => card.Transform.WindowPoint).Distinct().Count());
        Assert.All(cards, card => Assert.InRange(card.Transform.WindowPoint.X / game.Host.App.WindowSize.X, 0.1f, 0.9f));

        game.Click(page.cardsView.backButton!);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        game.Win();
        string[] steps = ["collectingCard", "setComplete", "albumComplete"];
        Assert.Equal(steps, game.Seen.Intersect(steps));
    }

    /// <summary>The press that closes the explanation may hit the button that has opened it, and must not open it again.</summary>
    [Fact]
    public void ExplainAChaseUntilTheNextPress()
    {
        using var game = new CollectorsBoard();
        game.TakeAll();
        game.OpenAlbum();
        MidChaseSetsHolder chase = FindPage(game).midChaseSetsHolder;
        List<string> seen = [];
        chase.OnInfoShow.Add(() => seen.Add("shown"));
        chase.OnInfoHide.Add(() => seen.Add("hidden"));
        game.Run(5f);
        seen.Clear();

        game.Click(chase.infoButton);
        game.Run(0.5f);
        game.Press(chase.infoButton);
        game.Run(0.2f);
        game.Release();
        game.Run(0.5f);
        Assert.Equal(["shown", "hidden"], seen);
    }

    /// <summary>A pack shows as many cards as have arrived, and a chase's cards with its own pictures.</summary>
    [Fact]
    public void ReceiveTheCardsThatArrive()
    {
        using var game = new CollectorsBoard(new FaultyNetwork(), null, content: new(CollectorsBoard.First("card_101_1_bundle", "card_110_1_bundle"))
        {
            ["album/chase"] = """{ "art": { "images": [{ "id": "currency_sprite", "image_address": "cake" }] } }"""
        });
        List<string> landed = [], told = [];
        foreach (string kind in (string[])[CardArrivals.CARDS, CardArrivals.CHASE_CARDS])
            game.Router.prizeGranter.FindGrantablePrize(kind)!.counter!.OnStart.Add(() => landed.Add(kind));
        game.Managers.Features.Get<CardArrivals>().OnCardsGrantedWithVc += won =>
            told.AddRange(won.Keys.Where(key => key.EndsWith("Card", StringComparison.Ordinal)));
        game.Win();
        game.Win();

        Assert.Equal([CardArrivals.CARDS, CardArrivals.CHASE_CARDS], told);
        Assert.Equal(told, landed);
        Picture own = game.Host.Assets.GetPicture("cardBack"), chosen = game.Host.Assets.GetPicture("cake");
        Assert.Equal([own, chosen], told.ConvertAll(kind =>
        {
            var card = (PoolableSpriteRenderer)game.Router.prizeGranter.FindGrantablePrize(kind)!
                .GetParticle(isSwarm: false)!.poolManage.GetFromPool()!;
            return card.SceneObject.FindPlaces<DynamicImage>().Single().Sprite;
        }));
    }

    /// <summary>The next album begins while the player is away for an hour, and has as many sets as the last one.</summary>
    [Fact]
    public void HoldOneAlbumAtATime()
    {
        using var game = new PlayedBoard(
            player => player.Level = 8, at: "2026-02-02T10:50:00Z",
            changeContent: WithoutAlbums, content: new() { ["calendar"] = ALBUMS });
        game.AnswerNews();
        CardsCollection cards = game.Managers.Features.Get<CardsCollection>();
        string[] before = [.. cards.Sets.Keys];
        game.Sleep(3600f + 15f * 60f);
        game.RunUntil(() => !cards.Sets.ContainsKey(before[0]), 120f);
        game.Run(2f);

        Assert.Equal(before.Length, cards.Sets.Count);
        Assert.Equal(cards.Sets.Keys.Order(), cards.Sets.Values.SelectMany(set => set.Cards).Select(card => card.SetId).Distinct().Order());
        Assert.True(game.IsOnBoard);
    }

    /// <summary>It takes a moment until all cards are there.</summary>
    [Fact]
    public void OpenInItsLastSecond()
    {
        using PlayedBoard game = OpenNearTheEnd();
        SeasonalAlbumsManager albums = game.Managers.Features.Get<SeasonalAlbumsManager>();
        DateTime end = albums.Event!.EndDate;
        game.RunUntil(() => game.Player.ServerTime.AddSeconds(1.5) >= end, 150f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!);
        game.RunUntil(() => albums.Event == null);
        game.Run(5f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        game.AnswerNews();
        game.Build();
    }

    /// <summary>The album also ends for players who see it on the island before the one where it opens.</summary>
    [Fact]
    public void SayWhereItOpensAfterAnEarlierOneHasEnded()
    {
        using PlayedBoard game = OpenNearTheEnd(level: 5);
        SeasonalAlbumsManager albums = game.Managers.Features.Get<SeasonalAlbumsManager>();
        Assert.NotNull(albums.Event);
        game.RunUntil(() => albums.Event == null, 150f);
        Assert.Contains(FindPage(game).SceneObject.GetAllBelow<Label>(), label => label.Text == "Your album opens on island 6");
    }

    /// <summary>The store may still show the album's packs, and the server's clock may be a little behind.</summary>
    [Fact]
    public void SellNothingAfterItsEnd()
    {
        using PlayedBoard game = OpenNearTheEnd();
        SeasonalAlbumsManager albums = game.Managers.Features.Get<SeasonalAlbumsManager>();
        game.RunUntil(() => albums.Event == null, 150f);
        Assert.Equal(PurchaseEnd.Refused, game.Await(game.Managers.Features.Get<ShopManager>().Buy("cards_small")));
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>The game still has the last album's cards, so it couldn't show what is in a pack of the new one.</summary>
    [Fact]
    public void OpenNoPackWithoutTheCardsOfItsAlbum()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(
            player => player.Level = 8, at: "2026-02-02T10:50:00Z", wrapTransport: network.Wrap, changeContent: WithoutAlbums,
            content: new() { ["calendar"] = ALBUMS });
        game.AnswerNews();
        network.RefusedPath = "/v2/rpc/GetCollection";
        game.ExpectsErrors = true;
        game.Sleep(3600f + 15f * 60f);
        game.RunUntil(() => game.Events.Any(sent => sent["event"] == "InitCardsCollection_exception"), 300f);

        game.Server.GivePrize(game.Player.GetPlayFabId(), "pack_1", "");
        game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find("pack_1")!, "", RewardGainSource.Gae).Forget("Paying a prize");
        game.Run(5f);
        Assert.DoesNotContain(network.Requests, request => request.Path == "/v2/rpc/GrantCardPack");
    }

    /// <summary>A set's prize is worth more on the next island. The player must get the amount that is shown.</summary>
    [Fact]
    public void ShowTheSetsPrizesForThePresentIsland()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (8, 10_000_000_000), at: "2026-02-04T19:00:00Z", events: []);
        game.AnswerNews();
        Set set = game.Managers.Features.Get<CardsCollection>().Sets.Values.First(set => set.Prizes != null);
        string before = Json.Write(set.Prizes);
        NewIslandShould.GoToNextIsland(game);

        Assert.NotEqual(before, Json.Write(set.Prizes));
        Assert.Equal(Json.Write(game.Managers.Features.Get<SeasonalAlbumsManager>().GetSetsCompletionPrizes(set.Id)), Json.Write(set.Prizes));
    }

    [Fact]
    public void LoseItsPadlockAtItsLevelEvenBetweenTwoAlbums()
    {
        using var game = new PlayedBoard(
            player => player.Balances["CN"] = 10_000_000_000, at: "2026-02-04T19:00:00Z", changeContent: WithoutAlbums, events: []);
        int opening = game.Managers.Map.GetAlbumUnlockLevel();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Level = opening - 1);
        game.ComeBackAt("2026-02-05T07:00:00Z");
        game.AnswerNews();
        MenuTab tab = game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!;
        Assert.True(tab.IsLocked);

        NewIslandShould.GoToNextIsland(game);
        Assert.Equal((opening, false), (game.Player.GetLevel(), tab.IsLocked));
    }

    /// <summary>The player may come to the album long after the set has begun, and sees its unlocking then.</summary>
    [Fact]
    public void ShowOnceThatASetHasBegun()
    {
        using var game = new CollectorsBoard(null, "card_104_9_bundle");
        game.Win();
        game.ComeBackAt("2026-01-21T20:00:00Z");
        game.TakeAll();
        List<string> begun = [];
        FindPage(game).OnSetUnlockAction += begun.Add;
        game.OpenAlbum();
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.Run(1f);
        game.OpenAlbum();

        Assert.Equal(["set_104"], begun);
    }

    /// <summary>The total includes the cards that the player has, although only the missing ones are listed.</summary>
    [Fact]
    public void CountAllCardsOfASetForAJoker()
    {
        using var game = new CollectorsBoard(CollectorsBoard.Almost("card_101_8", "card_101_9"));
        Set set = game.Cards.GetAvailableCardSets(showCompleteSets: false).Single(set => set.SetType == Set.TYPE_SEASONAL);
        JokerCardSetView view = game.Router.Add(new JokerCardSetLayout(1000f));
        game.Await(view.Render(set.ConvertToDictionary(), isPopup: true));
        Assert.Equal("Barnyard 7/9", view.setTitleText.Text);
        Assert.Equal(2, view.cardUiItem.Count(card => card.SceneObject.IsActive));
    }

    /// <summary>Players send cards that they have twice, and ask friends for those that they can't send now.</summary>
    [Theory]
    [InlineData(TradeValidationState.NoCard, true, false)]
    [InlineData(TradeValidationState.NeedMoreThanOneCard, true, false)]
    [InlineData(TradeValidationState.CardNormal, false, true)]
    [InlineData(TradeValidationState.DailyTradeLimitReached, true, false)]
    public void OfferOnlyTheTradesThatACardIsGoodFor(TradeValidationState state, bool canAsk, bool canSend)
    {
        using HeadlessGame game = new(typeof(PopUp).Assembly);
        var popup = game.Open<TradingConfirmPopup>("tradingConfirmCardSelectedPopup");
        popup.Render(state, isTradableByType: true);
        Assert.Equal((canAsk, canSend), (popup.cancelButton.SceneObject.IsActive, popup.confirmButton.SceneObject.IsActive));
    }

    private static PlayedBoard OpenNearTheEnd(int level = 8)
    {
        var game = new PlayedBoard(
            player => (player.Level, player.Balances["GM"]) = (level, 100), at: "2026-02-02T10:58:00Z",
            changeContent: WithoutAlbums, content: new() { ["calendar"] = ALBUMS })
        {
            ExpectsErrors = false
        };
        game.AnswerNews();
        game.FramesPerSecond = 10;
        return game;
    }

    private static string WithoutAlbums(string file, string text) =>
        file.EndsWith("calendar.json", StringComparison.Ordinal) ? Regex.Replace(text, ",\\s*{[^}]*\"SeasonalAlbums\"[^}]*}", "") : text;

    private static CollectionPage FindPage(PlayedBoard game) => game.Router.SceneObject.GetAllBelow<CollectionPage>().Single();
}
