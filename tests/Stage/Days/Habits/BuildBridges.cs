using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Plays turns while there is energy, with the bets that the player's <see cref="Daring"/> chooses.</summary>
internal sealed class BuildBridges : IHabit
{
    /// <summary>With raids, popups and a look at the island now and then.</summary>
    private const double SECONDS_OF_TURN = 8;

    public int Place => 90;

    public string? Act(SimulatedPlayer player)
    {
        Bet bet = player.Models.Game.bet;
        long steps = player.Player.GetSteps();
        if (steps == 0 || player.Now >= player.EndOfVisit)
            return null;

        // A popup may have opened another page, which has no build button.
        MenuTab board = player.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        if (!board.IsSelected())
        {
            player.Press(board);
            return "the way back to the board";
        }

        if (!player.Player.IsInLiteMode)
            ChooseBet(player, bet, steps);
        return bet.value > steps ? null : Build(player);
    }

    public static string Build(SimulatedPlayer player)
    {
        // During the tutorial a bridge stops at the right length, and waits for the button to be released.
        GamePlayManager board = player.Board;
        if (board.IsBabySteps)
            board.OnRoadOnMaxLength += board.ReleaseBridge;

        // A player never presses in the very frame in which the last turn ends.
        player.Game.RunFrame();
        if (player.Board.IsTurnInProgress || player.Router.popUps.OpenPopupsAmount > 0)
            return "a moment on the board";

        player.EnergyUsed += player.Player.IsInLiteMode ? 0 : player.Models.Game.bet.value;
        bool isGood = player.Luck.NextDouble() * 10 < player.Skill.GoodBridges;
        player.Board.StartBridge(isAutoBet: false, isBuildPerfect: isGood, speedMultiplier: 1f);
        if (!isGood)
        {
            player.Game.RunFrame();
            player.Board.ReleaseBridge();
        }

        // A popup that was delayed by a call may open during the turn, and has to be closed.
        player.Game.RunUntil(() => !player.Board.IsTurnInProgress || PlayRaids.IsAway(player) || player.Router.popUps.OpenPopupsAmount > 0, 60f);
        board.OnRoadOnMaxLength -= board.ReleaseBridge;
        return $"a turn with a bet of {player.Models.Game.bet.value}";
    }

    private static void ChooseBet(SimulatedPlayer player, Bet bet, long steps)
    {
        int[] possible = player.Managers.Bets.BetIsAvailable() ? [.. bet.GetPossibleBets(steps)] : [bet.value];
        double wanted = steps * SECONDS_OF_TURN / Math.Max((player.EndOfVisit - player.Now).TotalSeconds, 60);
        int[] affordable = [.. possible.Where(value => value <= steps).DefaultIfEmpty(possible.Min()).Order()];
        int chosen = player.Skill.Daring switch
        {
            Daring.Least => affordable[0],
            Daring.Most => affordable[^1],
            _ => affordable.FirstOrDefault(value => value >= wanted, affordable[^1]),
        };
        for (int press = 0; press < possible.Length && bet.value != chosen; press++)
            bet.Increase(steps, isBoosterActive: false);
    }
}
