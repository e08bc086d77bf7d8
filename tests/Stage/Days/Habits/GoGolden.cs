using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Buys the golden season pass as soon as the player can pay it.</summary>
internal sealed class GoGolden : IHabit
{
    private const int PRICE = 400;

    /// <summary>Comes before <see cref="TendVine"/>, so that golden presents can be claimed, too.</summary>
    public int Place => 6;

    public string? Act(SimulatedPlayer player)
    {
        PopUp? front = player.Router.FindFront();
        if (front is ConfirmationItemPopUp question && player.Router.popUps.OpenPopups.OfType<PassPopup>().Any())
        {
            player.Press(question.finalFinishButton);
            player.Game.Run(2f);
            return "a golden vine";
        }

        if (front is not PassPopup vine || player.Player.GetGems() < PRICE || !HeadlessGame.CanClick(vine.activateButton))
            return null;

        player.Press(vine.activateButton);
        player.Game.Run(1f);
        return "a wish for gold";
    }
}
