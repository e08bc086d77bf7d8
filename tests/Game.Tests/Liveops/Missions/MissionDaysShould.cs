using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public sealed class MissionDaysShould
{
    private static readonly string[] boosters = ["bar_x2_30m_bundle", "steal_x2_30m_bundle", "island_25_30m_bundle", "bet_mania_30m_bundle"];

    [Theory]
    [InlineData(1, Trouble.None)]
    [InlineData(2, Trouble.All)]
    public void BringTheirPrizesAndKeepTheBooksEqual(int seed, Trouble trouble)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: trouble, at: "2026-01-10T11:30:00Z", prepare: session => (session.Level, session.Balances["ST"]) = (13, 2_000),
            content: new() { ["store"] = $"[{string.Join(',', boosters.SelectMany(Sell))}]" });
        HashSet<string> reported = [], worked = [];
        player.OnActed += _ =>
        {
            foreach (IReadOnlyDictionary<string, string> sent in player.Game.Events.TakeLast(50))
            {
                reported.Add(sent["event"]);
                if (sent["event"] == "booster_received")
                    worked.Add(sent["booster_type"]);
            }
        };

        player.PlayDays(Length.Of(brief: 1, full: 14));
        Assert.Superset(new HashSet<string> { "milestone_completed", "missions_reward_claimed", "mes_reward_collected" }, reported);
        Assert.InRange(worked.Count, Length.Of(brief: 1, full: boosters.Length), boosters.Length);
    }

    /// <summary>Makes the booster the cheapest item of the first two weekends' markets.</summary>
    private static IEnumerable<string> Sell(string booster, int index) => "AB".Select(market => $$"""
        {
            "id": "mes_{{char.ToLowerInvariant(market)}}_{{index + 1}}", "type": "mes", "event": "Mes{{market}}", "price": { "M{{market}}": 5 },
            "limits": { "availability": 1 }, "vcmultipliers_id": "by_level", "images": [{ "id": "goods", "image_address": "gift" }],
            "prize_bundle": { "bundle_id": "{{booster}}" }, "backup_prize_bundle": { "virtual_currencies": { "ST": 15 } }
        }
        """);
}
