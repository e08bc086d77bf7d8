using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Enters the picnic when its badge shows a number, throws the dice a few times, and returns to the board.</summary>
internal sealed class PlayDice : IHabit
{
    private const int THROWS_PER_VISIT = 5;

    private int thrown;

    /// <summary>Comes before <see cref="CloseNews"/>, because popups of the board wait until the player has left the scene.</summary>
    public int Place => 9;

    public string? Act(SimulatedPlayer player)
    {
        DiceEventsManager dice = player.Managers.Features.Get<DiceEventsManager>();
        if (!dice.IsInScene)
        {
            thrown = 0;
            return player.Now < player.EndOfVisit && player.OpenBadge("diceBadge") ? "a look at the picnic" : null;
        }

        DiceCanvas? board = player.Game.Host.Scenes.Find<DiceCanvas>();
        if ((player.Router.popUps.FindShown()?.FindPress() ?? board?.popUps.FindShown()?.FindPress()) is { } news)
            player.Press(news);
        else if (board is not { spinButton.isInteractable: true, IsBusy: false } || !HeadlessGame.CanClick(board.spinButton))
            player.Game.Run(0.5f);
        else if (board.spinButton.isTurnAllowed && thrown < THROWS_PER_VISIT)
        {
            thrown++;
            player.Press(board.spinButton);
            return "a throw of the dice";
        }
        else
        {
            player.Press(board.backButton);
            return "enough of the dice";
        }

        return "a moment at the picnic";
    }
}
