namespace Kestrane.Stage;

/// <summary>Leaves the game for a while in the middle of whatever it is, as somebody does whose doorbell rings.</summary>
internal sealed class AnswerCalls : IHabit
{
    private const int ACTIONS_PER_CALL = 150, LONGEST_SECONDS = 400, LONGEST_IN_A_TURN = 30;

    /// <summary>Before everything else: nobody chooses the moment.</summary>
    public int Place => 1;

    public string? Act(SimulatedPlayer player)
    {
        if (player.Now >= player.EndOfVisit || player.Luck.Next(ACTIONS_PER_CALL) > 0)
            return null;

        // What the server has paid already comes only when the turn goes on.
        bool isOnTheWay = player.Board.IsTurnInProgress || player.Account.Describe(player.Now) != "";
        player.Game.Leave(player.Luck.Next(1, isOnTheWay ? LONGEST_IN_A_TURN : LONGEST_SECONDS));
        player.Game.Run((float)player.Luck.NextDouble());
        return "a look at the door";
    }
}
