/*
 * During a turn, Act may swap the given opponent for one from the friends or revenge list. One
 * call opens the list from the attack screen, and a later one presses the first clickable attack
 * in it, or closes it if there is none.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Sometimes attacks a friend or takes revenge, instead of attacking the given opponent.</summary>
internal sealed class PickOpponents : IHabit
{
    private const int RAIDS_PER_CHOICE = 4;

    /// <summary>
    /// The last attack screen for which a choice was drawn, so that repeated calls don't draw
    /// again.
    /// </summary>
    private AttackMiniGame? seen;

    /// <summary>Comes before <see cref="PlayRaids"/> and <see cref="CloseNews"/>.</summary>
    public int Place => 2;

    public string? Act(SimulatedPlayer player)
    {
        if (!player.Board.IsTurnInProgress)
            return null;

        if (player.Router.FindFront() is FriendsRevengePopup list)
        {
            Button? attack = list.SceneObject.GetAllBelow<OpponentTab>().Select(row => row.attack).FirstOrDefault(HeadlessGame.CanClick);
            player.Press(attack ?? list.close!);
            player.Game.Run(1f);
            return attack == null ? "no opponent to attack" : "a choice of an opponent";
        }

        AttackMiniGame? screen = player.Raids.SceneObject.GetAllBelow<AttackMiniGame>().FirstOrDefault(known => known.SceneObject.IsActiveInScene);
        if (screen == null || screen == seen || player.Router.FindFront() != null)
            return null;

        Button[] ways = [.. new[] { screen.topPanel.friends, screen.topPanel.revenge }
            .Where(button => button.SceneObject.IsActiveInScene && HeadlessGame.CanClick(button))];
        if (ways.Length == 0)
            return null;

        // Remembered before the draw, so a refusal, three times in four, holds for this screen. A
        // screen without clickable ways isn't remembered and is looked at again.
        seen = screen;
        if (player.Luck.Next(RAIDS_PER_CHOICE) > 0)
            return null;

        player.Press(ways[player.Luck.Next(ways.Length)]);
        player.Game.Run(1f);
        return "a search for an opponent";
    }
}
