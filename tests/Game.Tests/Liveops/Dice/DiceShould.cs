using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Liveops;

/// <summary>The season's second Tuesday begins a picnic of four days, which players of level 8 are always invited to.</summary>
public sealed class DiceShould
{
    [Fact]
    public void LeadToTheBoardAndBackWithWhatWasWon()
    {
        using PlayedBoard game = Open();
        DiceCanvas canvas = Enter(game);
        DiceEventsManager dice = Find(game);
        Assert.Equal("30 30 30", $"{game.ServerBank["DS"]} {game.Player.GetCurrency("DS")} {canvas.tokensCounter.Value}");
        while (!dice.HasRewardsToGrant)
            Roll(game, canvas);

        game.PressBack();
        GoOn(game, () => !dice.IsInScene);
        Assert.False(dice.HasRewardsToGrant);
        game.Run(1f);
        game.AssertEqualBooks();
        Assert.Equal(Look(game).Board.Score, dice.Event!.EventSceneGae.Total);
    }

    private static PlayedBoard Open(Action<PlayerSession>? prepare = null, bool hasCable = false) => new(
        player =>
        {
            player.Level = 8;
            prepare?.Invoke(player);
        },
        at: "2026-01-14T19:00:00Z", hasCable: hasCable);

    private static DiceCanvas Enter(PlayedBoard game)
    {
        GoOn(game, () => game.Host.Scenes.Find<DiceCanvas>() is { controls.IsInteractable: true, spinButton.isInteractable: true });
        return game.Find<DiceCanvas>();
    }

    private static void Roll(PlayedBoard game, DiceCanvas canvas)
    {
        game.Click(canvas.spinButton);
        GoOn(game, () => !canvas.Exists() || canvas.controls.IsInteractable);
    }

    /// <summary>Presses the last button of whatever lies in front, until that has come true.</summary>
    private static void GoOn(PlayedBoard game, Func<bool> condition) => game.RunUntil(() =>
    {
        Popups? own = game.Host.Scenes.Find<DiceCanvas>()?.popUps;
        PopUp? front = game.Router.popUps.OpenPopups.Concat(own?.OpenPopups ?? []).FirstOrDefault(popup => popup.SceneObject.IsActiveInScene);
        if (front == null)
            return condition();

        game.Run(0.5f);
        if (front.SceneObject.GetAllBelow<Button>().LastOrDefault(HeadlessGame.CanClick) is { } button)
            game.Click(button);
        return false;
    }, 60f);

    private static DiceEventsManager Find(PlayedBoard game) => game.Managers.Features.Get<DiceEventsManager>();

    private static Picnic.Progress Look(PlayedBoard game) =>
        game.Server.Look(game.Player.GetPlayFabId(), player => game.Server.Get<Picnic>().Find(player)!.Value.Progress);
}
