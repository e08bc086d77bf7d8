/*
 * Turns a mission into text values for reports, with the stop in question counted among its
 * milestones and its end. The mission's end is filled in first, and the values of an earlier stop
 * then replace it.
 */
using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The bar's values in reports.</summary>
public sealed partial class GaeBarHandler
{
    /// <summary>Describes the mission, and the next stop in it.</summary>
    /// <param name="milestoneScore">The score of the stop in question; -1 for the mission's end.</param>
    public Dictionary<string, string> BuildDataForEvent(Mission mission, int? milestoneScore = null)
    {
        List<Mission> milestones = mission.milestones ?? [];
        string final = Write(GetGaeMissionBundlePrize(mission));
        var data = new Dictionary<string, string>
        {
            ["milestones_amount"] = Write(milestones.Count + 1),
            ["current_requirement"] = Write(mission.goal),
            ["milestone_reward"] = final,
            ["final_bar_reward"] = final,
        };
        if (milestones.Count == 0)
            return data;

        // The comparison includes equality, so a score exactly on a milestone describes that one.
        // With goals 10 and 20 and a mission goal of 50, score 15 gives index 1: requirement 20,
        // current milestone 2, previous requirement 10.
        int index = milestoneScore == -1 ? -1 : milestones.FindIndex(milestone => milestone.goal >= (milestoneScore ?? gaeBase.Score));
        // Both -1 and a score beyond the last milestone mean the mission's end, which keeps the
        // values set above. In the same example it is milestone 3 of 3.
        if (index < 0)
            index = milestones.Count;
        else
        {
            data["current_requirement"] = Write(milestones[index].goal);
            data["milestone_reward"] = Write(GetGaeMissionBundlePrize(milestones[index]));
        }

        data["current_milestone"] = Write(index + 1);
        if (index > 0)
            data["previous_milestone_requirement"] = Write(milestones[index - 1].goal);
        return data;
    }

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
    private static string Write(Dictionary<string, long> prizes) => Json.Write(RewardsJson.ConvertKeysToLowercase(prizes));
}
