using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public class RocketDaysShould
{
    private const int GOAL = 4;

    /// <summary>This bar is short enough to be filled by the six rockets of one evening, though some of them burst.</summary>
    private static readonly string bar = $$"""
        {
          "start": 60,
          "GaeBase": { "missions": [{
            "goal": {{GOAL}},
            "prize_bundle": { "bundle_id": "pack_2", "virtual_currencies": { "CN": 100 } },
            "backup_prize_bundle": { "virtual_currencies": { "ST": 20 } },
            "milestones": [{ "goal": 2, "prize_bundle": { "virtual_currencies": { "GM": 4, "CN": 40 } } }]
          }] }
        }
        """;

    /// <summary>
    /// The player restarts the game and loses messages. Each prize must be paid once, and the bar's grand prize must be reached.
    /// </summary>
    [Fact]
    public void EndWithAFullBarAndEqualBooks()
    {
        using var player = new SimulatedPlayer(
            seed: 4, trouble: Trouble.All, at: "2026-01-24T19:00:00Z", prepare: record => (record.Level, record.Balances["ST"]) = (8, 40),
            content: new() { ["rocket/event"] = bar });
        player.PlayDays(Length.Of(brief: 1, full: 3));
        Assert.InRange(player.Server.Look(player.Player.GetPlayFabId(), player.Server.Get<Rockets>().PointsOf), GOAL, int.MaxValue);
    }
}
