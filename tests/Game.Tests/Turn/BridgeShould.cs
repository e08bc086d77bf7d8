using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Game.Tests.Turn;

public class BridgeShould
{
    [Fact]
    public void CarryTheCharacterToTheNextPillar()
    {
        using var game = new PlayedSampleBoard("", "Single Gold");
        for (int i = 0; i < 8; i++)
        {
            game.Board.StartBridge(isAutoBet: true, isBuildPerfect: true, 1f);
            game.RunToEndOfTurn();
        }

        Assert.Equal(Enumerable.Repeat(SuccessLevel.Perfect, 8), game.Turns.Levels);
    }
}
