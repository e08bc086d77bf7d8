using Kestrane.Rules;

namespace Kestrane.Server.Tests;

public class EnergyShould
{
    /// <summary>The amount is the caller's wish; the clock decides.</summary>
    [Theory]
    [InlineData(1_000_000, 0, 0)]
    [InlineData(1_000_000, 1, 1)]
    [InlineData(1_000_000, 3, 3)]
    [InlineData(-5, 3, 0)]
    [InlineData(1_000_000, 1000, 1000)]
    public async Task GiveWhatTheElapsedTimeIsWorth(long asked, int periods, int worth)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        EnergyClock rules = await Empty(server, player);

        server.Clock.Advance(TimeSpan.FromSeconds(periods * rules.PeriodSeconds));
        Assert.Equal((periods * rules.PeriodSeconds).ToString(), await player.Call("GetEnergyTimer"));

        // Twice: time that was paid isn't paid again.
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

        // Four and a half periods.
        Assert.Equal(4 * rules.StepsPerPeriod, await Steps(player));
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
