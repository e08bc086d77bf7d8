using Kestrane.Stage;

namespace Kestrane.Tests.App;

/// <summary>Days and weeks of the whole game.</summary>
public sealed class SimulatedPlayerShould
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void HaveEqualBooksAtEveryMidnightWhateverGoesWrong(int seed)
    {
        using var player = new SimulatedPlayer(seed, trouble: Trouble.All);
        player.PlayDays(Length.Of(brief: 1, full: 14));

        Assert.NotEmpty(player.Troubles);
        Assert.True(player.Player.Level > 1);
    }

    [Fact]
    public void TellSinceWhenTheBooksDiffer()
    {
        using var player = new SimulatedPlayer();
        int turns = 0;
        player.OnActed += action =>
        {
            if (action.StartsWith("a turn", StringComparison.Ordinal) && ++turns == 3)
                player.Server.Change(player.Player.GetPlayFabId(), session => session.Balances.Add("GM", 13_600));
        };

        string message = Assert.Throws<SimulationException>(() => player.PlayDays(1)).Message;
        Assert.Contains("Day 1 with seed 1", message, StringComparison.Ordinal);
        Assert.Contains("13,600 missing in the game", message, StringComparison.Ordinal);
        Assert.Contains("Different since a ", message, StringComparison.Ordinal);
    }
}
