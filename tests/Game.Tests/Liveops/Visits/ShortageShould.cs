using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

/// <summary>A press on the main button of an event's scene, for which the player has too little left.</summary>
public sealed class ShortageShould
{
    /// <summary>
    /// Offers rest for hours after they were seen. Without one, the bet is lowered as long as that helps, and then the content says what brings
    /// more.
    /// </summary>
    [Theory]
    [InlineData("Dice", "2026-01-14T19:00:00Z", Currencies.DICE_THROWS)]
    [InlineData("Trail", "2026-01-07T19:00:00Z", Currencies.TRAIL_SPINS)]
    public void NeverLeaveAPressWithoutAnAnswer(string liveopsId, string at, string currency)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, events: [liveopsId], content: new()
        {
            [$"{liveopsId}/event".ToLowerInvariant()] = """{ "config": { "tools": { "more": "Ask the fox for more." } } }""",
        });
        game.GoOn(() => game.Host.Scenes.Find<EventCanvas>() is { } scene && FindButton(scene).isInteractable);
        game.Run(3f);
        game.GoOn(() => true);
        EventCanvas canvas = game.Find<EventCanvas>();
        PlayButton button = FindButton(canvas);
        game.Click(button);
        game.GoOn(() => canvas.controls.IsInteractable);

        Have(100);
        BetButton bet = canvas.SceneObject.GetAllBelow<BetButton>().Single();
        game.Click(bet);
        game.Click(bet);
        game.Click(bet);
        Assert.EndsWith("5", bet.text.Text, StringComparison.Ordinal);
        Have(4);
        game.Click(button);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { SceneObject.IsActiveInScene: true }]);
        game.Run(1f);
        game.PressBack();
        game.RunUntil(() => game.Router.popUps.OpenPopupsAmount == 0);
        game.Run(1f);

        game.Click(button);
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ id: "highestBetPopup", SceneObject.IsActiveInScene: true }]);
        game.RunUntil(() => canvas.popUps.OpenPopupsAmount == 0);
        Assert.EndsWith("2", bet.text.Text, StringComparison.Ordinal);

        Have(0);
        game.Click(button);
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ id: "eventEmptyPopup", SceneObject.IsActiveInScene: true }]);
        Assert.Equal("Ask the fox for more.", canvas.popUps.OpenPopups[0].bodyTextHolder!.textEl.Text);
        game.Run(0.7f);
        game.PressBack();
        game.Run(1f);
        Assert.True(canvas.Exists());

        game.Click(button);
        game.GoOn(() => !canvas.Exists() && game.Host.Scenes.Active.Name == TransitionManager.GAME_SCENE_ID);
        game.AnswerNews();
        game.AssertEqualBooks();

        void Have(long amount)
        {
            game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances[currency] = amount);
            game.Await(game.Player.LoadVirtualCurrencies());
        }
    }

    private static PlayButton FindButton(EventCanvas canvas) => canvas.SceneObject.GetAllBelow<PlayButton>().Single();
}
