using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Raids;

namespace Kestrane.Tests.App;

/// <summary>
/// The device's clock jumps because the lid was closed in the middle of something, or because the clock was corrected. The connection is
/// lost each time.
/// </summary>
public sealed class LeapInTimeShould
{
    /// <summary>The jumps in hours.</summary>
    public static TheoryData<float> Leaps => [3f, -24f, 31f * 24f];

    [Theory]
    [MemberData(nameof(Leaps))]
    public void CostNothingOfATurn(float hours)
    {
        using var game = new PlayedBoard(hasCable: true);
        long before = game.Player.GetCoins();
        game.StartBuilding();
        Leap(game, hours);
        long won = Finish(game, before);

        Assert.True(won > 0);
        Assert.Equal(before + won, game.ServerBank["CN"]);
    }

    [Theory]
    [MemberData(nameof(Leaps))]
    public void CostNothingOfARaid(float hours)
    {
        using var game = new RaidingBoard(hasCable: true);
        long before = game.Player.GetCoins();
        StealMiniGame steal = game.GoStealing();
        game.Click(steal.stealGameItem[4].button);
        Leap(game, hours);
        game.Run(2f);
        game.OpenChests(steal);
        double shown = steal.score.counter.Value;
        game.Click(steal.quitButton);
        long won = Finish(game, before);

        Assert.Equal(shown, won);
        Assert.Equal(before + won, game.ServerBank["CN"]);
    }

    /// <summary>The server has carried out the purchase, but its answer is lost.</summary>
    [Theory]
    [MemberData(nameof(Leaps))]
    public void NeitherLoseNorRepeatAPurchase(float hours)
    {
        using var game = new PlayedBoard(player => player.Balances["GM"] = 100, hasCable: true);
        game.MeetsSilence = true;
        game.Cable!.LosesAnswers = true;
        game.Managers.Features.Get<ShopManager>().Buy("steps_50").Forget("Buying steps");
        game.Run(0.5f);
        game.Cable.LosesAnswers = false;
        Leap(game, hours);
        game.Run(10f);
        if (!game.IsOnBoard)
            game.RunToBoard();
        game.Run(10f);

        Assert.Equal((75, 150), (game.ServerBank["GM"], game.ServerBank["ST"]));
        Assert.Equal((75, 150), (game.Player.GetGems(), game.Player.GetSteps()));
    }

    private static void Leap(PlayedBoard game, float hours)
    {
        game.Cable!.Cut();
        game.Sleep(hours * 3600f);
    }

    /// <summary>Runs until the turn is over or the game has restarted. Returns what was won.</summary>
    private static long Finish(PlayedBoard game, long before)
    {
        long coins = before;
        game.RunUntil(() =>
        {
            if (!game.IsOnBoard)
                return true;

            coins = game.Player.GetCoins();
            return !game.Board.IsTurnInProgress;
        }, 90f);
        game.Run(10f);
        if (!game.IsOnBoard)
            game.RunToBoard();
        return coins - before;
    }
}
