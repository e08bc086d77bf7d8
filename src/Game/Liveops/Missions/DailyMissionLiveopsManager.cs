using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Counts the player's progress in the daily missions, and claims them. <see cref="DailyMissionsManager"/> decides when.</summary>
public sealed class DailyMissionLiveopsManager : TimedEvent<DailyMissionsEvent>
{
    private const int POINTS_BET = 1;

    private readonly DailyMissionGaeManager bar;
    private readonly MissionController<DailyMission> missionController;

    /// <summary>
    /// Whether the missions were opened for the first time on this day. Null except from their opening until their bar has arrived.
    /// </summary>
    private bool? opening;

    public DailyMissionLiveopsManager(EventFrame frame, DailyMissionGaeManager bar, PlayerActionObserver actions) : base(frame, "DailyMissions")
    {
        this.bar = bar;
        missionController = new MissionController<DailyMission>(actions, frame.Host);
        missionController.OnMissionCompleted += mission => OnMissionCompleted.Raise(mission);
        bar.OnAvailable += _ => MeetBar();
    }

    /// <summary>Raised when the player can take part, with missions and bar. True for the first time on this day.</summary>
    public event Action<bool>? OnDailyMissionActivated;

    public event Action<DailyMission>? OnMissionCompleted;

    public event Action? OnBadgeClicked;

    public Sticker DailyMissionBadge => (Sticker)Badge!;

    protected override string JoinedKey => "missions_event_joined";
    protected override bool IsBusy => bar.IsInUse;

    public override void Dispose()
    {
        base.Dispose();
        missionController.Dispose();
    }

    /// <summary>The stages that have missions, in the order in which they are played, and the final one.</summary>
    public List<EventStage> GetAvailableStages() =>
        [.. Event!.MissionsByStage.Keys.Where(stage => stage != EventStage.COMPLETED), EventStage.COMPLETED];

    public bool AllMissionsCompleted() => All.All(mission => mission.IsClaimed);

    /// <summary>The number of claimed missions in all stages.</summary>
    public int GetTotalCompletedMissions() => All.Count(mission => mission.IsClaimed);

    /// <summary>Returns the mission's index among those of all stages.</summary>
    public int? GetMissionIndex(DailyMission mission) => All.ToList().IndexOf(mission) is >= 0 and int index ? index : null;

    /// <summary>Returns the missions of the current stage, for reports; null when all are claimed.</summary>
    public Dictionary<string, Dictionary<string, object?>>? GetCurrentMissionsStatus() =>
        Event!.MissionsByStage.GetValueOrDefault(Event.CurrentStage)?.Select((mission, index) => (mission, index))
            .ToDictionary(entry => $"mission_{entry.index}", entry => entry.mission.ToDictionary());

    /// <summary>Returns the mission that a row shows. Its id tells it apart from others of the same kind.</summary>
    public DailyMission? FindMissionByData(MissionDataViewModel data) =>
        Event!.MissionsByStage.SelectMany(stage => stage.Value).FirstOrDefault(mission => mission.GetUniqueId() == data.Id);

    public CatalogItem GetMissionPrizeById(DailyMission mission) => Frame.Catalog.GetValidPrize(mission.PrizeBundle, mission.BackupPrizeBundle);

    /// <summary>Returns the points that the claim adds to the bar, as a prize; null when there are none.</summary>
    public CatalogItem? CreateCatalogItemWithGaePrize(DailyMission mission) => mission.DailyMissionsGaePoints < 1
        ? null
        : Frame.Catalog.NewCatalogItemFromBundle(new PrizeBundle
        {
            virtual_currencies = new() { [DailyMissionGaeManager.CURRENCY_ID] = (uint)mission.DailyMissionsGaePoints }
        });

    /// <summary>Returns the amounts by currency and by item, including points for the bar.</summary>
    public Dictionary<string, long> GetMissionTotalPrizeById(DailyMission mission)
    {
        var total = new Dictionary<string, long>();
        foreach (CatalogItem item in new[] { GetMissionPrizeById(mission), CreateCatalogItemWithGaePrize(mission) }.OfType<CatalogItem>())
        {
            foreach ((string what, long amount) in Frame.Catalog.ItemRewardsForAnalytics(item, Event!.VcMultipliersId, Player.GetLevel(), POINTS_BET))
                total[what] = total.GetValueOrDefault(what) + amount;
        }

        return total;
    }

    /// <summary>Claims a mission. Ends when the server has paid the prize.</summary>
    public async Task OnMissionClaimed(DailyMission mission)
    {
        mission.OnClaimed();
        await Event!.MissionClaimed(mission.GetUniqueId());
        Count();
    }

    /// <summary>Starts the next missions, if all of the current stage are claimed.</summary>
    public void OnNewStageStarted()
    {
        Event!.SetCurrentStage();
        Count();
    }

    protected override void Bind(Router router) =>
        Badge = router.Put(Place.Right2, "dailyMissionBadge", new StickerLayout("sunny", "stickerOrange"));

    protected override void Open(bool isFirstTime)
    {
        OnNewStageStarted();
        opening = isFirstTime;
        MeetBar();
    }

    protected override void End()
    {
        opening = null;
        missionController.ClearMissions();
    }

    /// <summary>The badge is hidden without the missions' bar, because missions can't be claimed then.</summary>
    protected override void RenderBadge()
    {
        if (bar.IsEventActive)
            base.RenderBadge();
    }

    /// <summary>The bar's picture for the badge, if it has one, comes before that of the missions.</summary>
    protected override Dictionary<string, object?> DescribeBadge() => new(base.DescribeBadge())
    {
        ["dynamicImages"] = bar.Event!.DynamicImages.Where(image => image.GetValueOrDefault("id") is "badge").Concat(Event!.DynamicImages).ToList(),
    };

    protected override Task Press()
    {
        OnBadgeClicked.Raise();
        return Task.CompletedTask;
    }

    /// <summary>Announces the missions when their bar has arrived, too. The server may send it a minute later.</summary>
    private void MeetBar()
    {
        if (opening is not { } isFirstTime || !bar.IsAvailable())
            return;

        opening = null;
        RenderBadge();
        OnDailyMissionActivated.Raise(isFirstTime);
    }

    private void Count()
    {
        missionController.ClearMissions();
        missionController.RegisterMissions(Event!.FindCountingMissions());
    }

    private IEnumerable<DailyMission> All => Enum.GetValues<EventStage>().SelectMany(stage => Event!.MissionsByStage.GetValueOrDefault(stage) ?? []);
}
