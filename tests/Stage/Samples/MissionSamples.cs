/*
 * Builds the data of the daily missions popup and fills it. Mission makes one mission with its
 * picture and prizes, and Describe gathers missions into the view model of a stage. Both are
 * public, so other samples can build a day of their own.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class MissionSamples
{
    /// <summary>
    /// Three missions of the first stage: one in progress at 212 of 500, one complete at 50 of 50
    /// and one at 60,000 of 420,000.
    /// </summary>
    [Sample("dailyMissionsPopup")]
    public static void FillDay(DailyMissionPopup popup) => popup.Render(Describe(
        isFirstStage: true, points: 10, Mission("BET", "Use 500 energy", 212, 500, "ST", 50),
        Mission("ATTACK", "Attack: your bet counts", 50, 50, "CN", 175_000),
        Mission("WIN_COINS", "Find coins on pillars", 60_000, 420_000, "GM", 15))).Forget("Filling a sample");

    /// <summary>
    /// Each mission is copied with the stage given here, which overrides the true that Mission
    /// sets; the caller's list stays as it was. The first stage has a goal of 30 and the second 20,
    /// so the milestones at 7 and 14 lie below either.
    /// </summary>
    public static DailyMissionPopupViewModel Describe(bool isFirstStage, int points, params List<MissionDataViewModel> missions) => new(
        [], missions.ConvertAll(mission => mission with { IsFirstStage = isFirstStage }), 18_760,
        new Dictionary<string, object?>
        {
            ["currentMission"] = new Dictionary<string, object?> { ["goal"] = isFirstStage ? 30 : 20 },
            ["prizes"] = new Dictionary<string, object?> { ["CN"] = 10_500L },
            ["milestonesPrize"] = new List<MilestoneBarData>
            {
                new(7, new Dictionary<string, object?> { ["ST"] = 15L }),
                new(14, new Dictionary<string, object?> { ["CN"] = 3_500L }),
            },
        },
        points, isFirstStage ? "REGULAR" : "EXTRA", ["REGULAR", "EXTRA", "COMPLETED"]);

    /// <summary>
    /// The type must be a key of pictures, or the lookup throws. Each mission also gets 10 of "DY";
    /// passing "DY" as the prize would lose the given amount, since the later entry overwrites it.
    /// </summary>
    public static MissionDataViewModel Mission(string type, string description, long score, long goal, string prize, long amount) => new(
        type, description, score, goal, IsClaimed: false, SamplePictures.Only("mission_collectable_sprite", pictures[type]),
        new()
        {
            [prize] = amount,
            ["DY"] = SamplePictures.Prize("sunny", 10),
        },
        IsFirstStage: true);

    /// <summary>
    /// Picture names by mission type. A new type needs an entry here before Mission can take it.
    /// </summary>
    private static readonly Dictionary<string, string> pictures = new()
    {
        ["BET"] = "step",
        ["ATTACK"] = "hammer",
        ["WIN_COINS"] = "target",
        ["STEAL"] = "key",
        ["COLLECT_CARDS"] = "collection",
    };
}
