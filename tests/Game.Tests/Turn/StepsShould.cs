using System.Net;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Turn;

/// <summary>Turns cost steps; time and prizes bring new ones. Game and server count them separately, and have to agree.</summary>
public sealed class StepsShould
{
    private const string GRANT = "/v2/rpc/GrantRegeneratedEnergy", STEPS_ON_PILLARS = """{ "first": ["steps", "steps", "steps"] }""";

    private readonly FaultyNetwork network = new();

    /// <summary>The server has paid a prize that fills up the energy, while the player is still looking at it.</summary>
    [Theory]
    [InlineData(93, 10)]
    [InlineData(93, 5)]
    public void RegenerateOnceWhileAPrizeIsOpen(int steps, int prize)
    {
        using PlayedBoard game = Open(steps, secondsToNext: 10);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances.Add("ST", prize));
        game.Run(12f);
        game.Await(game.Managers.Prizes.GrantVirtualCurrencies(
            new Dictionary<string, long> { ["ST"] = prize }, new PrizeOccasion(RewardGainSource.Gae)));
        game.Run(25f);
        game.AssertEqualBooks();
    }

    /// <summary>New energy comes while the bridge grows, while the reel spins, or while the character walks to steps it has won.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(2f)]
    [InlineData(3f)]
    [InlineData(4f)]
    public void RegenerateOnceDuringATurn(float secondsToNext)
    {
        using PlayedBoard game = Open(steps: 97, secondsToNext: 10);
        game.RunUntil(() => game.Router.stepsTimer.GetTimer() <= secondsToNext);
        game.Build();
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>With auto-play there is no pause between turns.</summary>
    [Fact]
    public void RegenerateDuringAutoPlay()
    {
        using PlayedBoard game = Open(steps: 50, secondsToNext: 10);
        game.Board.OnTurnEnded.Add(Build);
        Build();
        game.RunUntil(() => game.Events.Any(sent => sent["event"].StartsWith("give_", StringComparison.Ordinal)), seconds: 15f);

        game.Board.OnTurnEnded.Remove(Build);
        game.RunToEndOfTurn();
        game.Run(1f);
        game.AssertEqualBooks();

        void Build() => game.Board.StartBridge(isAutoBet: true, isBuildPerfect: true, speedMultiplier: 2f);
    }

    /// <summary>The game reads its balances before its call for new energy has succeeded.</summary>
    [Fact]
    public void BeRightWhenTheBankIsReadBeforeTheServerHasGivenThem()
    {
        using PlayedBoard game = Open(steps: 50, secondsToNext: 5);
        game.ExpectsErrors = true;
        network.Answer = request => request.RequestUri!.AbsolutePath == GRANT
            ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError, """{"code":13,"message":"Something went wrong","number":13}""") : null;
        game.RunUntil(() => game.Player.GetSteps() == 55);
        game.Await(game.Player.LoadVirtualCurrencies());
        network.Answer = _ => null;
        game.Run(40f);
        Assert.Equal(55, game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    /// <summary>The server has refused a prize that had filled up the energy.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GoOnRegeneratingAfterAPrizeWasTakenBack(bool isServerOutOfOrder)
    {
        using PlayedBoard game = Open(steps: 50, secondsToNext: 300);
        game.Player.GiveSteps(60);
        Assert.False(game.Router.stepsTimer.active);

        game.ExpectsErrors = isServerOutOfOrder;
        network.RefusedPath = isServerOutOfOrder ? "/v2/rpc/GetEnergyTimer" : null;
        game.Await(game.Router.TakeOverBalances(game.Player));
        game.Run(1f);
        network.RefusedPath = null;
        game.RunUntil(() => game.Router.stepsTimer.active);
        game.AssertEqualBooks();
    }

    /// <summary>The booster for higher bets has ended when the server receives the last turn with one.</summary>
    [Fact]
    public void BeTheSameWhenTheServerCountsALowerBet()
    {
        using PlayedBoard game = Open(steps: 300, secondsToNext: 0, player =>
        {
            player.Level = 13;
            player.Write("booster", BoosterIds.BetMania, new Server.Boosters.Started(player.Created, 60));
        });
        Bet bet = game.Models.Game.bet;
        while (bet.value != 20)
            bet.Increase(game.Player.GetSteps(), isBoosterActive: true);

        game.StartBuilding();
        game.Leave(100f);
        game.RunToEndOfTurn();
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// Neither side has any steps left, but the game has paid for a higher bet than the server, and has therefore won more.
    /// </summary>
    [Fact]
    public void BeTheSameWhenTheServerHadFewer()
    {
        using PlayedBoard game = Open(steps: 5, secondsToNext: 300, player => player.Level = 3);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["ST"] = 3);
        Bet bet = game.Models.Game.bet;
        while (bet.value != 5)
            bet.Increase(game.Player.GetSteps(), isBoosterActive: false);

        game.Build();
        game.Run(1f);
        game.AssertEqualBooks();
    }

    private PlayedBoard Open(int steps, int secondsToNext, Action<PlayerSession>? prepare = null) => new(
        player =>
        {
            player.Balances["ST"] = steps;
            player.Write("energy", player.Created.AddSeconds(secondsToNext - 600));
            prepare?.Invoke(player);
        },
        device => device.SetInt(BetManager.BET_UNLOCKED_KEY, 1), wrapTransport: network.Wrap, content: new() { ["outcomes"] = STEPS_ON_PILLARS });
}
