using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

/// <summary>Runs the game with content that has one of each: a single bet, two islands without rewards, an album with one card.</summary>
public sealed class SmallWorldShould
{
    private const string ONE_BET = """
        { "levelStartLock": 0, "levelUnlockBets": 0,
          "levelGroupBets": [{ "startLevel": 0, "possibleBets": [{ "betNumber": 3, "stepOpens": 0, "type": 0 }] }] }
        """;

    private static readonly Dictionary<string, string> content = new()
    {
        ["title-data"] = $$"""
            { "json": { "max_energy": 10, "gameplay_challenges": [], "map_unlock_config": [], "unlock_config": { "unlocks": [] },
              "bet_per_level_new": {{ONE_BET}} } }
            """,
        ["islands/islands"] = """
            { "maxLevel": 3, "prices": [30], "growth": 1, "buildSeconds": { "1": [1] }, "islandSteps": 0, "islandCoins": 0, "islandRewards": null }
            """,
        ["outcomes"] = """
            { "ahead": 1, "first": [], "usual": { "empty_collectable": 0, "mog": 0, "pog": 0, "steps": 0, "shield": 0, "gems": 0, "sog": 1 } }
            """,
        ["raids/raids"] = """{ "pillars": { "Attack": 0, "Steal": 0 } }""",
        ["album/cards"] = """
            { "chaseSets": 0, "sets": [{ "name": "", "rarities": [1], "cards": [""] }], "odds": { "1": 100 }, "onPillars": 20, "jokers": 0 }
            """,
        ["album/event"] = """
            { "config": { "completion_prize": [{ "prize_bundle": { "bundle_id": "gift_1" } }],
              "set_prizes": { "1": { "prize_bundle": { "bundle_id": "wheel_ticket_bundle" } } },
              "gaeBase": { "missions": [{ "goal": 1, "prize_bundle": { "virtual_currencies": { "ST": 1 } } }] } } }
            """,
        ["liveops/calendar"] = """
            { "slots": { "album": { "lock": 1, "open": 1 } }, "runs": [], "daily": [],
              "own": [{ "slot": "album", "id": "SeasonalAlbums", "lasts": 1, "repeats": true }] }
            """,
    };

    /// <summary>Nothing may be explained that there is no choice of, and no island be praised or missed that brings or needs nothing.</summary>
    [Fact]
    public void LeadToItsEndWithoutEmptyNews()
    {
        using var player = new SimulatedPlayer(skill: new Skill(LongestVisit: 3, VisitsADay: 2), content: content);
        HashSet<string> seen = [];
        List<string> said = [];
        player.OnPressing += button =>
        {
            if (button.SceneObject.GetAbove<PopUp>() is not { } popup)
                return;

            if (popup.id != "buildReminderPopup" || !player.HasIslandsAhead)
                seen.Add(popup.id);
            if (popup is OutOfEnergyPopup)
                said.AddRange(popup.SceneObject.GetAllBelow<Label>().Where(label => label.SceneObject.IsActiveInScene).Select(label => label.Text));
        };
        player.PlayDays(1);

        Assert.False(player.HasIslandsAhead);
        Assert.Contains("albumComplete", seen);
        Assert.Empty(seen.Intersect(["betIntroPopup", "islandReward", "buildReminderPopup"]));
        Assert.DoesNotContain("Bet less", said);
    }
}
