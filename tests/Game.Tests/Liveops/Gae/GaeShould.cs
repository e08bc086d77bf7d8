using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Raids;

namespace Kestrane.Tests.Liveops;

public sealed class GaeShould
{
    private const string TURN_CALL = "/v2/rpc/ProcessTurn";
    private const float TWO_DAYS = 2f * 24f * 3600f;

    /// <summary>The player's own first bar is locked on the first island. It opens with the second one, and runs for two days.</summary>
    [Fact]
    public void OpenWithTheSecondIsland()
    {
        using var game = new PlayedBoard(
            player => player.Balances["CN"] = 1_000_000, at: "2026-01-06T12:30:00Z", events: ["Gae"], content: new() { ["title-data"] = "{}" });
        GAEEventManager gae = game.Managers.Features.Get<GAEEventManager>();
        GaeBar bar = game.Router.Find<GaeBar>("gaeBar")!;
        Assert.Equal(("TutorialGae", true), (gae.LiveopsID, bar.IsLocked));
        Assert.Equal("", bar.timeText!.Text);

        // Another event has opened, whose currency is among the bar's prizes.
        Dictionary<string, uint> prize = gae.Event!.GaeBase.CurrentMission.prize_bundle.virtual_currencies!;
        var other = new EventLocalCurrencyHandler("other", "star");
        game.Models.Catalog.AddVcHandler(other);
        prize.Add("other", 1);
        other.SetAvailable(true);
        game.Run(1f);
        Assert.True(bar.IsLocked);
        prize.Remove("other");

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1.5f);
        game.Click(game.Router.islandPage.buildAllButton.button);
        PressOnUntil(game, () => !bar.IsLocked);

        // The popup doesn't open while the player builds a bridge.
        game.Run(1f);
        game.StartBuilding();
        game.RunUntil(() => game.Router.popUps.OpenPopups.Any(popup => popup is GaePopup));
        Assert.False(game.Board.IsTurnInProgress);
        game.CloseNews(until: "gae");
        game.Run(1f);
        game.Click(game.Find<GaePopup>().info!);
        game.RunUntil(() => game.Router.popUps.OpenPopups.Any(popup => popup is { id: "gaeInfo", SceneObject.IsActiveInScene: true }));
        game.Run(0.5f);
        var sources = (GaePopup)game.Router.popUps.OpenPopups.First(popup => popup.id == "gaeInfo");
        Assert.NotEmpty(sources.gaeRewardsTable!.gaeRewardsTableItems);
        Assert.All(game.Router.popUps.OpenPopups, popup => Assert.Equal("First harvest", ((GaePopup)popup).title.Text));
        game.Click(sources.play);
        game.Run(0.5f);
        game.Click(game.Find<GaePopup>().play);
        game.Run(5f);
        Assert.InRange(gae.Event!.GetSecondsRemaining(game.Player.ServerTime), TWO_DAYS - 60f, TWO_DAYS);
        Assert.Equal(0, game.Router.popUps.OpenPopupsAmount);
        Assert.StartsWith("0/", bar.AmountCounter.text!.Text, StringComparison.Ordinal);
        game.AssertEqualBooks();

        game.ComeBackAt("2026-01-07T08:00:00Z");
        gae = game.Managers.Features.Get<GAEEventManager>();
        Assert.Equal((true, false), (gae.IsAvailable(), gae.ShowEntryPopup()));
    }

    /// <summary>The server announces a locked bar for thirty days, and then again.</summary>
    [Fact]
    public void WaitForThePlayerHoweverLongTheFirstIslandTakes()
    {
        using var game = new PlayedBoard(at: "2026-01-06T12:30:00Z", events: ["Gae"]);
        game.ComeBackAt("2026-02-05T12:28:00Z");
        game.FramesPerSecond = 10;
        game.Run(240f);
        GAEEventManager gae = game.Managers.Features.Get<GAEEventManager>();
        Assert.Equal(("TutorialGae", true), (gae.LiveopsID, gae.Event?.IsLocked));
    }

    /// <summary>The server counts a raid for the old bar for a while after its end.</summary>
    [Fact]
    public void KeepTheBooksEqualWhenARaidComesBetweenTwoBars()
    {
        using var game = new RaidingBoard(
            firstBar: """{ "GaeBase": { "missions": [{ "goal": 30, "prize_bundle": { "virtual_currencies": { "CN": 100 } } }] } }""");
        DateTimeOffset end = game.Host.Clock.Provider.GetUtcNow().AddDays(2);
        game.ComeBackAt(end.AddSeconds(-20).ToString("O"));
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), session => game.Server.Get<FirstBar>().Add(session, "tutorial_gae_collectable_large", 1));
        game.Server.Change(game.Player.GetPlayFabId(), session => game.Server.Get<FirstBar>().Add(session, "tutorial_gae_collectable_small", 1));
        GAEEventManager gae = game.Managers.Features.Get<GAEEventManager>();
        game.RunUntil(() => gae.Event == null);

        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        game.OpenChests(steal);
        double found = steal.score.counter.Value;
        game.GoHome(steal);
        game.RunUntil(() => game.Player.GetCoins() > before + found);
        game.AssertEqualBooks();
    }

    /// <summary>Without an answer the game can't know whether the server has counted the turn, so it reloads the bar.</summary>
    [Theory]
    [InlineData(true, 20)]
    [InlineData(false, 0)]
    public void ShowTheServersPointsAfterATurnWithoutAnAnswer(bool isCounted, int expected)
    {
        var network = new FaultyNetwork();
        Dictionary<string, string> content = new()
        {
            ["outcomes"] = """{ "first": ["tutorial_gae_collectable_large", "sog"] }"""
        };
        using var game = new PlayedBoard(
            player => player.Level = 2, at: "2026-01-06T12:30:00Z", events: ["Gae"], wrapTransport: network.Wrap, content: content);
        GAEEventManager gae = game.Managers.Features.Get<GAEEventManager>();
        game.ExpectsErrors = true;
        if (isCounted)
            network.GarblesAnswer = request => request.RequestUri!.AbsolutePath == TURN_CALL;
        else
            network.RefusedPath = TURN_CALL;

        game.Build();
        (network.GarblesAnswer, network.RefusedPath) = (_ => false, null);
        game.RunUntil(() => gae.Event != null);
        Assert.Equal(("TutorialGae", expected), (gae.LiveopsID, gae.Event!.GaeBase.Total));
        game.Run(1f);
        Assert.True(game.Router.Find<GaeBar>("gaeBar")!.SceneObject.IsActiveInScene);
        game.Build();
        game.AssertEqualBooks();
    }

    [Fact]
    public void ExplainItselfWhenPressed()
    {
        using var game = new PlayedBoard(player => player.Level = 10, at: "2026-01-06T12:30:00Z", events: ["Gae"]);
        game.Click(game.Router.Find<GaeBar>("gaeBar")!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [GaePopup { SceneObject.IsActiveInScene: true }]);
        Assert.Equal("0/400", game.Find<GaePopup>().GaeBar.AmountCounter.text!.Text);

        game.Run(0.5f);
        game.Click(game.Find<GaePopup>().play);
        game.RunUntil(() => game.Router.popUps.OpenPopupsAmount == 0);
        Assert.Contains(game.Events, sent =>
            sent["event"] == "gae_popup_closed" && sent["action_taken"] == "Play_button" && sent["current_bar"] == "1");
    }

    private static void PressOnUntil(PlayedBoard game, Func<bool> goal) => game.RunUntil(() =>
    {
        if (goal())
            return true;

        if (FindNext(game) is { } next)
        {
            game.Run(0.5f);
            if (!goal() && FindNext(game) == next)
                game.Click(next);
        }

        return false;
    }, seconds: 90f);

    private static Component? FindNext(PlayedBoard game)
    {
        if (game.Router.islandsMap.SceneObject.IsActiveInScene)
            return null;

        PopUp? popup = game.Router.popUps.FindShown();
        Component? next = popup != null ? popup.FindLastButton() : game.Router.islandPage.continueBtn;
        return next != null && IsOffered(next) ? next : null;
    }

    private static bool IsOffered(Component button) =>
        button.SceneObject.IsActiveInScene && (button as Button ?? button.SceneObject.Get<Button>())?.IsInteractable != false;
}
