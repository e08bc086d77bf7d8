using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The views of the daily missions: the number of claimable ones, the popup, and the steps of a claim.</summary>
public sealed partial class DailyMissionsManager : IFeature
{
    private const string DAILY_MISSION_POPUP_NAME = "dailyMissionsPopup";
    private const string SOURCE = "DailyMissions";

    /// <summary>The id of the mission's picture in its row.</summary>
    private const string dynamicImageKey = "mission_collectable_sprite";

    /// <summary>The picture of the bar's points.</summary>
    private const string POINTS_IMAGE = "currency_sprite";

    /// <summary>How long a call may take before the player sees that the game waits for it.</summary>
    private const float GRACE_SECONDS = 1f;

    private readonly DailyMissionLiveopsManager dailyMissionLiveopsManager;
    private readonly DailyMissionGaeManager dailyMissionGaeManager;
    private readonly EventFrame frame;
    private readonly DailyMissionsAnalyticsHandler analyticsHandler;

    /// <summary>Missions that can be claimed, and that the player hasn't seen yet.</summary>
    private readonly HashSet<string> missionsBadges = [];

    private GaeBarHandler? gaeBarHandler;

    public DailyMissionsManager(
        DailyMissionLiveopsManager dailyMissionLiveopsManager, DailyMissionGaeManager dailyMissionGaeManager, EventFrame frame)
    {
        (this.dailyMissionLiveopsManager, this.dailyMissionGaeManager, this.frame) = (dailyMissionLiveopsManager, dailyMissionGaeManager, frame);
        analyticsHandler = new DailyMissionsAnalyticsHandler(dailyMissionGaeManager, dailyMissionLiveopsManager, frame.Catalog, frame.Player);
        dailyMissionLiveopsManager.OnDailyMissionActivated += DailyMissionActivated;
        dailyMissionLiveopsManager.OnMissionCompleted += OnMissionCompleted;
        dailyMissionLiveopsManager.OnBadgeClicked += () => OnBadgeClicked().Forget("Opening the daily missions");
    }

    public bool IsEventActive => dailyMissionLiveopsManager.IsAvailable() && dailyMissionGaeManager.IsAvailable();

    private DailyMissionsEvent Day => dailyMissionLiveopsManager.Event!;
    private DailyMissionsGae Bar => dailyMissionGaeManager.Event!;
    private int SecondsRemaining => Day.GetSecondsRemaining(frame.Player.ServerTime);

    /// <summary>Returns the popup for an automatic opening. Later popups wait until it is closed.</summary>
    public async Task<PopUp?> SetupEntryPopup()
    {
        IDisposable hold = frame.Router.popUps.Hold();
        DailyMissionPopup? popup = null;
        try
        {
            popup = await FillDailyMissionsPopup();
            if (popup != null)
                analyticsHandler.SendEvent(ANALYTICS_DAILY_MISSIONS_ENTER_MISSIONS_WORLD, ("source", "auto_session_start_popup"));
            return popup?.OnceClosed(hold.Dispose);
        }
        finally
        {
            if (popup == null)
                hold.Dispose();
        }
    }

    private void DailyMissionActivated(bool isFirstTime)
    {
        missionsBadges.Clear();
        foreach (DailyMission mission in Day.GetCurrentStageMissions().Where(mission => mission is { IsCompleted: true, IsClaimed: false }))
            missionsBadges.Add(mission.GetUniqueId());
        ShowCount();

        if (isFirstTime)
            analyticsHandler.SendLoginStatusEvent(ANALYTICS_DAILY_MISSIONS_EVENT_JOINED);
        analyticsHandler.SendLoginStatusEvent(ANALYTICS_DAILY_MISSIONS_LOGIN_STATUS);
    }

    private void OnMissionCompleted(DailyMission mission)
    {
        missionsBadges.Add(mission.GetUniqueId());
        ShowCount();
        analyticsHandler.SendMissionEvent(ANALYTICS_DAILY_MISSIONS_COMPLETED, mission);
    }

    private void ClearBadge()
    {
        missionsBadges.Clear();
        ShowCount();
    }

    private void ShowCount() => dailyMissionLiveopsManager.DailyMissionBadge.ToggleBadge(missionsBadges.Count > 0, missionsBadges.Count);

    private async Task OnBadgeClicked()
    {
        if (await FillDailyMissionsPopup() is not { } popup)
            return;

        analyticsHandler.SendEvent(ANALYTICS_DAILY_MISSIONS_ENTER_MISSIONS_WORLD, ("source", "badge_clicked"));
        await frame.Router.popUps.Open(popup);
    }

    private async Task<DailyMissionPopup?> FillDailyMissionsPopup()
    {
        Popups popUps = frame.Router.popUps;
        if (!IsEventActive || popUps.OpenPopups.OfType<DailyMissionPopup>().Any()
            || await popUps.FindAsync(DAILY_MISSION_POPUP_NAME) is not DailyMissionPopup popup)
            return null;

        gaeBarHandler?.Dispose();
        gaeBarHandler = frame.Bars.Create(
            new BarOwner(DailyMissionGaeManager.CURRENCY_ID, Bar.Id, Bar.DynamicImages.FindAll(image => image["id"] is POINTS_IMAGE),
                Bar.TimerTextColor, Bar.StartingLevelAvailable),
            Bar.GaeBase, popup.gaeBar);
        ReportBar(gaeBarHandler);
        await popUps.TryWithLoader(() => popup.Render(CreateViewModel()));
        Listen(popup);
        return popup;
    }

    private void Listen(DailyMissionPopup popup) => popup
        .WhileOpen(popup.OnClaimClicked, mission => Claim(popup, mission).Forget("Claiming a mission"))
        .WhileOpen(popup.OnStageCompleted, () => analyticsHandler.SendEvent(ANALYTICS_DAILY_MISSIONS_GROUP_COMPLETED))
        .WhileOpen(popup.OnGoldenMissionsStarted, () => StartNewStage(popup))
        .OnceClosed(ClearBadge);

    private void StartNewStage(DailyMissionPopup popup)
    {
        dailyMissionLiveopsManager.OnNewStageStarted();
        analyticsHandler.SendEvent(ANALYTICS_DAILY_MISSIONS_GROUP_STARTED);
        popup.SetNewMissionsData(CreateRewardViewModels());
    }

    private DailyMissionPopupViewModel CreateViewModel() => new(
        Bar.DynamicImages, CreateRewardViewModels(), SecondsRemaining, gaeBarHandler!.FillGaeDataForGaeBar(), gaeBarHandler.GetCurrentScore(),
        Day.CurrentStage.ToString(), dailyMissionLiveopsManager.GetAvailableStages().ConvertAll(stage => stage.ToString()));

    private List<MissionDataViewModel> CreateRewardViewModels() =>
    [
        .. Day.GetCurrentStageMissions().Select(mission => new MissionDataViewModel(
            mission.GetUniqueId(), mission.Description, mission.Score, mission.Goal, mission.IsClaimed, GetMissionDynamicImages(mission),
            GetAllMissionRewards(mission), Day.CurrentStage == EventStage.REGULAR))
    ];

    private Dictionary<string, object?> GetAllMissionRewards(DailyMission mission)
    {
        Dictionary<string, object?> rewards = Resolve(dailyMissionLiveopsManager.GetMissionPrizeById(mission));
        if (dailyMissionLiveopsManager.CreateCatalogItemWithGaePrize(mission) is { } points)
        {
            foreach ((string id, object? prize) in Resolve(points))
                rewards.TryAdd(id, prize);
        }

        return rewards;
    }

    private Dictionary<string, object?> Resolve(CatalogItem prize) =>
        frame.Catalog.ResolvePrizesWithGift(prize, Day.VcMultipliersId, frame.Player.GetLevel());

    /// <summary>Returns the event's pictures, with one for the mission's task.</summary>
    private List<Dictionary<string, object?>> GetMissionDynamicImages(DailyMission mission)
    {
        string what = (mission.MissionDefinition as VcMissionDefinition)?.VcItem ?? mission.Type.ToString();
        return Bar.DynamicImages.Find(image => string.Equals(image["id"] as string, what, StringComparison.OrdinalIgnoreCase)) is { } found
            ? [.. Bar.DynamicImages, new(found) { ["id"] = dynamicImageKey }]
            : Bar.DynamicImages;
    }
}
