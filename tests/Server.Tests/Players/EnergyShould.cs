using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class EnergyShould
{
    /// <summary>The game asks for an amount, but the elapsed time alone decides what the player gets.</summary>
    [Theory]
    [InlineData(1_000_000, 0, 0)]
    [InlineData(1_000_000, 1, 1)]
    [InlineData(1_000_000, 3, 3)]
    [InlineData(-5, 3, 0)]
    [InlineData(1_000_000, 1000, 1000)]
    public async Task BePaidForTheElapsedTimeOnly(long asked, int periods, int worth)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        EnergyClock rules = await Empty(server, player);

        server.Clock.Advance(TimeSpan.FromSeconds(periods * rules.PeriodSeconds));
        Assert.Equal((periods * rules.PeriodSeconds).ToString(), await player.Call("GetEnergyTimer"));

        // The call is sent twice: time that has been paid isn't paid again.
        await player.Call("GrantRegeneratedEnergy", new { Amount = asked });
        await player.Call("GrantRegeneratedEnergy", new { Amount = asked });
        Assert.Equal(Math.Min(worth * rules.StepsPerPeriod, rules.Cap), await Steps(player));
    }

    [Fact]
    public async Task CarryTheRestOfAPeriodOver()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        EnergyClock rules = await Empty(server, player);

        for (int i = 0; i < 3; i++)
        {
            server.Clock.Advance(TimeSpan.FromSeconds(rules.PeriodSeconds * 1.5));
            await player.Call("GrantRegeneratedEnergy", new { Amount = 1000 });
        }

        // This is worth four and a half periods.
        Assert.Equal(4 * rules.StepsPerPeriod, await Steps(player));
    }

    /// <summary>The game reports when a turn began. The server doesn't believe a time before the player's last call.</summary>
    [Theory]
    [InlineData(2_000_000_000, 600)]
    [InlineData(400, 400)]
    [InlineData(-5, 0)]
    public async Task CountFromTheStartOfTheTurnThatLeavesTheCap(int told, int believed)
    {
        await using RunningServer server = await RunningServer.Start();
        await server.LogIn("device");
        server.Clock.Advance(TimeSpan.FromHours(20));
        TestPlayer player = await server.LogIn("device");
        await server.Change(player, record => record.Balances["ST"] = server.Get<Economy>().Energy.Cap + 1);

        foreach (int minutes in (int[])[30, 10])
        {
            Assert.Equal("0", await player.Call("GetEnergyTimer"));
            server.Clock.Advance(TimeSpan.FromMinutes(minutes));
            await player.Call("ProcessTurn", new { transaction_id = $"{minutes}", bet = 1, seconds_since_start = told });
        }
        Assert.Equal(believed.ToString(), await player.Call("GetEnergyTimer"));
    }

    /// <summary>
    /// No energy regenerates while the player has all of it. Otherwise, a changed game could double the energy of each visit.
    /// </summary>
    [Fact]
    public async Task NotRegenerateForTheTimeInWhichItWasFull()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        EnergyClock rules = server.Get<Economy>().Energy;
        server.Clock.Advance(TimeSpan.FromHours(20));
        await server.Change(player, record => server.Get<Energy>().Spend(record, rules.Cap, int.MaxValue));
        await player.Call("GrantRegeneratedEnergy", new { Amount = rules.Cap });
        Assert.InRange(await Steps(player), 0, rules.Cap / 10);
    }

    /// <summary>The server settles a game that was broken off, which may bring energy, before the player gets back what has regenerated.</summary>
    [Fact]
    public async Task RegenerateBelowThePrizesOfALogin()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("device");
        EnergyClock rules = await Empty(server, player);
        var won = new Ladder { Won = [new PrizeBundle { virtual_currencies = new() { ["ST"] = 10 } }] };
        await server.Change(player, record => record.Write("guessing_match", new GuessingGames.Match("broken off", "guess_basic", won)));

        server.Clock.Advance(TimeSpan.FromDays(1));
        player = await server.LogIn("device");
        await player.Call("GrantRegeneratedEnergy", new { Amount = 1000 });
        Assert.Equal(rules.Cap + 10, await Steps(player));
    }

    private static async Task<long> Steps(TestPlayer player) =>
        (await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency"))["ST"];

    /// <summary>Plays until no steps are left.</summary>
    private static async Task<EnergyClock> Empty(RunningServer server, TestPlayer player)
    {
        await server.Change(player, record => server.Get<Energy>().Spend(record, int.MaxValue));
        return server.Get<Economy>().Energy;
    }
}
