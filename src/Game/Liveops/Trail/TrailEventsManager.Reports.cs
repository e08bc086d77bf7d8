using Kestrane.Tolvik;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

public sealed partial class TrailEventsManager
{
    /// <summary>The prizes of the last spin.</summary>
    private Dictionary<string, long> previousRewards = [];

    /// <param name="milestoneLocation">The milestone in question; null for the next one.</param>
    internal void SendInScene(string name, int? milestoneLocation = null, params IEnumerable<(string Key, object? Value)> details) =>
        SendPlain(name, [.. scene.GetSceneState(milestoneLocation), .. details]);

    internal void SendSpin(int steps, bool isDoubleTurn, bool isMegaMove, Dictionary<string, long> rewards)
    {
        Dictionary<string, object?> state = scene.GetSceneState().ToDictionary(entry => entry.Key, entry => entry.Value);
        string all = RewardsJson.ConvertToRewardsJson(previousRewards = rewards);
        string? withoutMilestone = null;
        if (steps * (int)state["current_bet"]! >= (int)state["milestone_steps_goal_net"]!)
        {
            SubtractMilestoneReward(rewards, Json.Read<Dictionary<string, long>>((string)state["milestone_reward"]!)!);
            withoutMilestone = RewardsJson.ConvertToRewardsJson(rewards.Values.Any(amount => amount >= 1) ? rewards : []);
        }

        SendPlain("spin",
        [
            .. state.Select(entry => (entry.Key, entry.Value)), ("spin_result", steps), ("is_double_turn", isDoubleTurn),
            ("is_mega_move", isMegaMove), ("reward", all), ("spin_reward", withoutMilestone),
        ]);
    }

    /// <summary>Reports the last milestone, and then the whole trail.</summary>
    internal void SendCompleted(TrailPrize grandPrize)
    {
        SendInScene("trail_completed");
        SendInScene("trail_completed", details:
        [
            ("current_milestone", Event!.TrailGameConfig.trail_milestones.Count + 1), ("reward", RewardsJson.ConvertToRewardsJson(previousRewards)),
            ("spin_reward", RewardsJson.ConvertToRewardsJson(grandPrize.RewardsForAnalytics)),
        ]);
    }

    private static void SubtractMilestoneReward(Dictionary<string, long> rewards, Dictionary<string, long> milestone)
    {
        foreach ((string key, long amount) in milestone)
        {
            if (rewards.Keys.FirstOrDefault(known => known.Equals(key, StringComparison.OrdinalIgnoreCase)) is { } known)
                rewards[known] -= amount;
        }
    }

    protected override void SendLoginStatus()
    {
        string[] progress = ["current_milestone", "trail_current_location", "milestone_steps_goal", "milestone_steps_goal_net"];
        SendPlain("trail_login_status", scene.GetSceneState().Where(entry => progress.Contains(entry.Key)));
    }

    internal override void Send(string report, params IEnumerable<(string Key, object? Value)> details)
    {
        if (Event != null)
            SendPlain(report, [.. scene.GetSceneState().Where(entry => entry.Key == "current_milestone"), .. details]);
    }

    private void SendPlain(string name, IEnumerable<(string Key, object? Value)> details)
    {
        if (Event is not { } run)
            return;

        Reports.Send(Table, name, [.. run.ReportedDates, ("event_configuration", run.Id), .. details, .. run.ReportedPhase]);
    }
}
