/*
 * Checks the arithmetic of the mission bar without a server: where a total lands, which prizes a
 * gain reaches, and how extra rewards and source values behave. The central test feeds random
 * missions and gains to bars built from a total and to one bar kept throughout, and compares both
 * with a plain list of stops. Prizes are told apart by the bundle ids that Stretch gives them, and
 * PrizesOf turns a calculation into a list of those ids.
 */
using CsCheck;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class MissionHandlerShould
{
    /// <summary>Random missions with up to three milestones each, and a series of gains.</summary>
    private static readonly Gen<(List<Mission> Missions, int[] Gains)> bars = Gen.Select(
        Gen.Select(Gen.Int[1, 40], Gen.Int[1, 39].HashSet[0, 3]).Array[1, 4], Gen.Int[0, 90].Array[1, 12], (goals, gains) =>
            (goals.Select((goal, mission) => Stretch($"m{mission}", goal.Item1,
                [.. goal.Item2.Where(place => place < goal.Item1).Order().Select(place => Stretch($"m{mission}_{place}", place))])).ToList(), gains));

    /// <summary>
    /// The server counts each gain from the player's total, the game from its current position. No prize may be lost or paid twice.
    /// </summary>
    [Fact]
    public void ReachEveryPrizeOnceHoweverThePointsArrive() => bars.Sample((missions, gains) =>
    {
        List<string> atOnce = PrizesOf(Bar(missions), gains.Sum());

        var portions = new List<string>();
        int total = 0;
        MissionHandler shown = Bar(missions);
        foreach (int gain in gains)
        {
            portions.AddRange(PrizesOf(Bar(missions, total), gain));
            // Both bars stand at the same total, one freshly built and one filled so far, so they
            // must promise the same prizes. Calculating doesn't move a bar, hence shown is asked
            // before it is filled.
            Assert.Equal(PrizesOf(Bar(missions, total), gain), PrizesOf(shown, gain));

            total += gain;
            FillStepByStep(shown, gain);
            MissionHandler loaded = Bar(missions, total);
            Assert.Equal(
                (loaded.Total, loaded.Score, loaded.Mission, loaded.CurrentMission, loaded.LastMission),
                (shown.Total, shown.Score, shown.Mission, shown.CurrentMission, shown.LastMission));
        }

        Assert.Equal(atOnce, portions);
        // Comparing the two ways only shows that they agree; the independent list shows that they
        // are right. It has no end, and TakeWhile stops it at the first place beyond the total.
        Assert.Equal(Stops(missions).TakeWhile(stop => stop.Place <= total).Select(stop => stop.Prize), atOnce);
    });

    [Theory]
    [InlineData(15, 1, 5, false)]
    [InlineData(30, 2, 0, false)]
    [InlineData(49, 2, 19, false)]
    [InlineData(50, 2, 20, true)]
    public void FindTheMissionThatTheTotalHasReached(int total, int completed, int score, bool isOver)
    {
        // The missions take 10 and 20 points, so 15 means one completed and 5 into the second.
        // From 30 on both are completed, and the bar counts through the last mission once more
        // until it is full at 50.
        MissionHandler bar = Bar([Stretch("a", 10), Stretch("b", 20)], total, isLooping: false);

        Assert.Equal((completed, score, isOver), (bar.Mission, bar.Score, bar.AreAllMissionsCompleted()));
        Assert.Equal((1, 20), (bar.CurrentMissionIndex, bar.CurrentMission.goal));
    }

    [Fact]
    public void EndWithTheFinalMissionAndStartOver()
    {
        MissionHandler bar = Bar([Stretch("a", 10), Stretch("b", 20)], isLooping: false);

        // A single grant may cross a goal: 10 of the 25 points fill the first mission and 15 go to
        // the second. Here the bar is over as soon as the second is full, at 30 points.
        bar.GrantScore(25);
        Assert.Equal((1, 15, false), (bar.Mission, bar.Score, bar.AreAllMissionsCompleted()));
        bar.GrantScore(5);
        Assert.Equal((2, 0, true), (bar.Mission, bar.Score, bar.AreAllMissionsCompleted()));

        bar.Reset();
        Assert.Equal((0, 0, 10, false), (bar.Mission, bar.Total, bar.CurrentMission.goal, bar.AreAllMissionsCompleted()));
    }

    [Fact]
    public void GiveAnExtraRewardOnceAndNeverWithTheGrantItCameWith()
    {
        MissionHandler bar = Bar([Stretch("a", 10)]);
        var reward = new GaeExtraReward { prize_bundle = Prize("extra"), mission_index = 0, end_time = "2026-01-05T12:30:00Z" };

        // An inactive reward waits until ApplyNextExtraReward, so the grant in between pays only
        // the mission's own prize.
        bar.AddExtraReward(new MissionExtraReward(reward), isActive: false);
        Assert.Equal(["a"], PrizesOf(bar, 10));

        bar.ApplyNextExtraReward();
        // The extra follows the prize of mission 0 and isn't paid again when that mission repeats
        // within the same 20 points.
        Assert.Equal(["a", "extra", "a"], PrizesOf(bar, 20));
        // From 12:28:29.5 to 12:30:00 are 90.5 seconds, which are cut to 90. After the end the
        // result is 0, not a negative number.
        Assert.Equal(90, bar.CurrentExtraReward!.GetSecondsRemaining(new DateTime(2026, 1, 5, 12, 28, 29, 500, DateTimeKind.Utc)));
        Assert.Equal(0, bar.CurrentExtraReward.GetSecondsRemaining(new DateTime(2026, 1, 6, 0, 0, 0, DateTimeKind.Utc)));

        // Granting the points completes the mission and uses the extra up; calculating alone left
        // it in place.
        bar.GrantScore(10);
        Assert.Equal(["a"], PrizesOf(bar, 10));
    }

    [Fact]
    public void ListWhatEachSourceIsWorthBySection()
    {
        var bar = new MissionHandler(new GaeBaseServerData
        {
            missions = [Stretch("a", 10)],
            rewards = [new GaeReward { id = "attack", value = 10 }, new GaeReward { id = "hidden", value = 3 }],
            possible_rewards = [Row("attack", "raids"), Row("found", "board"), Row("steal", "raids")],
        }, 0);
        bar.Init();

        // A source needs both a value and a row to be worth anything: steal has no value and
        // hidden has no row, so both give 0.
        Assert.Equal((10, 0, 0), (bar.GetRewardScore("attack"), bar.GetRewardScore("steal"), bar.GetRewardScore("hidden")));
        // The single row of board comes before the two of raids, although raids appears first in
        // the input.
        Assert.Equal([1, 2], bar.PossibleRewards!.Select(row => ((List<Dictionary<string, object?>>)row["rowsData"]!).Count));

        static Dictionary<string, object?> Row(string id, string section) => new() { ["id"] = id, ["section"] = section };
    }

    /// <summary>The bar of a mission with goal 0 is full at once, so the game would repeat it endlessly.</summary>
    [Fact]
    public async Task RefuseARepeatingMissionWithoutLength() => await Assert.ThrowsAsync<InvalidDataException>(
        () => new MissionHandler(new GaeBaseServerData { missions = [Stretch("a", 0)], loopLastMission = true }, 5).InitMissionBase());

    private static MissionHandler Bar(List<Mission> missions, int total = 0, bool isLooping = true)
    {
        var bar = new MissionHandler(new GaeBaseServerData { missions = missions, loopLastMission = isLooping }, total);
        bar.Init();
        return bar;
    }

    private static Mission Stretch(string prize, int goal, List<Mission>? milestones = null) =>
        new() { goal = goal, prize_bundle = Prize(prize), milestones = milestones };

    private static PrizeBundle Prize(string id) => new() { bundle_id = id };

    private static List<string> PrizesOf(MissionHandler bar, int gain) =>
        [.. bar.CalculatePrizes(gain, new EverythingIsValid()).SelectMany(stop => stop).Select(prize => prize.bundle_id!)];

    /// <summary>
    /// For a goal of 10 with a milestone at 4, a score of 2 and a gain of 12, the steps are 2, 6
    /// and then 4 in the next mission if no stop lies earlier there.
    /// </summary>
    private static void FillStepByStep(MissionHandler bar, int gain)
    {
        bar.GrantTotalScore(gain);
        while (gain > 0)
        {
            int step = Math.Min(gain, (bar.GetClosestMilestone() ?? bar.CurrentMission).goal - bar.Score);
            bar.GrantScore(step);
            gain -= step;
        }
    }

    /// <summary>The prizes in order, by points from 0, with the last mission repeated for ever.</summary>
    private static IEnumerable<(int Place, string Prize)> Stops(List<Mission> missions)
    {
        int start = 0;
        // The loop has no end of its own, so callers must stop reading. Goals of at least 1 make
        // the places grow, which a caller's TakeWhile depends on.
        for (int i = 0; ; i++)
        {
            Mission mission = missions[Math.Min(i, missions.Count - 1)];
            foreach (Mission stop in mission.milestones!.Append(mission))
                yield return (start + stop.goal, stop.prize_bundle.bundle_id!);
            start += mission.goal;
        }
    }

    /// <summary>
    /// Picks the regular prize for each stop, the only one that Stretch fills in.
    /// </summary>
    private sealed class EverythingIsValid : IPrizeCatalog
    {
        public PrizeBundle GetValidPrizeBundle(IPrizeBundleSet set) => set.prize_bundle;
    }
}
