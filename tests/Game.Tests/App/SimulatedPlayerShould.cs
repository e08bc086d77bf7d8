using Kestrane.Stage;

namespace Kestrane.Tests.App;

/// <summary>A simulated player plays the whole game for days and weeks.</summary>
public sealed class SimulatedPlayerShould
{
    /// <summary>Players with the server's own content, and with that of <see cref="OtherWorld"/>.</summary>
    public static TheoryData<int, int, string, bool> Lives => [.. new TheoryDataRow<int, int, string, bool>[]
    {
        new(1, 1, "2026-01-05T19:00:00Z", false),
        new(5, 13, "2026-02-02T13:00:00Z", true),
        new(3, 30, "2026-02-15T08:00:00Z", false),
        new(2, 13, "2026-02-02T13:00:00Z", false),
        new(4, 1, "2026-01-05T19:00:00Z", true),
    }.Take(Length.Of(brief: 3, full: 5))];

    /// <summary>In their full length, the lives include every event of the calendar.</summary>
    [Theory]
    [MemberData(nameof(Lives))]
    public void HaveEqualBooksAtEveryMidnightWhateverGoesWrong(int seed, int level, string at, bool isInOtherWorld)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: Trouble.All, at: at, prepare: session => session.Level = level, content: isInOtherWorld ? OtherWorld.Content : null);
        player.PlayDays(Length.Of(brief: 1, full: 28));

        Assert.NotEmpty(player.Troubles);
        Assert.True(player.Player.Level > 1);
    }

    /// <summary>A failure that happens once must be repeatable.</summary>
    [Fact]
    public void LiveTheSameLifeAgainWithTheSameLuck()
    {
        List<string> first = Live(), second = Live();
        Assert.NotEmpty(first);
        Assert.Equal(first, second);

        static List<string> Live()
        {
            using var player = new SimulatedPlayer(
                seed: 5, trouble: Trouble.All, at: "2026-02-02T13:00:00Z", prepare: session => session.Level = 13, content: OtherWorld.Content);
            List<string> actions = [];
            player.OnActed += action => actions.Add($"{player.Now:O} {action}, {player.Player.GetCoins()} coins");
            player.PlayUntil(player.Now.AddHours(Length.Of(brief: 1, full: 7 * 24)));
            return actions;
        }
    }

    [Fact]
    public void TellSinceWhenTheBalancesDiffer()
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
