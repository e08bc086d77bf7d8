using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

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
        game.CloseNews();
        game.RunUntil(() => !game.Router.popUps.HasEventsInStack());
        game.Run(3f);
        Assert.True(game.Player.GetCurrency("CN") > coins);
        Assert.Equal((1, 0), (pinata.Event!.CurrentMission, pinata.Event.LastScore));
        game.AssertEqualBooks();
        game.Build();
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
}
