using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public sealed class DuelDaysShould
{
    private const string EASY = """{ "config": { "strong_rivals": [0, 0, 0.5], "strong_finish": 0.5 } }""";

    [Theory]
    [InlineData(1, Trouble.None)]
    [InlineData(2, Trouble.All)]
    public void BringTheirPrizesAndKeepTheBooksEqual(int seed, Trouble trouble)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: trouble, at: $"2026-01-08T{Length.Of(brief: 23, full: 12)}:00:00Z",
            prepare: session => (session.Level, session.Balances["ST"]) = (9, Length.Of(brief: 150, full: 2_000)),
            content: new() { ["duels"] = EASY });
        HashSet<string> reported = [];
        player.OnActed += _ => reported.UnionWith(player.Game.Events.TakeLast(50).Select(sent => sent["event"]));

        player.PlayDays(Length.Of(brief: 1, full: 4));
        string[] expected = ["duel_started", "duel_ended", "duel_reward_collected", "grand_prize_reward_collected"];
        Assert.Superset(new HashSet<string>(expected[..Length.Of(brief: 3, full: 4)]), reported);
    }
}
