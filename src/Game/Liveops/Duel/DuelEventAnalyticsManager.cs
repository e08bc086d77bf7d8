/*
 * Builds the analytics reports of the duel event and hands them to Reports.Send. InitEventConfig
 * has to come first, and CurrentState should be renewed with each server answer, because the
 * duel's id, outcome, times and step are read from it at the moment of sending. The public Send
 * methods gather name and value pairs from the Describe helpers, then pass them through Report to
 * the duel table or through Write to the error table. Write adds the fields about the event that
 * all reports share.
 */
using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports about duels. Nothing is reported before there is an event.</summary>
public sealed class DuelEventAnalyticsManager(Catalog catalog, Player player)
{
    private const string TABLE_NAME = "duel", ERROR_TABLE_NAME = "error";

    private DuelEvent? eventConfig;
    /// <summary>
    /// Worked out once in InitEventConfig, so it reflects the player's level at that time. Null
    /// when the event has no grand prize.
    /// </summary>
    private string? grandPrizeRewards;

    /// <summary>The server's last answer.</summary>
    public DuelStateResponse? CurrentState { get; set; }

    private DuelDto? Duel => CurrentState?.duel;

    public void InitEventConfig(DuelEvent config)
    {
        // Has to be set before the next line, since DescribeRewards reads the multipliers' id from
        // it.
        eventConfig = config;
        grandPrizeRewards = config.GrandPrize is { } prize ? DescribeRewards(prize.prize_bundle, prize.backup_prize_bundle) : null;
    }

    public void SendEventJoined() => Report("duel_event_joined");

    /// <summary>
    /// Both flags are false in every other state, ApplyRestore included.
    /// </summary>
    public void SendLoginStatus(DuelStateType state) => Report(
        "duel_login_status", ("is_duel_active", state == DuelStateType.Active), ("pending_streak_restore", state == DuelStateType.Restore));

    public void SendEntryPopupOpened(string source) => Report("entry_popup_opened", ("source", source));

    public void SendInfoPageOpened(bool auto) => Report("info_page_opened", ("source", auto ? "ftue_auto" : "i_button"));

    public void SendInfoPageClosed(bool auto) => Report("info_page_closed", ("close_reason", auto ? "automatic" : "user_action"));

    /// <summary>
    /// A lock outweighs the state: a locked badge reports "locked" even during an active duel.
    /// </summary>
    public void SendBadgeClicked(bool isLocked, DuelStateType state) => Report("badge_clicked", ("badge_state", isLocked ? "locked" : state switch
    {
        DuelStateType.Active => "active_duel",
        DuelStateType.Restore or DuelStateType.ApplyRestore => "pending_streak_restore",
        _ => "between_duels",
    }));

    public void SendFtueStarted(string source) => Report("ftue_started", ("source", source));

    public void SendFtueEnded() => Report("ftue_ended");

    public void SendWorldOpened(string source, DuelMission? mission, DuelProgressData? progress) =>
        Report("world_opened", [("source", source), .. DescribeDuration(), .. DescribeProgress(mission, progress), .. DescribeTask(mission), DuelId]);

    /// <summary>
    /// For "rest_chosen" the duel id is replaced by a default pair, whose null name makes Write
    /// drop it.
    /// </summary>
    public void SendWorldClosed(string source, DuelMission? mission, DuelProgressData? progress) => Report("world_closed",
        [("source", source), .. DescribeDuration(), .. DescribeProgress(mission, progress), .. DescribeTask(mission),
            source == "rest_chosen" ? default : DuelId]);

    public void SendDuelStart(DuelMission? mission, string startSource) => Report("duel_started",
        [("source", startSource), .. DescribeDuration(), .. DescribeBot(), .. DescribeTask(mission, withReward: true), DuelId]);

    /// <summary>
    /// Call it while CurrentState still holds the ended duel, because result and id come from
    /// there. The reward is listed only for a won duel.
    /// </summary>
    public void SendDuelEnd(DuelMission? mission, DuelProgressData? progress) => Report("duel_ended",
        [("result", Duel?.outcome), .. DescribeProgress(mission, progress),
            .. DescribeTask(mission, withReward: Duel?.outcome == DuelOutcome.WON), DuelId]);

    public void SendDuelRewardsCollected(DuelMission mission) =>
        Report("duel_reward_collected", ("reward", DescribeRewards(mission.PrizeBundle, mission.BackupPrizeBundle)), DuelId);

    /// <summary>
    /// Needs no details, since Write puts the grand prize into every report.
    /// </summary>
    public void SendEventGrandPrizeCollected() => Report("grand_prize_reward_collected");

    public void SendRestPopupOpened() => Report("rest_popup_opened", ("result", Duel?.outcome), DuelId);

    public void SendRestSelected(bool restSelected) =>
        Report("rest_chosen", ("choice", restSelected ? "rest" : "continue"), ("result", Duel?.outcome), DuelId);

    public void SendRestoreOfferOpened(ShopItem offer) => Report("streak_restore_offer_opened", [.. DescribeOffer(offer), DuelId]);

    public void SendRestoreOfferClosed(ShopItem offer, bool isRestored) => Report("streak_restore_offer_closed",
        [("action_taken", isRestored ? "purchased" : "declined"), .. DescribeOffer(offer), DuelId]);

    /// <summary>
    /// The source becomes the report's name. The shared event fields are added here too, so errors
    /// are also dropped before InitEventConfig.
    /// </summary>
    public void SendError(string errorSource, string errorMessage) => Write(ERROR_TABLE_NAME, errorSource, ("error_message", errorMessage), DuelId);

    public void SendException(string errorSource, Exception exception) => Write(ERROR_TABLE_NAME, errorSource,
        ("error_message", exception.Message.CutMessage()), ("error_stack_trace", exception.StackTrace.CutTrace()), DuelId);

    /// <summary>The rival's progress as text, such as {25:10,50:40,100:80}: after 25 percent of the time, 10 percent of the task are done.</summary>
    internal static string DescribeCurve(DateTime start, DateTime end, IEnumerable<DuelBotProgressStateDto> states) =>
        "{" + string.Join(',', states.Select(state =>
            $"{Percent((DuelUtils.ParseDateTime(state.at_time) - start).TotalMinutes, (end - start).TotalMinutes)}:{state.progress}")) + "}";

    /// <summary>
    /// Read anew on each use. Without a duel the pair stays in the report with a null value,
    /// because Write filters by name only.
    /// </summary>
    private (string, object?) DuelId => ("duel_id", Duel?.id);

    private void Report(string name, params IEnumerable<(string, object?)> details) => Write(TABLE_NAME, name, details);

    private void Write(string table, string name, params IEnumerable<(string, object?)> details)
    {
        // Reports that come too early are dropped, not kept for later.
        if (eventConfig is not { } config)
            return;

        // Pairs without a name are placeholders and are left out. Outside a chain of phases, index
        // and total are both 0.
        Reports.Send(table, name,
        [
            .. details.Where(detail => detail.Item1 != null),
            ("event_configuration", config.Id), ("event_type", config.Variant), .. config.ReportedDates,
            ("consecutive_index", config.IsConsecutive ? config.ChainIndex : 0), ("consecutive_total", config.IsConsecutive ? config.ChainTotal : 0),
            ("mission", FindStep(config)), ("win_target", config.TargetWins), ("grand_prize_reward", grandPrizeRewards),
            ("is_rest_toggle_on", config.RestEnabled),
        ]);
    }

    /// <summary>Returns the number of the step that was just won, or else of the next one.</summary>
    private object FindStep(DuelEvent config)
    {
        // The text "null" stands for an unknown step until the server has answered, which is why
        // the method returns object.
        if (CurrentState == null)
            return "null";

        // The wins are taken to include a duel just won. With a target of 5 and 3 wins, a won duel
        // gives step 3 and the duel after it step 4. With 5 wins and no won duel at hand, 6 is cut
        // to 5. The result is never below 1.
        int step = Duel?.outcome == DuelOutcome.WON ? CurrentState.wins : CurrentState.wins + 1;
        return Math.Max(1, Math.Min(step, config.TargetWins));
    }

    private IEnumerable<(string, object?)> DescribeDuration()
    {
        // No duel, or one without an end time, adds no fields at all.
        if (Duel is not { end_time: { Length: > 0 } text })
            yield break;

        DateTime end = DuelUtils.ParseDateTime(text);
        yield return ("duel_end_timestamp", Dates.GetAnalyticsTimestamp(end));
        // Whole minutes left by the server's clock, cut and not rounded: 90.7 becomes 90. After
        // the end it is 0.
        yield return ("duration", (int)Math.Max(0, (end - player.ServerTime).TotalMinutes));
    }

    private IEnumerable<(string, object?)> DescribeBot()
    {
        if (Duel is not { bot: { } bot } duel)
            yield break;

        if (!string.IsNullOrEmpty(bot.finish_time))
            yield return ("bot_finish_timestamp", Dates.GetAnalyticsTimestamp(DuelUtils.ParseDateTime(bot.finish_time)));
        // The curve is measured from the present server time, so it fits the duel only if sent
        // right at its start. From 12:00 to 13:00, a state at 12:15 with progress 10 gives 25:10.
        yield return ("bot_progress_curve", DescribeCurve(player.ServerTime, DuelUtils.ParseDateTime(duel.end_time), bot.progress_states ?? []));
    }

    private static IEnumerable<(string, object?)> DescribeProgress(DuelMission? mission, DuelProgressData? progress)
    {
        // A goal of zero or less has no meaningful share, so both percentages are left out.
        if (mission is not { Goal: > 0 } || progress == null)
            yield break;

        // Progress is in the task's own unit: 30 of a goal of 40 gives "75".
        yield return ("player_progress_pct", Percent(progress.PlayerProgress, mission.Goal));
        yield return ("bot_progress_pct", Percent(progress.BotProgress, mission.Goal));
    }

    private IEnumerable<(string, object?)> DescribeTask(DuelMission? mission, bool withReward = false)
    {
        if (mission == null)
            yield break;

        yield return ("task_type", mission.Type);
        yield return ("task_effort", mission.Goal);
        if (withReward)
            yield return ("reward", DescribeRewards(mission.PrizeBundle, mission.BackupPrizeBundle));
        // Only currency and card missions add a field of their own; other kinds are described by
        // type and effort alone.
        if (mission.MissionDefinition is VcMissionDefinition currency)
            yield return ("duel_mission_target_vc", currency.VcItem);
        else if (mission.MissionDefinition is CardMissionDefinition card)
            yield return ("duel_mission_rarity", card.Rarity);
    }

    private static IEnumerable<(string, object?)> DescribeOffer(ShopItem offer)
    {
        yield return ("offer_id", offer.ID);
        if (offer.IsFree() || offer.IsAd)
        {
            // An offer that is both free and an ad counts as an ad. Neither kind reports a price,
            // and leaving here keeps First from being called on an offer that may have none.
            yield return ("price_type", offer.IsAd ? "RV" : "FREE");
            yield break;
        }

        (string code, long amount) = offer.VirtualCurrencyPrices.First();
        // For a paid offer the type is the currency's code. Only the first price is reported, and
        // there must be at least one.
        yield return ("price_type", code);
        yield return ("price", amount);
    }

    /// <summary>
    /// Works only after eventConfig is set, because the multipliers' id is taken from it.
    /// </summary>
    private string DescribeRewards(PrizeBundle prize, PrizeBundle backup) => RewardsJson.ConvertToRewardsJson(
        catalog.ItemRewardsForAnalytics(catalog.GetValidPrize(prize, backup), eventConfig!.VcMultipliersId, player.GetLevel(), 1));

    /// <summary>
    /// Gives a whole number as text, the same in every culture, and "0" when the whole is zero.
    /// Halves go to the even neighbour: 1 of 8 is 12.5 and gives "12", 3 of 8 is 37.5 and gives
    /// "38". Values below 0 or above 100 aren't cut.
    /// </summary>
    private static string Percent(double part, double whole) =>
        Math.Round(whole == 0d ? 0d : part / whole * 100d, MidpointRounding.ToEven).ToString(CultureInfo.InvariantCulture);
}
