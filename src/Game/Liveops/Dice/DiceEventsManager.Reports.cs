/*
 * Turns what happens in the dice event into analytics reports. Callers and bar handlers end in
 * SendWithGoal, which describes the board's own bar, or in SendWithLobby, which adds the state of
 * the bar in Event.GaeBase. Both pass their fields to Send, which puts the event's common fields
 * before them. Apart from ReportThrows, which checks for it, the senders need Event to be set.
 */
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

public sealed partial class DiceEventsManager
{
    private const string TABLE = "dice";

    private bool loginEventSent;

    internal void SendWorldOpened() => SendWithGoal("world_opened");

    /// <summary>
    /// An empty set of rewards is passed as null, so that the report holds the text "null" and not
    /// an empty collection.
    /// </summary>
    internal void SendRoll(int bet, IReadOnlyDictionary<string, long> rewards) =>
        SendWithGoal("dice_roll", details: [Reward(rewards.Count == 0 ? null : rewards), ("current_bet", bet)]);

    internal void SendGoalPrizes(IReadOnlyDictionary<string, string> rewards) => SendWithGoal("bar_reward_collected", details: [Reward(rewards)]);

    /// <summary>
    /// The goal is passed along because SendWithGoal would otherwise take the bar's length from the
    /// current mission, even when another mission is given.
    /// </summary>
    internal void SendCompleted()
    {
        Mission last = Event!.SceneMissions[^1];
        SendWithGoal("dice_event_completed", last, goal: last.goal, details: [Reward(Count(Event.GrandPrize))]);
    }

    /// <summary>
    /// Call this once per bar: each call adds new handlers, and a second one would double the
    /// reports. When a bar ends, its index is taken as one below the handler's mission, so 3 is
    /// reported as 2, and never below 0. Score and length are both the goal, which shows the bar as
    /// full.
    /// </summary>
    internal void FollowBoardBar(GaeBarHandler bar)
    {
        bar.OnBarEnded += (mission, _) => SendWithGoal(
            "bar_completed", mission, Math.Max(0, Event!.EventSceneGae.Mission - 1), mission.milestones?.Count ?? 0,
            mission.goal, mission.goal, [Reward(Count(mission))]);
        bar.OnNewBarStarted += (mission, _, _) => SendNewBar(mission);
        bar.OnMilestoneCompleted += (_, score) => SendMilestone("bar_milestone_completed", score);
        bar.OnNewMilestoned += points => SendMilestone("new_bar_milestone_started", Event!.EventSceneGae.Score + points);
    }

    private void FollowBar(GaeBarHandler bar)
    {
        bar.OnBarEnded += (mission, _) => SendWithLobby("pillar_bar_completed", mission);
        bar.OnNewBarStarted += (_, _, _) => SendWithLobby("pillar_new_bar_started");
    }

    private void SendJoined()
    {
        SendWithGoal("dice_event_joined");
        SendNewBar(Event!.EventSceneGae.CurrentMission);
    }

    private void SendGoldenBoardJoined()
    {
        SendWithGoal("golden_board_joined");
        SendNewBar(Event!.EventSceneGae.CurrentMission);
    }

    private void SendLoginStatus()
    {
        if (loginEventSent)
            return;

        // Set before sending, so later calls on this manager return early.
        loginEventSent = true;
        SendWithGoal("dice_login_status");
    }

    private void ReportBaskets(int points) => SendWithLobby("dice_points_collected", details: [("source", "pillar"), ("amount", points)]);

    private void ReportThrows(IReadOnlyDictionary<string, long> rewards, PrizeOccasion occasion)
    {
        // Only gains that have a source and include the event's dice currency are reported.
        if (Event == null || occasion.GainSource == RewardGainSource.None || !rewards.TryGetValue(CurrencyItemId, out long amount))
            return;

        // A pack also counts as an offer, so both carry an offer_id. The shop is searched for
        // packs alone, to tell those paid for by an ad.
        bool isPack = occasion.GainSource == RewardGainSource.PackPromotion, isOffer = isPack || occasion.GainSource == RewardGainSource.MultiOffer;
        bool isAd = isPack && shopManager.GetShop.FindShopItem(occasion.Source!) is { IsAd: true };
        SendWithLobby("dice_roll_earned", details:
        [
            ("source", isAd ? "ads" : occasion.GainSource), ("offer_id", isOffer ? occasion.Source : null),
            ("wof_id", occasion.GainSource == RewardGainSource.PromotionGame ? occasion.SourceId : null), ("amount", amount),
        ]);
    }

    private void SendNewBar(Mission mission) =>
        SendWithGoal("new_bar_started", mission, milestone: 0, goal: mission.goal, details: [Reward(Count(mission))]);

    private void SendMilestone(string name, int score)
    {
        Mission mission = Event!.EventSceneGae.CurrentMission;
        // Takes the first milestone whose goal is at least the score: with goals 10, 20 and 30, a
        // score of 20 gives index 1 and 21 gives index 2. At 31, or without milestones, nothing is
        // sent.
        if (mission.milestones?.FindIndex(stop => stop.goal >= score) is >= 0 and var index)
            SendWithGoal(name, mission, milestone: index, details: [Reward(Count(mission.milestones[index]))]);
    }

    /// <param name="mission">The mission in question; null for the current one.</param>
    private void SendWithGoal(
        string name, Mission? mission = null, int? index = null, int? milestone = null, int? score = null, int? goal = null,
        IReadOnlyList<(string Key, object? Value)>? details = null)
    {
        MissionHandler bar = Event!.EventSceneGae;
        mission ??= bar.CurrentMission;
        // The current milestone defaults to the number of goals strictly below the score, so with
        // goals 10, 20 and 30 a score of 20 still counts as 1.
        Send(name,
        [
            ("current_bar", index ?? bar.Mission), ("current_milestone", milestone ?? mission.milestones?.Count(stop => stop.goal < bar.Score) ?? 0),
            ("bar_point_status", score ?? bar.Score), ("bar_points_length", goal ?? bar.CurrentMission.goal), ("bar_points_status_acc", bar.Total),
            .. details ?? [],
            ("total_bars_in_event", Event.SceneMissions.Count), ("final_reward", RewardsJson.ConvertToRewardsJson(Count(Event.GrandPrize))),
        ]);
    }

    /// <param name="completed">A mission that has just been completed, which is reported as full.</param>
    private void SendWithLobby(string name, Mission? completed = null, IReadOnlyList<(string Key, object? Value)>? details = null)
    {
        (MissionHandler bar, MissionHandler lobby) = (Event!.EventSceneGae, Event.GaeBase);
        // With a completed mission the lobby's index is lowered by one and its goal serves as both
        // score and length: a goal of 50 at mission 3 is reported as bar 2 with 50 of 50.
        Send(name,
        [
            ("current_bar", bar.Mission), ("bar_point_status", bar.Score), ("bar_points_length", bar.CurrentMission.goal),
            ("gae_current_bar", completed == null ? lobby.Mission : lobby.Mission - 1), ("gae_bar_point_status", completed?.goal ?? lobby.Score),
            ("gae_bar_points_length", (completed ?? lobby.CurrentMission).goal), .. details ?? [],
        ]);
    }

    private void Send(string name, IEnumerable<(string Key, object? Value)> details) => Reports.Send(TABLE, name,
    [
        ("event_configuration", Event!.Id), .. Event.ReportedDates, ("ds", Player.GetCurrency(CurrencyItemId)),
        ("is_golden_board", Event.IsGoldenBoard), .. details,
    ]);

    /// <summary>
    /// The amounts depend on the player's level and the event's multipliers at the moment of the
    /// call.
    /// </summary>
    private Dictionary<string, long> Count(IPrizeBundleSet prize) => Frame.Catalog.ItemRewardsForAnalytics(
        Frame.Catalog.GetValidPrize(prize), Event!.EventSceneGae.VCMultipliersId, Player.GetLevel(), 1);

    private static (string, object?) Reward<T>(IReadOnlyDictionary<string, T>? rewards) =>
        ("reward", rewards == null ? "null" : RewardsJson.ConvertToRewardsJson(rewards));
}
