using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Checks a bar's configuration. If it broke one of these rules, the game would show other prizes than the server pays, or none.</summary>
internal static class BarRules
{
    /// <param name="endsWithLastGoal">Whether the bar is over with its last goal, like those of offers, and not with its largest one.</param>
    /// <exception cref="InvalidDataException">The bar breaks a rule.</exception>
    public static void Check(GaeBaseServerData bar, VCMultipliersConfig multipliers, bool endsWithLastGoal = false)
    {
        List<Mission> missions = bar.missions ?? [];
        Require(missions.Count > 0, "it has no missions");
        foreach (Mission mission in missions)
            Check(mission);

        if (!bar.loopLastMission && !endsWithLastGoal)
            Require(missions.SkipLast(1).All(mission => mission.goal < missions[^1].goal), "the last goal isn't the largest, and it doesn't repeat");

        CheckSources(bar);
        if (!string.IsNullOrEmpty(bar.vcmultipliers_id))
        {
            Require(multipliers.VCMultipliers.ContainsKey(bar.vcmultipliers_id), $"There are no multipliers \"{bar.vcmultipliers_id}\"");
        }
    }

    private static void Check(Mission mission)
    {
        List<Mission> milestones = mission.milestones ?? [];
        int before = 0;
        foreach (Mission stop in milestones.Append(mission))
        {
            Require(stop.goal > before, $"the goal {stop.goal} comes after {before}");
            Check($"the goal {stop.goal}", stop.prize_bundle, stop.backup_prize_bundle);
            before = stop.goal;
        }
    }

    /// <exception cref="InvalidDataException">The prize can't always be given.</exception>
    public static void Check(string place, PrizeBundle prize, PrizeBundle backup)
    {
        Require(!prize.IsEmpty() && !backup.IsEmpty(), $"{place} lacks a prize or its backup");
        Require(
            string.IsNullOrEmpty(backup.bundle_id) && backup.virtual_currencies!.Keys.All(EventPrizes.Always.Contains),
            $"the prize of {place} needs a \"backup_prize_bundle\" that holds nothing but {string.Join(", ", EventPrizes.Always)}");
    }

    /// <summary>Checks that both lists of the bar name the same sources: one has their points, the other their treasures.</summary>
    private static void CheckSources(GaeBaseServerData bar)
    {
        List<Dictionary<string, object?>> table = bar.possible_rewards ?? [];
        Require(table.All(row => row.ContainsKey("title")), "a source has no title");
        Require(
            table.Select(row => $"{row["id"]}").Order().SequenceEqual((bar.rewards ?? []).Select(reward => reward.id!).Order()),
            "\"rewards\" and \"possible_rewards\" name different sources");

        string[] sections = [.. table.Select(row => $"{row["section"]}")];
        int changes = sections.Zip(sections.Skip(1)).Count(pair => pair.First != pair.Second);
        Require(changes == Math.Max(0, sections.Distinct().Count() - 1), "the sources aren't sorted by section");
    }

    private static void Require(bool isKept, string problem)
    {
        if (!isKept)
            throw new InvalidDataException($"A bar can't work: {problem}");
    }
}
