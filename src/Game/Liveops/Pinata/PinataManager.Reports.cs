using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Currencies;

namespace Kestrane.Tarnhold;

/// <summary>The reports of these events, which share one format.</summary>
public abstract partial class PinataManager
{
    private const string TABLE = "pinata";

    private bool _loginStatusEventSent;

    /// <param name="source">The source of an item, or the way out of the scene.</param>
    /// <param name="amount">The number of tools.</param>
    /// <param name="opened">The toy in question; null for the current one.</param>
    internal void Send(string name, string? source = null, string? sourceId = null, long amount = 0, Mission? opened = null)
    {
        if (Event is not { } pinata)
            return;

        // A toy that has just been opened is reported with its own prize and goal, but with the hits and the bundle of the next one.
        Mission current = pinata.Missions[Math.Min(pinata.CurrentMission, pinata.Missions.Count - 1)], mission = opened ?? current;
        int place = opened == null ? pinata.CurrentMission : pinata.Missions.ToList().IndexOf(opened);
        Dictionary<string, long> reward = PrizeOf(mission).GetVcsPrizes(pinata.VcMultiplierid, Player.GetLevel(), 1);
        string start = pinata.StartDate.ToString(CultureInfo.CurrentCulture), end = pinata.EndDate.ToString(CultureInfo.CurrentCulture);
        Reports.Send(TABLE, name,
        [
            ("current_bet", game.bet.value), ("event_configuration", pinata.Id), ("pinata_type", pinata.SceneId),
            ("current_bats", Player.GetCurrency(terms.Currency)), ("pinata_start_date", start), ("pinata_end_date", end),
            ("pinata_user_event_id", Texts.HashString(Player.GetPlayFabId() + start + end)),
            ("pinata_start_timestamp", Dates.GetAnalyticsTimestamp(pinata.StartDate)),
            ("pinata_end_timestamp", Dates.GetAnalyticsTimestamp(pinata.EndDate)),
            .. pinata.ReportedPhase,
            ("current_pinata", place), ("total_index_missions", pinata.Missions.Count), ("prize_bundle_id", current.prize_bundle.bundle_id),
            ("reward_st", reward.GetValueOrDefault(STEPS)), ("reward_cn", reward.GetValueOrDefault(COINS)),
            ("reward_gm", reward.GetValueOrDefault(GEMS)),
            ("current_bar_point_status", pinata.LastScore), ("current_bar_goal_point_status", mission.goal),
            ("source", source), ("source_id", sourceId), ("bats_collected", amount == 0 ? null : amount),
        ]);
    }

    /// <summary>Reports once in each run that the event has appeared, even when the player's level still locks it.</summary>
    private void ReportJoining()
    {
        if (Badge == null || Event is not { } run || Frame.Preferences.HasSeenFeature(run.Id, run.UninqueId))
            return;

        // Older versions of the game have already reported this with the first visit.
        if (Frame.Preferences.GetText(JoinedKey) != run.UninqueId)
            Send("pinata joined");
        Frame.Preferences.SetFeatureAsSeen(run.Id, run.UninqueId);
    }

    private void ReportLogin()
    {
        if (!_loginStatusEventSent)
            Send("pinata_login_status");
        _loginStatusEventSent = true;
    }

    private void ReportTools(IReadOnlyDictionary<string, long> prizes, PrizeOccasion occasion)
    {
        if (prizes.TryGetValue(terms.Currency, out long amount))
            Send("bat_collected", occasion.GainSource.ToString(), occasion.Source, amount);
    }
}
