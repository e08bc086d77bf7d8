using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports of the board and of the bar.</summary>
public abstract partial class FortuneChaseEventsManager
{
    internal const string TABLE = "fortune_chase";

    /// <summary>Returns the values about the run that all its reports include.</summary>
    internal (string, object?)[] DescribeRun()
    {
        FortuneChase run = Event!;
        string start = Dates.GetAnalyticsTimestamp(run.StartDate), end = Dates.GetAnalyticsTimestamp(run.EndDate);
        return
        [
            .. run.ReportedPhase, .. run.ReportedDates, ("fortunechase_id", Texts.HashString(run.Id + start + end + Player.GetPlayFabId())),
        ];
    }

    private void FollowBar(GaeBarHandler bar)
    {
        bar.OnNewBarStarted += (_, full, _) => Send("fortune_chase_new_bar_started", prize: full);
        bar.OnGaePrizeGrantStart += (_, _, points, _) => Send("bar_reward_collected", amount: points, prize: Event?.GaeBase.LastMission);
        bar.OnBarEnded += (mission, points) => Send("fortune_chase_bar_completed", amount: points, prize: mission);
    }

    private void Send(
        string name, string source = "", long amount = 0, IPrizeBundleSet? prize = null, IReadOnlyList<(string Key, object? Value)>? details = null)
    {
        if (Event is not { } run)
            return;

        MissionHandler bar = run.GaeBase;
        Dictionary<string, long>? reward = prize == null ? null : Frame.Catalog.ItemRewardsForAnalytics(
            Frame.Catalog.GetValidPrize(prize), bar.VCMultipliersId, Player.GetLevel(), 1);
        Reports.Send(TABLE, name,
        [
            .. details ?? [], ("point_status", bar.Total), ("points_collected", amount), ("current_bar", bar.Mission),
            ("current_bar_value", bar.Score), ("current_bar_size", bar.CurrentMission.goal), ("version", run.Config.minigame_id),
            ("bar_reward", reward == null ? null : RewardsJson.ConvertToRewardsJson(reward)), .. DescribeRun(), ("source", source), ("type", ""),
        ]);
    }
}
