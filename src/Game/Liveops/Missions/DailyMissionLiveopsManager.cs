using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Lets the missions of the day count what the player does, and claims them. Who claims when is the flow's affair.</summary>
public sealed class DailyMissionLiveopsManager : TimedEvent<DailyMissionsEvent>
{
    private const int POINTS_BET = 1;

    private readonly DailyMissionGaeManager bar;
    private readonly MissionController<DailyMission> missionController;

    public DailyMissionLiveopsManager(EventFrame frame, DailyMissionGaeManager bar, PlayerActionObserver actions) : base(frame, "DailyMissions")
    {
        this.bar = bar;
        missionController = new MissionController<DailyMission>(actions, frame.Host);
        missionController.OnMissionCompleted += mission => OnMissionCompleted.Raise(mission);
    }

    /// <summary>The player takes part from now on; true for the first time on this day.</summary>
    public event Action<bool>? OnDailyMissionActivated;

    /// <summary>A mission has come to its goal, and can be claimed.</summary>
    public event Action<DailyMission>? OnMissionCompleted;

    public event Action? OnBadgeClicked;

    public Sticker DailyMissionBadge => (Sticker)Badge!;

    protected override string JoinedKey => "missions_event_joined";
    protected override bool IsBusy => bar.IsClaiming;

    public override void Dispose()
    {
        base.Dispose();
        missionController.Dispose();
    }

    /// <summary>Those that hold missions, and the end.</summary>
    public List<EventStage> GetAvailableStages() =>
        [.. Enum.GetValues<EventStage>().Where(stage => stage == EventStage.COMPLETED || Event!.MissionsByStage.ContainsKey(stage))];

    public bool AllMissionsCompleted() => All.All(mission => mission.IsClaimed);

    /// <summary>Claimed ones, of all stages.</summary>
    public int GetTotalCompletedMissions() => All.Count(mission => mission.IsClaimed);

    /// <summary>Over all stages, from 0 on.</summary>
    public int? GetMissionIndex(DailyMission mission) => All.ToList().IndexOf(mission) is >= 0 and int index ? index : null;

    /// <summary>The missions of the present stage as reports tell them; nothing when all are claimed.</summary>
    public Dictionary<string, Dictionary<string, object?>>? GetCurrentMissionsStatus() =>
        Event!.MissionsByStage.GetValueOrDefault(Event.CurrentStage)?.Select((mission, index) => (mission, index))
            .ToDictionary(entry => $"mission_{entry.index}", entry => entry.mission.ToDictionary());

    /// <summary>The one that a row shows, and no other of its kind.</summary>
    public DailyMission? FindMissionByData(MissionDataViewModel data) =>
        Event!.MissionsByStage.SelectMany(stage => stage.Value).FirstOrDefault(mission => mission.GetUniqueId() == data.Id);

    public CatalogItem GetMissionPrizeById(DailyMission mission) => Frame.Catalog.GetValidPrize(mission.PrizeBundle, mission.BackupPrizeBundle);

    /// <summary>What the claim adds to the bar, as a prize; nothing when it doesn't.</summary>
    public CatalogItem? CreateCatalogItemWithGaePrize(DailyMission mission) => mission.DailyMissionsGaePoints < 1
        ? null
        : Frame.Catalog.NewCatalogItemFromBundle(new PrizeBundle
        {
            virtual_currencies = new() { [DailyMissionGaeManager.CURRENCY_ID] = (uint)mission.DailyMissionsGaePoints }
        });

    /// <summary>By currency and by item, points for the bar included.</summary>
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

    /// <summary>Ends when the server has paid the prize.</summary>
    public async Task OnMissionClaimed(DailyMission mission)
    {
        mission.OnClaimed();
        await Event!.MissionClaimed(mission.GetUniqueId());
    }

    /// <summary>Lets the next missions count, if all of the present stage are claimed.</summary>
    public void OnNewStageStarted()
    {
        Event!.SetCurrentStage();
        missionController.ClearMissions();
        missionController.RegisterMissions(Event.GetCurrentStageMissions());
    }

    protected override void Bind(Router router) =>
        Badge = router.Put(Place.Right2, "dailyMissionBadge", new StickerLayout("sunny", "stickerOrange"));

    protected override void Open(bool isFirstTime)
    {
        OnNewStageStarted();
        OnDailyMissionActivated.Raise(isFirstTime);
    }

    protected override void End() => missionController.ClearMissions();

    /// <summary>Missions without their bar can't be claimed.</summary>
    protected override void RenderBadge()
    {
        if (bar.IsEventActive)
            base.RenderBadge();
    }

    protected override Task Press()
    {
        OnBadgeClicked.Raise();
        return Task.CompletedTask;
    }

    private IEnumerable<DailyMission> All => Enum.GetValues<EventStage>().SelectMany(stage => Event!.MissionsByStage.GetValueOrDefault(stage) ?? []);
}
