using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>Tickets come among prizes like others, which the server has given too.</summary>
public sealed class GuessingShould
{
    [Theory]
    [InlineData("guess_ticket_bundle")]
    [InlineData("flip_ticket_bundle")]
    public void BringHomeWhatWasWon(string ticket)
    {
        using PlayedBoard game = Open(gems: 500);
        for (int i = 0; i < 3; i++)
        {
            Task prize = Win(game, ticket);
            GuessingCanvas canvas = Enter(game);
            int wanted = i + 1;
            while (canvas.Exists() && canvas.bank.Values.Count(counter => counter.Value > 0) < wanted && Guess(game, canvas))
            {
            }

            GoHome(game, prize);
        }
    }

    /// <summary>To the last round, whatever it costs.</summary>
    [Theory]
    [InlineData("guess_ticket_bundle")]
    [InlineData("flip_ticket_bundle")]
    public void BringTheGrandPrizeAtTheEnd(string ticket)
    {
        using PlayedBoard game = Open(gems: 5_000);
        Task prize = Win(game, ticket);
        GuessingCanvas canvas = Enter(game);
        while (canvas.Exists() && Guess(game, canvas))
        {
        }

        GoOn(game, () => prize.IsCompleted);
        game.Run(1f);
        game.AssertEqualBooks();
    }

    private static PlayedBoard Open(int gems) => new(player => (player.Level, player.Balances["GM"]) = (15, gems));

    private static Task Win(PlayedBoard game, string ticket)
    {
        game.Server.GivePrize(game.Player.GetPlayFabId(), ticket, "by_level");
        return game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find(ticket)!, "by_level", RewardGainSource.DailyRewards);
    }

    private static GuessingCanvas Enter(PlayedBoard game)
    {
        GoOn(game, () => game.Host.Scenes.Find<GuessingCanvas>() is { } canvas && CanGuess(canvas));
        return game.Find<GuessingCanvas>();
    }

    /// <summary>Guesses once, and again after a wrong guess. False when there is nothing left to guess.</summary>
    private static bool Guess(PlayedBoard game, GuessingCanvas canvas)
    {
        Button choice = canvas.board.Choices[Random.Shared.Next(canvas.board.Choices.Count)];
        game.Click(choice);
        game.Run(0.5f);
        GoOn(game, () => !canvas.Exists() || CanGuess(canvas) || !Find(game).IsInScene);
        return canvas.Exists() && CanGuess(canvas);
    }

    private static bool CanGuess(GuessingCanvas canvas) => canvas.board.Choices is [{ IsInteractable: true }, ..];

    private static void GoHome(PlayedBoard game, Task prize)
    {
        if (!prize.IsCompleted && game.Host.Scenes.Find<GuessingCanvas>() is { controls.IsInteractable: true })
        {
            game.PressBack();
            GuessingCanvas canvas = game.Find<GuessingCanvas>();
            game.RunUntil(() => canvas.popUps.OpenPopups is [GuessingConfirmPopup { SceneObject.IsActiveInScene: true }]);
            game.Run(0.5f);
            game.Click(canvas.popUps.OpenPopups[0].actionButton!);
        }

        GoOn(game, () => prize.IsCompleted);
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>Answers whatever lies in front, until that has come true. Another guess is bought.</summary>
    private static void GoOn(PlayedBoard game, Func<bool> condition) => game.RunUntil(() =>
    {
        Popups? own = game.Host.Scenes.Find<GuessingCanvas>()?.popUps;
        PopUp? front = game.Router.popUps.OpenPopups.Concat(own?.OpenPopups ?? []).FirstOrDefault(popup => popup.SceneObject.IsActiveInScene);
        if (front == null)
            return condition();

        game.Run(0.5f);
        Button? next = front is LosePopup lost ? lost.price.button : front.SceneObject.GetAllBelow<Button>().LastOrDefault(HeadlessGame.CanClick);
        if (next.Exists() && HeadlessGame.CanClick(next))
            game.Click(next);
        return false;
    }, 90f);

    private static MiniGamesManager Find(PlayedBoard game) => game.Managers.Features.Get<MiniGamesManager>();
}
