using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Plays the guessing game of a ticket. Sometimes buys another guess, and usually leaves before the last level.</summary>
internal sealed class PlayGuesses : IHabit
{
    private const int GUESSES_BEFORE_HOME = 5, LOSSES_BEFORE_GIVING_UP = 3;

    /// <summary>
    /// Comes before <see cref="CloseNews"/>, because popups of the board wait until the player has left the scene, and before other events: a
    /// ticket can be among their prizes, and they wait until it is used.
    /// </summary>
    public int Place => 3;

    public string? Act(SimulatedPlayer player)
    {
        if (!player.Managers.Features.Get<MiniGamesManager>().IsInScene)
            return null;

        GuessingCanvas? canvas = player.Game.Host.Scenes.Find<GuessingCanvas>();
        if ((FindNews(player, player.Router.popUps) ?? FindNews(player, canvas?.popUps)) is { } news)
            player.Press(news);
        else if (canvas is not { controls.IsInteractable: true }
            || !canvas.board.Choices.Exists(choice => choice.IsInteractable && HeadlessGame.CanClick(choice)))
            player.Game.Run(0.5f);
        else if (player.Luck.Next(GUESSES_BEFORE_HOME) == 0)
        {
            player.Press(canvas.backButton);
            return "enough of guessing";
        }
        else
        {
            List<Button> choices = canvas.board.Choices.FindAll(HeadlessGame.CanClick);
            player.Press(choices[player.Luck.Next(choices.Count)]);
            return "a guess";
        }

        return "a moment in the theatre";
    }

    /// <summary>The last button of the front popup, or the one that buys another guess.</summary>
    private static Button? FindNews(SimulatedPlayer player, Popups? popups) => popups?.FindShown() switch
    {
        LosePopup lost when lost.gems.Value >= 5 && player.Luck.Next(LOSSES_BEFORE_GIVING_UP) > 0 => lost.price.button,
        var front => front?.FindPress()
    };
}
