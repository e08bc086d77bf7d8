using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>
/// The popup of the daily missions with their bar: first the regular ones, then the golden ones, then the time until the next day. It
/// shows the given values and reports claims.
/// </summary>
public sealed class DailyMissionPopup : PopUp
{
    [SceneData] internal GaeBar gaeBar = null!;
    [SceneData] internal List<DailyMissionRow> dailyMissionRows = [];
    [SceneData] internal Func<DailyMissionRow> makeRow = null!;

    /// <summary>Grows with its rows up to a limit. Further rows are reached by scrolling.</summary>
    [SceneData] internal ScrollView list = null!;
    [SceneData] internal float mostHeight;

    /// <summary>Count down to the next missions: the first while there are some, the second when all are claimed.</summary>
    [SceneData] internal Timer popupTimer = null!, missionCompleteTimer = null!;

    /// <summary>Seconds until a completed stage disappears, for its disappearance, and until the next stage appears.</summary>
    [SceneData] internal float delayBeforeHideAllMissions, hideMissionsDelay, newCategoryStartedDelay;

    /// <summary>Seconds for which the full bar is shown before its prize.</summary>
    [SceneData] internal float beforeProgressBarGrantingDelay = 1f;

    public readonly SceneEvent OnPopupInitialize = new(), StartGoldMissions = new(), OnAllMissionsCompleted = new();

    /// <summary>Raised when the day is over: the first with missions left, the second without.</summary>
    public readonly SceneEvent OnTimeEnded = new(), OnTimeEndedWithoutMissions = new();
    public readonly SceneEvent HideMissionsWhenTimeEnded = new();

    /// <summary>Raised when all visible missions are claimed, and then when the golden ones begin.</summary>
    public readonly SceneEvent OnStageCompleted = new(), OnGoldenMissionsStarted = new();
    public readonly SceneEvent<MissionDataViewModel> OnClaimClicked = new();

    private List<MissionDataViewModel> missionsData = [];
    private List<string> allStages = [];
    private string currentStage = "";
    private bool lockScreenIsOn, isTimeOver;

    /// <summary>False as soon as the popup says that all are done, or that the day is over.</summary>
    public bool ShowsMissions => list.SceneObject.IsActiveInScene;

    public float BeforeProgressBarGrantingDelay => beforeProgressBarGrantingDelay;

    /// <summary>The row of the running claim, or of the last one.</summary>
    public DailyMissionRow? ClaimedMissionRow { get; private set; }

    public override void Created()
    {
        base.Created();
        foreach (Timer timer in (Timer[])[popupTimer, missionCompleteTimer])
            timer.OnTimerFinish.Add(() => EndDay().Forget("Ending the day's missions"));
    }

    public override void LateUpdate(float deltaTime)
    {
        base.LateUpdate(deltaTime);
        float height = Math.Min(list.Content.Size.Y, mostHeight);
        if (list.Rect.Size.Y != height)
            list.Sized(list.Rect.Size.X, height);
    }

    public async Task Render(DailyMissionPopupViewModel day)
    {
        lockScreenIsOn = isTimeOver = false;
        OnPopupInitialize.Raise();
        (missionsData, allStages, currentStage) = (day.MissionsData, day.AllStages, day.CurrentEventStage);
        if (currentStage != nameof(EventStage.REGULAR) && allStages.Contains(nameof(EventStage.EXTRA)))
            StartGoldMissions.Raise();

        SetPopupInteractable();
        await Task.WhenAll(
            Render(day.DynamicImages, titleText: null, buttonText: null, timer: null), RenderAllMissions(day.SecondsRemaining),
            gaeBar.Render(day.GaeData, day.GaeScore, timer: null, isReloaded: false, isWithDelay: false, isLock: false));
    }

    public void SetNewMissionsData(List<MissionDataViewModel> missions)
    {
        missionsData = missions;
        foreach ((DailyMissionRow row, MissionDataViewModel mission) in dailyMissionRows.Zip(missions))
            row.UpdateMissionData(mission);
    }

    public void OnFirstRewardGranted() => ClaimedMissionRow?.FirstPrizeGainEnded();

    /// <summary>Ends a claim. The task ends when the player can go on, with the next missions if there are any.</summary>
    public async Task AllPrizesGainsEnded(int secondsRemaining)
    {
        if (!missionsData.Exists(mission => !mission.IsClaimed) && !isTimeOver)
        {
            await UpdateToNextStage();
            await RenderAllMissions(secondsRemaining);
        }

        SetPopupInteractable();
    }

    public void SetPopupInteractable() => SetButtons(areInteractable: true);

    private void Claim(MissionDataViewModel mission, DailyMissionRow row)
    {
        ClaimedMissionRow = row;
        SetButtons(areInteractable: false);
        OnClaimClicked.Raise(mission);
    }

    private void SetButtons(bool areInteractable)
    {
        close?.IsInteractable = areInteractable;
        foreach (DailyMissionRow row in dailyMissionRows)
            row.SetInteractable(areInteractable);
    }

    private async Task RenderAllMissions(int secondsRemaining)
    {
        if (currentStage == allStages[^1])
        {
            CompleteAll(secondsRemaining);
            return;
        }

        popupTimer.StartTimer(secondsRemaining);
        while (dailyMissionRows.Count < missionsData.Count)
        {
            DailyMissionRow added = makeRow();
            added.OnClaimClicked += Claim;
            dailyMissionRows.Add(added);
        }

        var drawing = new List<Task>();
        for (int i = 0; i < dailyMissionRows.Count; i++)
        {
            DailyMissionRow row = dailyMissionRows[i];
            row.Hide();
            if (i >= missionsData.Count)
                continue;

            drawing.Add(row.Render(missionsData[i]));
            row.Show();
        }

        // Missions that can be claimed come first.
        foreach (DailyMissionRow row in dailyMissionRows.Where(row => row.MissionData is { CanBeClaimed: true }).Reverse())
            row.Transform.SiblingIndex = 0;
        await Task.WhenAll(drawing);
    }

    private async Task UpdateToNextStage()
    {
        OnStageCompleted.Raise();
        await Clock.Delay(delayBeforeHideAllMissions, UntilDestroyed);
        foreach (DailyMissionRow row in dailyMissionRows)
            row.HideMission.Raise();
        await Clock.Delay(hideMissionsDelay, UntilDestroyed);

        int next = allStages.IndexOf(currentStage) + 1;
        currentStage = allStages[Math.Min(next, allStages.Count - 1)];
        if (currentStage == allStages[^1])
            return;

        StartGoldMissions.Raise();
        OnGoldenMissionsStarted.Raise();
        await Clock.Delay(newCategoryStartedDelay, UntilDestroyed);
    }

    private void CompleteAll(int secondsRemaining)
    {
        lockScreenIsOn = true;
        foreach (DailyMissionRow row in dailyMissionRows)
            row.Hide();
        popupTimer.StopTimer(hideTimer: true);
        missionCompleteTimer.StartTimer(secondsRemaining);
        OnAllMissionsCompleted.Raise();
    }

    private async Task EndDay()
    {
        if (isTimeOver)
            return;

        isTimeOver = true;
        (lockScreenIsOn ? OnTimeEndedWithoutMissions : OnTimeEnded).Raise();
        await Clock.Delay(hideMissionsDelay, UntilDestroyed);
        HideMissionsWhenTimeEnded.Raise();
    }
}
