using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The reports of tournaments and races.</summary>
public abstract partial class TournamentManager
{
    private const string TOURNAMENT_TABLE = "tourn", RACE_TABLE = "race";

    /// <summary>Formats with {0} for the name of the table.</summary>
    private const string ANALYTICS_POPUP_OPENED = "{0}_popup_opened", ANALYTICS_POPUP_CLOSED = "{0}_popup_closed";
    private const string ANALYTICS_POINTS_COLLECTED = "{0}_points_collected", ANALYTICS_NEW_BAR_STARTED = "{0}_new_bar_started";
    private const string ANALYTICS_BAR_REWARD_COLLECTED = "{0}_bar_reward_collected";
    private const string ANALYTICS_END_REWARD_COLLECTION = "{0}_end_reward_collection", ANALYTICS_RESULT_POPUP_OPENED = "{0}_result_popup_opened";
    private const string ANALYTICS_PLAYER_JOINED_BUCKET = "player_joined_bucket", ANALYTICS_PLAYER_JOINED = "player_joined_{0}";

    private void FollowBar(GaeBarHandler bar)
    {
        bar.OnNewBarStarted += (mission, _, _) => Report(ANALYTICS_NEW_BAR_STARTED, prizes: bar.GetGaeMissionBundlePrize(mission));
        bar.OnBarEnded += (mission, _) =>
        {
            Dictionary<string, long> prizes = bar.GetGaeMissionBundlePrize(mission);
            Report(ANALYTICS_BAR_REWARD_COLLECTED, prizes: prizes, tokens: Frame.MarketTokens.Report(prizes, LiveopsID, Event!.Id));
        };
    }

    /// <param name="source">Where the player comes from, or how they leave.</param>
    /// <param name="prizes">The prizes of a bar.</param>
    /// <param name="tokens">The market tokens among the prizes.</param>
    /// <param name="completedPrize">The prize for the player's rank.</param>
    private void Report(
        string name, string source = "", string type = "", int amount = 0, IReadOnlyDictionary<string, long>? prizes = null, string? tokens = null,
        IReadOnlyDictionary<string, object?>? completedPrize = null)
    {
        if (Event is not { } contest)
            return;

        MissionHandler bar = contest.GaeBase;
        bool hasBar = !contest.IsRace, isOpening = name == ANALYTICS_POPUP_OPENED, isClosing = name == ANALYTICS_POPUP_CLOSED;
        Send(contest.IsRace, name,
        [
            ("variant", LiveopsID), ("point_status", contest.TotalScore), ("points_collected", amount),
            ("current_rank", contest.CurrentRank >= 1 ? contest.CurrentRank : null),
            ("current_bar", hasBar ? bar.Mission : null),
            ("current_bar_value", hasBar ? Math.Min(bar.Score + amount, bar.CurrentMission.goal) : null),
            ("current_bar_size", hasBar ? bar.CurrentMission.goal : null),
            .. (prizes ?? new Dictionary<string, long>()).Select(prize => ("reward_" + prize.Key.ToLowerInvariant(), (object?)prize.Value)),
            .. completedPrize == null ? [] : DescribePrizes(completedPrize),
            .. DescribeRun(contest.Id, contest.StartDate, contest.EndDate, contest.LeaderboardID),
            (isOpening ? "source" : "action_taken", isOpening || isClosing ? source : null),
            ("popup_id", isOpening || isClosing ? Texts.HashString(contest.Id + ANALYTICS_POPUP_OPENED + ANALYTICS_POPUP_CLOSED)
                : completedPrize != null ? Texts.HashString(contest.Id + ANALYTICS_RESULT_POPUP_OPENED + ANALYTICS_END_REWARD_COLLECTION) : null),
            ("type", type), ("mes_reward", tokens),
        ]);
    }

    private void Report(CompletedTournament ended, string name, IReadOnlyDictionary<string, object?>? prizes = null) => Send(ended.IsRace, name,
    [
        ("variant", ended.Variant),
        .. prizes == null ? [] : DescribePrizes(prizes),
        ("current_rank", ended.OwnerRecord.rank),
        .. DescribeRun(ended.ID, ended.StartTime, ended.EndTime, ended.OwnerRecord.leaderboard_id),
        ("source", ""), ("type", ""),
    ]);

    private static IEnumerable<(string, object?)> DescribePrizes(IReadOnlyDictionary<string, object?> prizes) =>
    [
        .. PrizeManager.CreatePrizeAnalyticsDict(prizes, includeGiftPrizes: false)
            .Select(prize => ("reward_" + prize.Key.ToLowerInvariant(), (object?)prize.Value)),
        ("reward_joker", prizes.Values.Count(IsJoker)),
    ];

    private static bool IsJoker(object? prize) =>
        prize is IReadOnlyDictionary<string, object?> card && card.GetValueOrDefault("id") is CardsCollection.JOKER_CARD;

    private static void Send(bool isRace, string name, IEnumerable<(string, object?)> details)
    {
        string table = isRace ? RACE_TABLE : TOURNAMENT_TABLE;
        Reports.Send(table, string.Format(CultureInfo.InvariantCulture, name, table), details);
    }

    private IEnumerable<(string, object?)> DescribeRun(string id, DateTime from, DateTime to, string board)
    {
        string start = Dates.GetAnalyticsTimestamp(from), end = Dates.GetAnalyticsTimestamp(to);
        return
        [
            ("event_configuration", id), ("tournament_start_timestamp", start), ("tournament_end_timestamp", end),
            ("tournament_id", Texts.HashString(id + start + end + Player.GetPlayFabId())),
            ("bucket_id", board.Length > 0 ? Texts.HashString(board + start + end) : null),
        ];
    }

    private string FindSourceId(CompletedTournament ended) => Texts.HashString(
        ended.ID + Dates.WriteServerDate(ended.StartTime) + Dates.WriteServerDate(ended.EndTime) + Player.GetPlayFabId());
}
