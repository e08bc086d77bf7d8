/*
 * Builds the rocket event's analytics reports and sends them to one table. The reports pass
 * through Send, which joins the state of the event, the bar and the bet, and lets Describe add the
 * flight while a round is open. The handlers set in FollowBar remember what the bar has reached,
 * so that ReportBarPrizes can later tell a filled bar from a single milestone. The other half of
 * the class reads and resets isBarCompleted when the player returns to the board.
 */
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

public sealed partial class RocketManager
{
    private const string TABLE = "rocket", BAR_FILLED = "bar_filled", MILESTONE_COLLECTED = "milestone_collected";

    /// <summary>The reports that include the result of the flight.</summary>
    private static readonly HashSet<string> results =
        ["cashout_clicked", "rocket_minigame_end", "confirm_result_clicked", BAR_FILLED, MILESTONE_COLLECTED];

    private string? roundId;
    /// <summary>
    /// Kept because the prizes are reported after the milestone's own event; it stays until the
    /// next milestone replaces it.
    /// </summary>
    private int? completedMilestone;

    /// <summary>The mission of the bar that the last points have completed.</summary>
    private Mission? filled;
    private bool isBarCompleted;

    /// <summary>Starts a new round. Later reports belong to it.</summary>
    internal void BeginRound()
    {
        string now = Dates.WriteServerDate(Player.ServerTime);
        // The id must be set before the report below, or that report would lack the flight's
        // fields.
        roundId = Texts.HashString($"{Event!.UninqueId}{Player.GetPlayFabId()}{now}");
        Send("rocket_minigame_started");
    }

    /// <summary>
    /// Without an id, Send leaves out the flight, even while the visit still holds its match.
    /// </summary>
    internal void EndRound() => roundId = null;

    internal void FollowBar(GaeBarHandler bar)
    {
        // The milestone is given as a distance from the score: at a score of 40, 60 points mean
        // milestone 100.
        bar.OnNewMilestoned += points => Send("milestone_started", milestone: Event!.GaeBase.Score + points);
        bar.OnMilestoneCompleted += (_, milestone) =>
        {
            completedMilestone = milestone;
            Send("milestone_completed", milestone: milestone);
        };
        bar.OnBarEnded += (mission, _) => filled = mission;
        bar.OnFinalMissionCompleted += () => isBarCompleted = true;
    }

    internal void ReportBarPrizes(IReadOnlyDictionary<string, long> amounts)
    {
        string? tokens = Frame.MarketTokens.Report(amounts, ROCKET_LIVEOPS, Event!.Id);
        int points = visit.Game?.Points ?? 0;
        if (filled == null)
            Send(MILESTONE_COLLECTED, points, completedMilestone, marketTokens: tokens);
        else
            Send(BAR_FILLED, points, milestone: -1, mission: filled);
        // Cleared so that the next prizes count as a milestone's, unless another bar is filled
        // first.
        filled = null;
    }

    /// <param name="points">The points that have just been added to the bar.</param>
    /// <param name="milestone">The score of the milestone in question; -1 for the end of the bar.</param>
    /// <param name="mission">The mission in question, if it isn't the current one.</param>
    /// <param name="rockets">The rockets that have just been added.</param>
    internal void Send(string name, int points = 0, int? milestone = null, Mission? mission = null, long rockets = 0, string? marketTokens = null)
    {
        if (Event is not { } rocket)
            return;

        MissionHandler bar = rocket.GaeBase;
        string start = Dates.GetAnalyticsTimestamp(rocket.StartDate), end = Dates.GetAnalyticsTimestamp(rocket.EndDate);
        var known = new Dictionary<string, object?>
        {
            ["event_id"] = Texts.HashString(rocket.Id + start + end + Player.GetPlayFabId()),
            ["current_bar"] = bar.Mission,
            ["bar_point_status"] = bar.Score,
            ["rocket_collected"] = rockets,
            ["rocket_bet"] = visit.Bet.value,
            ["rocket_inventory"] = Player.GetCurrency(Currencies.ROCKETS),
            ["event_configuration"] = rocket.Id,
            ["rocket_start_date"] = start,
            ["rocket_end_date"] = end,
            ["mes_reward"] = marketTokens,
        };
        // TryAdd lets the values above win where the bar's data has the same key. Without a bar
        // nothing is added.
        foreach ((string key, string value) in visit.Bar?.BuildDataForEvent(mission ?? bar.CurrentMission, milestone) ?? [])
            known.TryAdd(key, value);
        if (roundId != null && visit.Game is { } flight)
            Describe(flight, points, results.Contains(name), known);
        Reports.Send(TABLE, name, known.Select(entry => (entry.Key, entry.Value)));
    }

    private void Describe(RocketMiniGame flight, int points, bool isResult, Dictionary<string, object?> report)
    {
        report["round_id"] = roundId;
        report["bar_point_collected"] = points;
        report["result"] = flight.IsCashout;
        report["height_quited"] = flight.IsCashout ? flight.CashoutAltitude : null;
        // A rocket flies on after a cashout, so this height stays null until the flight ends and
        // can exceed the one cashed out.
        report["height_explode"] = flight.IsFlying ? null : flight.Altitude;
        if (!isResult)
            return;

        // A flight without a cashout has no prizes, and so adds no reward keys.
        foreach ((string code, long amount) in flight.CashoutPrizes)
            report["mini_game_reward_" + code.ToLowerInvariant()] = amount;
    }

    private void ReportRockets(bool isAdded, long amount)
    {
        if (!IsAvailable())
            return;

        // The badge follows gains and losses alike, but only gains are reported.
        RenderBadge();
        if (isAdded)
            Send("rocket_collected", rockets: amount);
    }
}
