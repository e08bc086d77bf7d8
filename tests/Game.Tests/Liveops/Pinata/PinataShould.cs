using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Liveops;

public sealed class PinataShould
{
    private const string SATURDAY = "2026-01-10T19:00:00Z";

    /// <summary>By clicks, from the popup of the event's first day over two donkeys to the empty hand, and back.</summary>
    [Fact]
    public void BePlayedWithWhatTheBoardHasBrought()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY);
        game.CloseNews(until: "pinataEntryPopup");
        GaePopup entry = Assert.IsType<GaePopup>(game.Router.popUps.OpenPopups[0]);
        game.Run(0.5f);
        game.Click(entry.play);
        PinataCanvas canvas = WaitForScene(game);
        Answer(game, canvas, "pinataIntroPopup");
        game.RunUntil(() => !canvas.hit.IsLocked);

        PinataManager pinata = game.Managers.Features.Get<PinataEvent>();
        long coins = game.Player.GetCurrency("CN");
        for (int i = 0; i < 4; i++)
            game.Click(canvas.hit);
        Assert.Equal((4, 1L), (pinata.Event!.LastScore, game.Player.GetCurrency("PI")));

        // The last one opens it, and then there is nothing left for the next.
        game.Click(canvas.hit);
        Answer(game, canvas, "outOfBatsPopup");
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        IReadOnlyDictionary<string, string> report = game.Events.First(sent => sent["event"] == "pinata_login_status");
        Assert.Equal(
            Texts.HashString(game.Player.GetPlayFabId() + report["pinata_start_date"] + report["pinata_end_date"]), report["pinata_user_event_id"]);
        game.CloseNews();
        game.RunUntil(() => !game.Router.popUps.HasEventsInStack());
        game.Run(3f);
        Assert.True(game.Player.GetCurrency("CN") > coins);
        Assert.Equal((1, 0), (pinata.Event!.CurrentMission, pinata.Event.LastScore));
        game.AssertEqualBooks();
        game.Build();
    }

    [Fact]
    public void LieOnPillarsByTheBet()
    {
        using var game = new PlayedBoard(
            player => player.Level = 8, at: SATURDAY, content: new() { ["outcomes"] = """{ "first": ["pinata_bat_collectable"] }""" });
        game.CloseNews();
        Sticker badge = game.Router.Find<Sticker>("PinataBadge")!;
        Assert.Equal(5, badge.Counter!.Value);

        game.Build();
        game.Run(2f);
        Assert.Equal(6, badge.Counter.Value);
        Assert.Contains(Assert.Single(game.Managers.Slots.OpenFx), game.Host.Scenes.FindAll<Slot>()[0].fxs.Keys);
        game.AssertEqualBooks();
    }

    /// <summary>The event's popup comes in a chain with others, and the event may end while the player is there.</summary>
    [Fact]
    public void HoldBackEverythingElseUntilThePlayerLeaves()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-13T10:57:00Z", addFeatures: [typeof(Latecomer)]);
        game.CloseNews(until: "pinataEntryPopup");
        game.Run(0.5f);
        game.Click(Assert.IsType<GaePopup>(game.Router.popUps.OpenPopups[0]).play);
        PinataCanvas canvas = WaitForScene(game);
        Answer(game, canvas, "pinataIntroPopup");
        game.RunUntil(() => !canvas.hit.IsLocked);
        game.FramesPerSecond = 10;
        game.Run(240f);
        game.FramesPerSecond = 60;
        Assert.Empty(game.Router.popUps.OpenPopups);

        Answer(game, canvas, "eventEndedPopup");
        game.Run(0.5f);
        for (int i = 0; i < 5; i++)
            game.Click(canvas.hit);
        Answer(game, canvas, "eventEndedPopup");
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "liteModeEntryPopup" }]);
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();
        Assert.Null(game.Managers.Features.Get<PinataEvent>().Event);
        Assert.False(game.Router.Find<Sticker>("PinataBadge")!.SceneObject.IsActive);
    }

    /// <summary>What hangs there halfway stays so, and so does what the player has left.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GoOnWhereThePlayerHasLeft(bool isByMinimising)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY);
        game.CloseNews(until: "pinataEntryPopup");
        game.Run(0.5f);
        game.Click(((GaePopup)game.Router.popUps.OpenPopups[0]).play);
        PinataCanvas canvas = WaitForScene(game);
        Answer(game, canvas, "pinataIntroPopup");
        game.RunUntil(() => !canvas.hit.IsLocked);
        game.Click(canvas.hit);
        game.Click(canvas.hit);
        if (isByMinimising)
            game.Leave(20f);
        else
            game.Click(canvas.back);
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();

        game.ComeBackAt("2026-01-11T09:00:00Z");
        game.AnswerNews();
        Assert.Equal((2, 3L), (game.Managers.Features.Get<PinataEvent>().Event!.LastScore, game.Player.GetCurrency("PI")));
    }

    /// <summary>While the clouds close, and while they open again.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(0.8f)]
    [InlineData(1.2f)]
    public void LetThePlayerHomeWhoLooksAwayOnTheWayThere(float seconds)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY);
        game.CloseNews(until: "pinataEntryPopup");
        game.Run(0.5f);
        game.Click(((GaePopup)game.Router.popUps.OpenPopups[0]).play);
        game.Run(seconds);
        game.Leave(20f);
        game.Run(10f);
        if (game.Host.Scenes.Find<PinataCanvas>() is { } canvas)
        {
            Answer(game, canvas, "pinataIntroPopup");
            game.RunUntil(() => !canvas.hit.IsLocked);
            game.Click(canvas.back);
        }

        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();
        game.Build();
    }

    [Fact]
    public void BeginAnewInTheNextPhase()
    {
        using PlayedBoard game = OpenEverything(phases: 2);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "pinataEntryPopup", SceneObject.IsActiveInScene: true }]);
        PinataManager pinata = game.Managers.Features.Get<PinataEvent>();
        Assert.Equal((2, 0, 4L), (pinata.Event!.ChainIndex, pinata.Event.Total, game.Player.GetCurrency("PI")));
        Assert.Equal(57, game.Player.GetCurrency("GM"));
        game.AssertEqualBooks();
    }

    [Fact]
    public void CountNoBatsThatNobodyNeedsAnyMore()
    {
        using PlayedBoard game = OpenEverything(phases: 1);
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        game.CloseNews();
        Sticker badge = game.Router.Find<Sticker>("PinataBadge")!;
        Assert.Equal((true, false), (badge.SceneObject.IsActive, badge.Counter!.SceneObject.IsActive));
    }

    private static PlayedBoard OpenEverything(int phases)
    {
        string terms = $$"""
            {
              "phases": {{phases}}, "start": 9,
              "config": {
                "missions": [
                  { "goal": 2, "prize_bundle": { "virtual_currencies": { "ST": 1 } } },
                  { "goal": 3, "prize_bundle": { "virtual_currencies": { "GM": 7 } } }
                ]
              }
            }
            """;
        var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, content: new() { ["pinata/donkey"] = terms });
        game.CloseNews(until: "pinataEntryPopup");
        game.Run(0.5f);
        game.Click(((GaePopup)game.Router.popUps.OpenPopups[0]).play);
        PinataCanvas canvas = WaitForScene(game);
        Answer(game, canvas, "pinataIntroPopup");
        for (int hits = 0; hits < 5; hits++)
        {
            game.RunUntil(() => !canvas.hit.IsLocked);
            game.Click(canvas.hit);
        }

        Answer(game, canvas, "pinataCompletePopup");
        return game;
    }

    private static PinataCanvas WaitForScene(PlayedBoard game)
    {
        game.RunUntil(() => game.Host.Scenes.Active.Name.StartsWith("Minigame", StringComparison.Ordinal));
        return game.Find<PinataCanvas>();
    }

    private static void Answer(PlayedBoard game, PinataCanvas canvas, string id)
    {
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ SceneObject.IsActiveInScene: true }]);
        PopUp popup = canvas.popUps.OpenPopups[0];
        Assert.Equal(id, popup.id);
        game.Run(0.5f);
        game.Click(popup.actionButton!);
    }

    [Follows(EventType.AppLoad)]
    public sealed class Latecomer(Router router) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(1);

        public override Task<PopUp?> Render(EventType eventsType) => router.popUps.FindAsync("liteModeEntryPopup");
    }
}
