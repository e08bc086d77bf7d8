using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public sealed class GuessingDaysShould
{
    /// <summary>Refusals are left out: the game notices refused energy only at the next bridge, which may be a long time later.</summary>
    private const Trouble TROUBLE = Trouble.All & ~Trouble.Refusals;

    /// <summary>
    /// Tickets come with the first mission bar. After restarts and lost messages, game and server have the same balances at midnight.
    /// </summary>
    [Fact]
    public void KeepEqualBooksInTheLittleTheatre()
    {
        using var player = new SimulatedPlayer(
            seed: 11, trouble: TROUBLE, at: "2026-01-06T19:00:00Z", prepare: session => (session.Level, session.Balances["ST"]) = (10, 80),
            content: new()
            {
                ["gae/tutorial"] = """
                {
                  "GaeBase": {
                    "missions": [
                      { "goal": 10, "milestones": [], "prize_bundle": { "bundle_id": "guess_ticket_bundle", "virtual_currencies": {} },
                        "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } },
                      { "goal": 10, "milestones": [], "prize_bundle": { "bundle_id": "flip_ticket_bundle", "virtual_currencies": {} },
                        "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } },
                      { "goal": 400, "milestones": [], "prize_bundle": { "bundle_id": "guess_ticket_bundle", "virtual_currencies": {} },
                        "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } }
                    ]
                  }
                }
                """,
            });
        List<string> done = [];
        player.OnActed += done.Add;

        player.PlayDays(Length.Of(brief: 1, full: 5));

        Assert.Contains("a guess", done);
    }
}
