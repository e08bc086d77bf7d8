using Kestrane.Stage;

namespace Kestrane.Tests.Tutorial;

public sealed class FirstStepsShould(ITestOutputHelper output)
{
    /// <summary>All that can be won, less the price of the buildings. Only the ways between pillars are of different lengths.</summary>
    private const int LEAST_COINS = 16_200, MOST_COINS = 17_400;

    /// <summary>Whoever hurries loses nothing, and neither does whoever takes all the time in the world.</summary>
    [Theory]
    [InlineData(0.1f, 10)]
    [InlineData(1.5f, 8)]
    [InlineData(40f, 3)]
    public void LeadEverybodyToABoardOfTheirOwn(float secondsToThink, double goodBridges)
    {
        using var player = new Newcomer(secondsToThink, goodBridges);
        while (player.IsInTutorial)
            Tell(player, player.Act());

        CheckEnd(player);
    }

    /// <summary>Wherever it is closed, nothing is built or paid twice, and nobody begins anew.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void GoOnWhereTheGameWasClosed(int seed)
    {
        var luck = new Random(seed);
        using var player = new Newcomer();
        while (player.IsInTutorial)
        {
            string done = player.Act();
            Tell(player, done);
            Assert.True(player.Played < TimeSpan.FromHours(1), "The player is locked in.");
            if (done == "" || luck.Next(3) > 0)
                continue;

            player.Game.Run(luck.NextSingle() * 4f);
            player.Restart();
        }

        CheckEnd(player);
    }

    private static void CheckEnd(Newcomer player)
    {
        player.Game.Run(5f);
        Dictionary<string, long> bank = player.Game.Player.virtualCurrency;
        Assert.Equal(player.ServerBank.OrderBy(entry => entry.Key), bank.OrderBy(entry => entry.Key));
        Assert.InRange(bank["CN"], LEAST_COINS, MOST_COINS);
        Assert.Equal((100, 2, 2), (bank["ST"], bank["XP"], bank["SH"]));
        Assert.Equal(2, player.Game.Player.island!.CompletedItems.Count());

        // From here on it is the ordinary game.
        for (int act = 0; act < 100 && player.Game.Player.Level == 1; act++)
            player.Act();
        Assert.Equal(player.ServerBank["GM"], player.Game.Player.GetGems());
    }

    private void Tell(Newcomer player, string done)
    {
        if (done != "")
            output.WriteLine($"{player.Played:hh\\:mm\\:ss} {done}");
    }
}
