using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports to analytics what happens with the season pass.</summary>
internal sealed class PassReports(SeasonPassManager manager, EventFrame frame, PassPrizes passPrizes)
{
    private const string TABLE_NAME = "season_pass";
    public const string ANALYTICS_EVENT_JOINED = "seasson_pass_event_joined", ANALYTICS_EVENT_START_POPUP = "event_start_popup";
    public const string ANALYTICS_WORLD_ENTERED = "season_pass_world_entered", ANALYTICS_WORLD_EXITED = "season_pass_world_exited";
    public const string ANALYTICS_ACTIVATE_BUTTON_CLICKED = "activate_button_clicked", ANALYTICS_COMPLETE_ACTIVATE = "complete_activate";
    public const string ANALYTICS_REWARD_COLLECTED = "reward_collected";
    public const string ANALYTICS_NEW_BAR_STARTED = "new_bar_started", ANALYTICS_BAR_COMPLETED = "bar_completed";
    public const string ANALYTICS_EVENT_COMPLETED = "season_pass_completed";
    public const string ANALYTICS_BANK_BAR_STARTED = "bank_bar_started", ANALYTICS_BANK_BAR_COMPLETED = "bank_bar_completed";
    public const string ANALYTICS_EVENT_END_REWARD_CLAIM_POPUP_OPENED = "event_end_reward_claim_popup_opened";
    public const string ANALYTICS_EVENT_END_REWARD_CLAIM = "event_end_reward_claim";
    public const string ANALYTICS_LAST_CHANCE_POPUP_OPENED = "last_chance_popup_opened";

    /// <summary>Reports that also tell the prizes of the next leaf.</summary>
    private static readonly string[] withRewardsAhead =
        [ANALYTICS_ACTIVATE_BUTTON_CLICKED, ANALYTICS_WORLD_ENTERED, ANALYTICS_WORLD_EXITED, ANALYTICS_COMPLETE_ACTIVATE];

    /// <param name="season">The current season, unless it is already over.</param>
    public void Send(string name, SeasonPass? season = null, params IEnumerable<(string Key, object? Value)> details)
    {
        if ((season ?? manager.Event) is not { } pass)
            return;

        MissionHandler bar = pass.GaeBase;
        IEnumerable<(string, object?)> rewards = withRewardsAhead.Contains(name) ? DescribeRewards(pass, bar.Mission) : [];
        Reports.Send(TABLE_NAME, name, [
            .. pass.ReportedDates,
            ("event_configuration", pass.Id),
            ("current_bar", bar.Mission),
            ("bar_point_status", bar.Score),
            ("bar_point_length", bar.CurrentMission.goal),
            ("points_collected_accum", bar.Total),
            ("bank_status", DescribeBank(pass)),
            ("is_activate", pass.IsUserPremium),
            ("claimable_bars", pass.ClaimableRewardsCounter),
            ("claimed_bars", pass.ClaimedRewardsCounter),
            .. rewards,
            .. details]);
    }

    /// <summary>Describes the season for the report of a turn.</summary>
    public IEnumerable<(string Key, object? Value)> DescribeForStep()
    {
        if (!manager.IsEventActive)
            return [];

        SeasonPass pass = manager.Event!;
        MissionHandler bar = pass.GaeBase;
        return
        [
            ("season_pass_event_start_timestamp", Dates.GetAnalyticsTimestamp(pass.StartDate)),
            ("season_pass_event_end_timestamp", Dates.GetAnalyticsTimestamp(pass.EndDate)),
            ("season_pass_event_configuration", pass.Id),
            ("season_pass_current_bar", bar.Mission),
            .. pass.IsInBankPhase
                ? ((string, object?)[])
                [
                    ("season_pass_bank_current_bar", bar.Mission - pass.NonBankMilestones),
                    ("season_pass_bank_bar_points_length", bar.CurrentMission.goal),
                    ("season_pass_bank_status", DescribeBank(pass)),
                    ("season_pass_bank_bar_reward", DescribeReward(bar.CurrentMission)),
                ]
                : [("season_pass_bar_point_status", bar.Score), ("season_pass_bar_point_length", bar.CurrentMission.goal)],
        ];
    }

    public void ReportClaim(SeasonPass pass, Reward reward) => Send(ANALYTICS_REWARD_COLLECTED, null,
        ("claimed_bar", reward.Index), ("category", reward.IsPremium ? "premium" : "free"),
        (reward.IsPremium ? "premium_reward" : "free_reward", Json.Write(CountRewards(pass, passPrizes.Find(reward)))));

    /// <summary>Reports a completed bar. Its points are already counted, and the next bar has begun.</summary>
    public void ReportBar(SeasonPass pass, Mission mission)
    {
        int completed = pass.GaeBase.Mission - 1;
        (string, object?)[] bar = [("current_bar", completed), ("bar_point_length", mission.goal)];
        if (completed >= pass.NonBankMilestones)
            Send(ANALYTICS_BANK_BAR_COMPLETED, null, [.. bar, .. DescribeBankBar(pass, completed, mission)]);
        else
        {
            Send(ANALYTICS_BAR_COMPLETED, null, [.. bar, .. DescribeRewards(pass, completed)]);
            if (pass.IsInBankPhase)
                Send(ANALYTICS_EVENT_COMPLETED, null, bar);
        }

        if (!pass.IsInBankPhase)
            Send(ANALYTICS_NEW_BAR_STARTED, null, DescribeRewards(pass, pass.GaeBase.Mission));
        else if (!pass.AreAllMissionsCompleted)
            Send(ANALYTICS_BANK_BAR_STARTED, null, DescribeBankBar(pass, pass.GaeBase.Mission, pass.GaeBase.CurrentMission));
    }

    private IEnumerable<(string, object?)> DescribeBankBar(SeasonPass pass, int index, Mission mission) =>
    [
        ("bank_current_bar", index - pass.NonBankMilestones), ("bank_bar_point_status", pass.GaeBase.Score),
        ("bank_bar_point_length", mission.goal), ("bank_bar_reward", DescribeReward(mission)),
        ("bank_status", DescribeBank(pass, pass.SavedBy(pass.GaeBase.CurrentMission, frame.Player.GetLevel()).Values.Sum())),
    ];

    /// <summary>Describes the prizes of a leaf. Beyond the last leaf, it is the savings of the bar for both sides.</summary>
    private IEnumerable<(string, object?)> DescribeRewards(SeasonPass pass, int index) =>
        from isPremium in (bool[])[false, true]
        let prize = pass.GetReward(index, isPremium) is { } reward ? passPrizes.Find(reward)
            : frame.Catalog.GetValidPrize(pass.GaeBase.CurrentMission.prize_bundle, pass.GaeBase.CurrentMission.backup_prize_bundle)
        select (isPremium ? "premium_reward" : "free_reward", (object?)Json.Write(CountRewards(pass, prize)));

    /// <summary>Reports the last-chance offer, even when its prizes can't be described.</summary>
    public void ReportLastChance(CompletedSeasonPass season)
    {
        try
        {
            ReportLeft(ANALYTICS_LAST_CHANCE_POPUP_OPENED, season, isGold: true, isLastChance: true);
        }
        catch (Exception failure)
        {
            frame.Host.Note($"Describing the prizes of the last-chance offer failed: {failure.Message}");
            LiveopsEventHandler.SendErrorEvent("last_chance_prizes_for_analytics_error", manager.LiveopsID, failure.Message);
        }
    }

    /// <summary>Reports the prizes that the player gets, or could get by going gold.</summary>
    /// <param name="isLastChance">Only the golden side is left to collect.</param>
    public void ReportLeft(string name, CompletedSeasonPass season, bool isGold, bool isLastChance = false)
    {
        List<(string, object?)> left = [];
        if (!isLastChance)
            left.Add(("free_reward", Write(season.GetClaimableRewards(isPremium: false))));
        if (isGold)
        {
            long saved = season.Saved.Values.Sum();
            left.Add(("premium_reward", Write(season.GetClaimableRewards(isPremium: true), saved)));
            if (saved > 0)
                left.Add(("bank_reward", Json.Write(season.Saved)));
        }

        Send(name, season, left);

        string Write(IEnumerable<Reward> rewards, long saved = 0)
        {
            Dictionary<string, string> prizes =
                PrizeManager.CreatePrizeAnalyticsDict(passPrizes.Describe([.. rewards.Select(passPrizes.Find)], season), includeGiftPrizes: false);
            if (saved > 0)
                prizes[Currencies.PASS_SAVINGS] = saved.ToString(CultureInfo.InvariantCulture);
            return Json.Write(prizes);
        }
    }

    private Dictionary<string, long> CountRewards(SeasonPass pass, CatalogItem prize) =>
        frame.Catalog.ItemRewardsForAnalytics(prize, pass.GaeBase.VCMultipliersId, frame.Player.GetLevel(), 1);

    /// <summary>Null for a mission whose prize is only an item.</summary>
    private static string? DescribeReward(Mission mission) =>
        mission.prize_bundle.virtual_currencies is { } amounts ? Json.Write(amounts) : null;

    /// <param name="ahead">The savings that the current bar will add.</param>
    private string DescribeBank(SeasonPass pass, long ahead = 0) => Json.Write(new Dictionary<string, long>
    {
        ["current"] = (pass is CompletedSeasonPass ended ? ended.Saved : pass.Bank.PayOut(frame.Player.GetCurrency)).Values.Sum() + ahead,
        ["max"] = pass.BankTotal,
    });
}
