using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>
/// The calendar: a present for each day in a row, and a gift after so many days in all. It shows the day on which the game was
/// started, and doesn't move on before the next start.
/// </summary>
public sealed class DailyRewards
{
    private const string CONSECUTIVE_DAYS = "consecutive_days", TOTAL_DAYS = "total_days", END_OF_MONTH = "total_days_end_month";

    private readonly Client client;
    private readonly Player player;
    private readonly Catalog catalog;
    private readonly string dailyRewardsItemClass;
    private readonly GameHost host;
    private DailyRewardsReply dailyRewardData = new();
    private bool isPresentDue, isGiftDue;

    /// <param name="dailyRewardsItemClass">The class of the catalog items that are the calendar's presents.</param>
    public DailyRewards(Client client, Player player, Catalog catalog, string dailyRewardsItemClass, GameHost host)
    {
        this.client = client;
        this.player = player;
        this.catalog = catalog;
        this.dailyRewardsItemClass = dailyRewardsItemClass;
        this.host = host;
    }

    /// <summary>The presents in the order of their days. The monthly list also holds the gifts at the end of a month.</summary>
    public IReadOnlyList<DailyRewardItem> Weekly { get; private set; } = [];
    public IReadOnlyList<DailyRewardItem> Monthly { get; private set; } = [];

    /// <summary>The current day of each track.</summary>
    public int WeeklyIndexId => dailyRewardData.consecutive_days.counter;
    public int MonthlyIndexId => dailyRewardData.total_days.counter;

    /// <summary>Today's present and today's gift, if there are any.</summary>
    public DailyRewardItem? TodaysPresent => Weekly.FirstOrDefault(item => item.Id == WeeklyIndexId);
    public DailyRewardItem? TodaysGift => Monthly.FirstOrDefault(item => item.Id == MonthlyIndexId);

    /// <summary>
    /// Whether today's present, or today's gift, waits for the player. The first is also true on a day without a present, because the
    /// calendar opens on that day, too.
    /// </summary>
    public bool IsWeeklyGift => isPresentDue && Weekly.Count + Monthly.Count > 0;
    public bool IsMonthlyGift => isGiftDue && TodaysGift != null;

    /// <summary>Whether the player was away for days, for which the server welcomes them.</summary>
    public bool IsReturn => dailyRewardData.consecutive_days.IsReturn;
    public string VCMultipliersId => dailyRewardData.vcMultipliers_id;

    public async Task FetchAll()
    {
        dailyRewardData = await client.GetDailyRewards();
        (isPresentDue, isGiftDue) = (dailyRewardData.consecutive_days.IsDue, dailyRewardData.total_days.IsDue);
        UpdateDailyRewardsData();
    }

    /// <summary>Reads the presents again, because they depend on the player's level.</summary>
    public void UpdateDailyRewardsData()
    {
        var weekly = new List<DailyRewardItem>();
        var monthly = new List<DailyRewardItem>();
        foreach (CatalogItem item in catalog.Items.Where(item => item.ItemClass == dailyRewardsItemClass))
        {
            if (Read(item) is not { } data)
                continue;

            DailyRewardData.Challenge challenge = data.Challenges[0];
            if (FindTrack(challenge.typeId) is { } track && track.bucket == challenge.bucket)
                (challenge.typeId == CONSECUTIVE_DAYS ? weekly : monthly).Add(MakeItem(item, data, track));
        }

        Weekly = [.. weekly.OrderBy(item => item.Id)];
        Monthly = [.. monthly.OrderBy(item => item.Id)];
    }

    /// <summary>Has the server give the day's present and gift. After a failure, no gift counts as due.</summary>
    public async Task Grant()
    {
        bool wasGiftDue = isGiftDue;
        isPresentDue = isGiftDue = false;
        await client.GrantDailyRewards();
        isGiftDue = wasGiftDue;
    }

    public void TakeGift() => isGiftDue = false;

    /// <summary>Null for a present that can't be read, so that it doesn't cost the player the others.</summary>
    private DailyRewardData? Read(CatalogItem item)
    {
        try
        {
            if (Json.Read<DailyRewardData>(item.CustomData) is { Challenges.Count: > 0 } data)
                return data;

            host.Report($"The present \"{item.ItemId}\" of the calendar has no day");
        }
        catch (JsonException failure)
        {
            host.Report($"The present \"{item.ItemId}\" of the calendar can't be read", failure);
        }
        return null;
    }

    private DailyRewardsTrack? FindTrack(string typeId) => typeId switch
    {
        CONSECUTIVE_DAYS => dailyRewardData.consecutive_days,
        TOTAL_DAYS => dailyRewardData.total_days,
        END_OF_MONTH => dailyRewardData.total_days_end_month,
        _ => null
    };

    private DailyRewardItem MakeItem(CatalogItem item, DailyRewardData data, DailyRewardsTrack track)
    {
        int day = data.Challenges[0].value;

        // The gifts of a month share its days, but not the records of what was given on them.
        bool wasReplaced = data.Challenges[0].typeId != END_OF_MONTH
            && track.reward_received.Find(record => record.day == day)?.reward_type == RewardRecord.BACKUP;
        if (wasReplaced || !catalog.ValidatePrize(item))
            item = catalog.Find(data.backup_prize_bundle_id) ?? item;

        Dictionary<string, object?> prizes = item.ResolvePrizes(VCMultipliersId, player.GetLevel(), 1);
        foreach ((string code, long amount) in item.GetVcsPrizes(VCMultipliersId, player.GetLevel(), 1))
            prizes[code] = amount;

        // Reports and views also know characters under this name. Views show a prize with two names once.
        if (item.TryGetCharacterBundle() is { Id: { } kind })
            prizes["Character"] = prizes[kind];
        return new DailyRewardItem(day, track.bucket, prizes, item);
    }
}
