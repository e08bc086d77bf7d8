using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Account;

public sealed class EnergyShould : Devices
{
    private readonly MovedTime serverTime;

    public EnergyShould() : this(new MovedTime())
    {
    }

    private EnergyShould(MovedTime clock) : base(clock) => serverTime = clock;

    /// <summary>The device's own clock stands still while the player is away, so only the server knows how much time has passed.</summary>
    [Theory]
    [InlineData(0, 595, 0, 5)]
    [InlineData(0, 1500, 10, 300)]
    [InlineData(0, 7200, 60, 600)]
    [InlineData(0, 14400, 100, null)]
    [InlineData(95, 1500, 5, null)]
    public void RegenerateWhileThePlayerIsAway(int before, int secondsAway, int gained, int? secondsToNext)
    {
        Play(playsDownTo: before);
        serverTime.Advance(TimeSpan.FromSeconds(secondsAway));

        using Installation game = Open();
        game.Enter();
        (_, BoardSteps board) = Board(game);

        Assert.Equal(gained, board.Gained);
        Assert.Equal(before + gained, game.Player.GetSteps());
        Assert.Equal(secondsToNext != null, board.IsTimerActive);
        if (secondsToNext is { } expected)
            Assert.InRange(board.SecondsLeft, expected - 2f, expected);

        game.Do(game.Player.LoadVirtualCurrencies);
        Assert.Equal(before + gained, game.Player.GetSteps());
    }

    [Fact]
    public void RegenerateInBatchesWhileTheGameIsOpen()
    {
        Play(playsDownTo: 88);
        using Installation game = Open();
        game.Enter();
        (RegeneratedEneregyManager energy, BoardSteps board) = Board(game);

        foreach (int expected in new[] { 93, 98, 100 })
        {
            Assert.True(board.IsTimerActive);
            serverTime.Advance(TimeSpan.FromSeconds(600));
            game.Run(601f);
            game.Do(() => energy.GiveEnergyTask);
            Assert.Equal(expected, game.Player.GetSteps());
        }

        Assert.False(board.IsTimerActive);
        game.Do(game.Player.LoadVirtualCurrencies);
        Assert.Equal(100, game.Player.GetSteps());
    }

    /// <summary>
    /// The server pays an event's prizes as soon as they are won, but the game counts them only when the player is back on the board. Until
    /// then, the two amounts of energy differ.
    /// </summary>
    [Fact]
    public void RegenerateOnlyAfterAnEventsPrizesAreCounted()
    {
        Play(playsDownTo: 98);
        using Installation game = Open();
        game.Enter();
        (RegeneratedEneregyManager energy, _) = Board(game);

        energy.BeginVisit();
        Server.Change(game.Player.GetPlayFabId(), player => player.Balances.Add("ST", 4));
        serverTime.Advance(TimeSpan.FromSeconds(600));
        game.Run(601f);
        game.Player.GiveSteps(4);
        energy.EndVisit();
        game.Do(() => energy.GiveEnergyTask);

        Assert.Equal(102, game.Player.GetSteps());
        game.Do(game.Player.LoadVirtualCurrencies);
        Assert.Equal(102, game.Player.GetSteps());
    }

    [Fact]
    public void RegenerateAfterAFailedCall()
    {
        Play(playsDownTo: 0);
        serverTime.Advance(TimeSpan.FromSeconds(1200));
        var network = new FaultyNetwork();
        using Installation game = Open(wrapTransport: network.Wrap);
        game.Enter();
        game.ExpectsErrors = true;

        network.RefusedPath = "/v2/rpc/GetEnergyTimer";
        (RegeneratedEneregyManager energy, _) = Board(game);
        Assert.Equal(0, game.Player.GetSteps());

        network.RefusedPath = null;
        energy.GiveEnergy(EnergyGiveType.RegeneratedEnergy);
        game.Do(() => energy.GiveEnergyTask);
        Assert.Equal(10, game.Player.GetSteps());
    }

    private static (RegeneratedEneregyManager Energy, BoardSteps Board) Board(Installation game)
    {
        var economy = new Tolvik.Game(game.TitleData, game.Host.Preferences);
        economy.Init();
        var energy = new RegeneratedEneregyManager(game.Player, economy, game.Client, new NoNotifications(), game.Host);
        var board = new BoardSteps(game.Host);
        energy.OnSceneLoaded(board);

        // The player comes back to the game at the same moment, which asks for the energy a second time.
        energy.GiveEnergy(EnergyGiveType.RegeneratedEnergy);
        game.RunUntil(() => energy.GiveEnergyTask.IsCompleted);
        game.Run(0.1f);
        return (energy, board);
    }

    private void Play(int playsDownTo)
    {
        using Installation game = Open();
        game.Enter();
        int steps = (int)game.Player.GetSteps() - playsDownTo;
        Server.Change(game.Player.GetPlayFabId(), player => Server.Get<Energy>().Spend(player, steps));
    }
}
