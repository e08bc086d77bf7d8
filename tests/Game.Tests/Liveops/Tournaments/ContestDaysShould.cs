using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

/// <summary>A simulated player takes part in the race on a Sunday, and collects the prize on Monday.</summary>
public sealed class ContestDaysShould
{
    [Theory]
    [InlineData(1, Trouble.None)]
    [InlineData(2, Trouble.All)]
    public void BringTheirPrizesAndKeepTheBooksEqual(int seed, Trouble trouble)
    {
        using var player = new SimulatedPlayer(
            seed, new Skill(VisitsADay: 3, LongestVisit: 4), trouble, "2026-01-11T12:10:00Z",
            session => (session.Level, session.Balances["ST"]) = (10, 300));
        HashSet<string> reported = [];
        player.OnActed += _ => reported.UnionWith(player.Game.Events.TakeLast(50).Select(sent => sent["event"]));

        player.PlayDays(Length.Of(brief: 2, full: 14));
        Assert.Superset(new HashSet<string> { "player_joined_bucket", "race_end_reward_collection" }, reported);
    }
}
