using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Collection;

public class ChaseShould
{
    /// <summary>The player may look at the chase at once or later. Until then its sets aren't in the album.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void BeIntroducedInTheAlbum(bool atOnce)
    {
        using var game = new PlayedBoard(player => player.Level = 14, at: CollectorsBoard.DAY);
        MidChaseManager chase = game.Managers.Features.Get<MidChaseManager>();
        MidChaseSetsHolder sets = game.Router.SceneObject.GetAllBelow<MidChaseSetsHolder>().Single();
        game.CloseNews(until: MidChaseManager.ENTRY_POPUP_ID);
        var popup = (MidChaseEntryPopup)game.Router.popUps.OpenPopups.Single(open => open.id == MidChaseManager.ENTRY_POPUP_ID);
        game.Run(0.5f);
        Assert.False(sets.SceneObject.IsActive);

        game.Click(atOnce ? popup.playButton : popup.close!);
        game.Run(1f);
        game.CloseNews();
        MenuTab album = game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!;
        if (!atOnce)
            game.Click(album.clickButton!);
        game.RunUntil(() => album.IsSelected());
        game.Run(1f);
        game.AnswerNews();

        game.RunUntil(() => chase.Event!.TutorialCompleted);
        game.Run(1f);
        Assert.True(sets.SceneObject.IsActiveInScene);
        Assert.False(chase.ShowEntryPopup());
    }

    /// <summary>A player who is on the board when the chase begins hears of it at the next start of the game.</summary>
    [Fact]
    public void BeIntroducedWhenThePlayerFirstMeetsIt()
    {
        using var game = new PlayedBoard(player => player.Level = 14, at: "2026-01-21T11:58:00Z");
        game.CloseNews();
        MidChaseManager chase = game.Managers.Features.Get<MidChaseManager>();
        game.RunUntil(() => chase.IsEventActive && chase.ShowEntryPopup(), 300f);
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.clickButton!);
        game.Run(2f);
        game.AnswerNews();
        game.RunUntil(() => chase.Event!.TutorialCompleted);
        game.Run(1f);
        Assert.True(game.Router.SceneObject.GetAllBelow<MidChaseSetsHolder>().Single().SceneObject.IsActiveInScene);
    }

    /// <summary>The game leads the player to the album, and shows there only how its prize grows.</summary>
    [Fact]
    public void ShowInTheAlbumHowItRaisesTheGrandPrize()
    {
        using var game = new CollectorsBoard(CollectorsBoard.AlmostWithChase("card_109_9", "card_111_9"), "card_111_9_bundle");
        game.Win();

        Assert.True(game.Router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.IsSelected());
        Assert.DoesNotContain("infoPopup", game.Seen);
        Assert.DoesNotContain(game.Events, report => report["event"] == "world_open");
    }

    /// <summary>
    /// An album lasts longer than a chase. If a full album's prize has been raised already, there is nothing to show until the player
    /// begins the album anew.
    /// </summary>
    [Fact]
    public void RaiseThePrizeOfAFullAlbumOnce()
    {
        using var game = new CollectorsBoard(CollectorsBoard.AlmostWithChase("card_111_9"), "card_111_9_bundle");
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            Album album = game.Server.Get<Album>();
            album.Save(player, album.Run(player)!, new AlbumProgress(IsChaseApplied: true));
        });
        game.ComeBackAt("2026-01-21T20:00:00Z");
        game.TakeAll();
        game.Win();
        CollectionPage page = game.Router.SceneObject.GetAllBelow<CollectionPage>().Single();
        int raised = 0;
        page.midChaseSetsHolder.Completing.Add(() => raised++);
        Assert.True(game.Managers.Features.Get<MidChaseManager>().IsMidChaseComplete());
        Assert.True(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.IsSelected());

        game.OpenAlbum();
        Assert.Equal(0, raised);
        game.Click(page.reCompleteButton);
        game.TakeAll();
        game.Run(3f);
        Assert.Equal(1, raised);
    }

    /// <summary>An album takes longer to fill than a chase lasts, so the larger prize waits for the player.</summary>
    /// <param name="isOld">The chase was completed before the server kept what it adds.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RaiseThePrizeOfAnAlbumThatIsFullOnlyAfterItsEnd(bool isOld)
    {
        using CollectorsBoard game = isOld
            ? new(CollectorsBoard.AlmostWithChase("card_101_9"), "card_101_9_bundle")
            : new(CollectorsBoard.AlmostWithChase("card_101_9", "card_111_9"), "card_111_9_bundle", "card_101_9_bundle");
        if (isOld)
        {
            game.ComeBackAt("2026-01-21T20:00:00Z");
            game.TakeAll();
        }
        else
        {
            game.Win();
        }

        long raised = ReadPrize(game);

        game.ComeBackAt("2026-02-04T20:00:00Z");
        game.TakeAll();
        game.OpenAlbum();
        Assert.Equal((false, raised), (game.Managers.Features.Get<MidChaseManager>().IsEventVisible, ReadPrize(game)));
        FillAlbum(game, raised);
    }

    /// <summary>Several chases fall into one album.</summary>
    [Fact]
    public void RaiseThePrizeFurtherThanTheOneBefore()
    {
        using var game = new CollectorsBoard(
            CollectorsBoard.AlmostWithChase("card_101_9", "card_111_9"), "card_111_9_bundle");
        long usual = ReadPrize(game);
        game.Win();
        long raised = ReadPrize(game);
        Assert.True(raised > usual);

        string[] cards = [.. game.Server.Get<CardBook>().ChaseOf(1).SelectMany(set => set.Cards).Select(card => card.Id)];
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            CollectorsBoard.Own(player, cards.Except(["card_211_9"]));
            player.Write("outcomes", "usual", new OutcomeQueue(["card_211_9_bundle", "card_101_9_bundle"], []));
        });
        game.ComeBackAt("2026-02-19T20:00:00Z");
        game.TakeAll();
        Assert.Equal(raised, ReadPrize(game));
        game.Win();
        Assert.Equal(2d, (double)(ReadPrize(game) - usual) / (raised - usual), tolerance: 0.01);
        FillAlbum(game, ReadPrize(game));
    }

    /// <summary>The album was full, and its prize raised by another chase, so this one counts for the next prize.</summary>
    [Fact]
    public void RaiseThePrizeOfAnAlbumThatIsBegunAnewAfterItsEnd()
    {
        using var game = new CollectorsBoard(CollectorsBoard.AlmostWithChase("card_111_9"), "card_111_9_bundle", "card_101_9_bundle");
        string id = game.Player.GetPlayFabId();
        game.Server.Change(id, player =>
        {
            Album album = game.Server.Get<Album>();
            album.Save(player, album.Run(player)!, new AlbumProgress(IsChaseApplied: true));
        });
        game.ComeBackAt("2026-01-21T20:00:00Z");
        game.TakeAll();
        game.Win();

        game.ComeBackAt("2026-02-04T20:00:00Z");
        game.TakeAll();
        game.OpenAlbum();
        game.Click(game.Router.SceneObject.GetAllBelow<CollectionPage>().Single().reCompleteButton);
        game.TakeAll();
        long raised = ReadPrize(game);
        Assert.True(raised > ReadCoins(game.Managers.Features.Get<SeasonalAlbumsManager>().GetValidPrizes()));

        game.Server.Change(id, CollectorsBoard.Almost("card_101_9"));
        game.ComeBackAt("2026-02-05T08:00:00Z");
        game.TakeAll();
        Assert.Equal(raised, ReadPrize(game));
        FillAlbum(game, raised);
    }

    /// <summary>Wins the last card.</summary>
    private static void FillAlbum(CollectorsBoard game, long prize)
    {
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.TakeAll();
        long coins = game.Player.GetCurrency("CN");
        game.Win();
        Assert.True(game.Player.GetCurrency("CN") - coins >= prize);
    }

    private static long ReadPrize(CollectorsBoard game) => ReadCoins(game.Managers.Features.Get<AlbumTab>().ResolveAlbumPrizes());

    private static long ReadCoins(Dictionary<string, object?> prizes) =>
        long.Parse($"{((IDictionary<string, object?>)prizes["CN"]!)["text"]}", System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>Until the chase's cards are loaded, the album's own cards go on coming.</summary>
    [Fact]
    public void BeginThoughItsCardsCouldNotBeReadAtOnce()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(player => player.Level = 14, wrapTransport: network.Wrap, at: "2026-01-21T11:58:00Z");
        game.CloseNews();
        game.ExpectsErrors = true;
        network.RefusedPath = "/v2/rpc/GetCollection";
        game.RunUntil(() => game.Events.Any(sent => sent["event"] == "InitCardsCollection_exception"), 300f);

        game.Server.GivePrize(game.Player.GetPlayFabId(), "pack_1", "");
        game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find("pack_1")!, "", RewardGainSource.Gae).Forget("Paying a prize");
        game.RunUntil(() => game.Router.popUps.FindShown<ChestRewardPopup>() != null);
        game.AnswerNews();

        network.Requests.Clear();
        game.Run(125f);
        Assert.InRange(network.Requests.Count(request => request.Path == "/v2/rpc/GetCollection"), 1, 3);

        network.RefusedPath = null;
        MidChaseManager chase = game.Managers.Features.Get<MidChaseManager>();
        CardsCollection cards = game.Managers.Features.Get<CardsCollection>();
        game.RunUntil(() => chase.Event!.MidChaseSetIds.All(cards.Sets.ContainsKey), 90f);
    }

    /// <summary>The server puts only cards on pillars that the game has loaded, and the first pillar is planned at the start, too.</summary>
    [Fact]
    public void LieOnTheFirstPillarAlsoWhenItsCardsLoadSlowly()
    {
        var network = new FaultyNetwork
        {
            // Real time, because the game's clock waits for the answer.
            WaitsFor = request => request.RequestUri!.AbsolutePath == "/v2/rpc/GetCollection"
                ? Task.Delay(TimeSpan.FromSeconds(0.3), TimeProvider.System) : Task.CompletedTask
        };
        using var game = new CollectorsBoard(network, CollectorsBoard.AlmostWithChase("card_111_9"), "card_111_9_bundle");
        game.TakeAll();
        game.Win();
        Assert.True(game.Managers.Features.Get<MidChaseManager>().IsMidChaseComplete());
    }

    /// <summary>Where the chase is switched off, its cards don't raise the prize for the whole album: neither here nor on the server.</summary>
    [Theory]
    [InlineData("""{ "json": { "album_mid_chase_configuration": { "enabled": false } } }""")]
    [InlineData("""{ "groups": [{ "id": "calm", "json": { "album_mid_chase_configuration": { "enabled": false } } }] }""")]
    public void BringNothingWhereItIsSwitchedOff(string settings)
    {
        Dictionary<string, string> content = CollectorsBoard.First("card_109_9_bundle");
        content["title-data"] = settings;
        using var game = new CollectorsBoard(new FaultyNetwork(), CollectorsBoard.AlmostWithChase("card_109_9"), content);
        game.TakeAll();
        Assert.False(game.Managers.Features.Get<MidChaseManager>().IsConfigFetched);
        game.Win();
        Assert.Contains("albumComplete", game.Seen);
    }

    [Fact]
    public void RunWithoutPicturesOfItsOwn()
    {
        using var game = new PlayedBoard(
            player => player.Level = 14, at: CollectorsBoard.DAY, content: new() { ["album/chase"] = """{ "art": null }""" });
        MidChaseManager chase = game.Managers.Features.Get<MidChaseManager>();
        game.RunUntil(() => chase.IsEventActive);
        Assert.Equal(2, chase.Event!.SetCount);
    }

    /// <summary>The announcement opens once. After that, only the mark on the album's tab says that there is something new.</summary>
    [Fact]
    public void BeAnnouncedOnce()
    {
        using var game = new PlayedBoard(player => player.Level = 14, at: CollectorsBoard.DAY);
        game.CloseNews(until: MidChaseManager.ENTRY_POPUP_ID);
        game.Run(0.5f);
        game.Click(game.Router.popUps.OpenPopups.Single(open => open.id == MidChaseManager.ENTRY_POPUP_ID).close!);
        game.CloseNews();

        game.ComeBackAt("2026-01-21T20:00:00Z");
        MidChaseManager chase = game.Managers.Features.Get<MidChaseManager>();
        game.RunUntil(() => chase.IsEventActive);
        Assert.False(chase.ShowEntryPopup());
        Assert.True(chase.IsTutorialQueued);

        // Reports use the chase's configuration as its id. The id on devices also has the name of its pictures.
        Assert.StartsWith($"{chase.Event!.Id}_chase_2026-", chase.Event.UninqueId, StringComparison.Ordinal);
    }
}
