/*
 * Act handles both directions of lite mode. While it is on, a random draw at each call decides
 * when to press the exit badge; while it is off, one draw in each visit decides whether to press
 * the build button and take the offer that FindPlayOn finds in front. lastVisit holds the
 * EndOfVisit of the visit whose draw was made.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Sometimes plays in lite mode when the energy is used up, and leaves it before its energy is used up, too.</summary>
internal sealed class PlayOnLightly : IHabit
{
    private const int VISITS_PER_LOAN = 2, ACTIONS_BEFORE_END = 40;

    private DateTimeOffset lastVisit;

    /// <summary>Comes before <see cref="BuildBridges"/>, which needs energy.</summary>
    public int Place => 80;

    public string? Act(SimulatedPlayer player)
    {
        Router router = player.Router;
        if (player.Now >= player.EndOfVisit || player.Board.IsTurnInProgress)
            return null;

        if (player.Player.IsInLiteMode)
        {
            // Next(40) is 0 in one of 40 draws on average; other draws return null, so that later
            // habits can play a turn.
            if (player.Luck.Next(ACTIONS_BEFORE_END) > 0 || !HeadlessGame.CanClick(router.exitLiteModeBadge))
                return null;

            player.Press(router.exitLiteModeBadge);
            player.Game.Run(2f);
            return "enough of light steps";
        }

        if (!player.Managers.LiteMode.CanJoinLiteMode() || lastVisit == player.EndOfVisit || !HeadlessGame.CanClick(router.buildButton))
            return null;

        // Noted before the draw, so a visit that loses it, about every second one, isn't drawn for
        // again.
        lastVisit = player.EndOfVisit;
        if (player.Luck.Next(VISITS_PER_LOAN) > 0)
            return null;

        player.Press(router.buildButton);
        player.Game.Run(2f);
        if (FindPlayOn(router) is { } playOn)
        {
            player.Press(playOn);
            player.Game.Run(2f);
        }

        return "a wish for light steps";
    }

    private static Button? FindPlayOn(Router router) => router.FindFront() switch
    {
        KeepPlayingOffer offer => offer.playOnButton,
        OutOfEnergyPopup popup => popup.playOnButton,
        _ => null
    };
}
