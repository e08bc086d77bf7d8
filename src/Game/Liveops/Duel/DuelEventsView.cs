using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>A phase of the duel event on the board: the server's last state, and the part of it that the player sees.</summary>
public sealed partial class DuelEventsView : IDisposable
{
    private readonly EventFrame frame;
    private readonly DuelEvent duelEvent;
    private readonly DuelBadge badge;
    private readonly DuelBadgePanel panel;
    private readonly Timer timer, duelTimer;
    private readonly ShopManager shopManager;
    private readonly DuelEventAnalyticsManager analyticsManager;
    private readonly DuelMissionController missionController;
    private readonly DuelBotProgressController botProgressController = new();
    private ActiveDuelData? activeDuelData;

    /// <summary>
    /// The player's balances during the duel. The server may have paid the prize since, so the current balances may already hold it.
    /// </summary>
    private Dictionary<string, long>? bankOfDuel;

    public DuelEventsView(
        EventFrame frame, DuelEvent duelEvent, DuelBadge badge, DuelBadgePanel panel, Timer timer, Timer duelTimer, ShopManager shopManager,
        PlayerActionObserver actions, DuelEventAnalyticsManager analyticsManager)
    {
        (this.frame, this.duelEvent, this.badge, this.panel) = (frame, duelEvent, badge, panel);
        (this.timer, this.duelTimer, this.shopManager, this.analyticsManager) = (timer, duelTimer, shopManager, analyticsManager);
        missionController = new DuelMissionController(duelEvent, actions, frame.Host);
        missionController.OnMissionScoreUpdated += _ => CheckIsDuelEnded();
        botProgressController.ProgressChanged += CheckIsDuelEnded;
        duelTimer.OnAfterTimerFinish = CheckIsDuelEnded;
        panel.OnCloseClicked.Add(ClosePanel);
        panel.OnShowInfoClicked.Add(ShowInfo);
        panel.OnAppear.Add(TakeBackKey);
        panel.OnDisappear.Add(ReturnBackKey);
    }

    /// <summary>Raised when the duel is over according to the game. The server has the last word.</summary>
    public event Action? OnDuelEnded;

    public DuelStateResponse? CurrentState { get; private set; }
    public DuelStateType StateType { get; private set; }
    public DuelMission? CurrentMission => missionController.CurrentMission;
    public long TaskGoal => missionController.Goal;
    public long TaskProgress => missionController.Score;
    public bool IsEventWindowClosed { get; private set; }

    /// <summary>The last win is reached, and the grand prize is still to be claimed.</summary>
    public bool IsGrandPrizePending { get; private set; }

    /// <summary>The event has just opened. Its badge keeps the padlock until the player sees it spring off.</summary>
    public bool IsKeptLocked { get; set; }

    /// <summary>The player has seen the next rival, but has put the duel off.</summary>
    public bool IsPutOff { get; private set; }

    /// <summary>True while a ceremony plays in the panel, which can't be closed then.</summary>
    public bool IsCeremonyRunning
    {
        get;
        set => panel.CanBeClosed = !(field = value);
    }

    public int SecondsRemaining =>
        activeDuelData == null ? 0 : (int)Math.Max(0, (activeDuelData.EndTime - frame.Player.ServerTime).TotalSeconds);

    /// <summary>Whether a whole duel still fits into the event.</summary>
    public bool HasTimeForDuel => duelEvent.GetSecondsRemaining(frame.Player.ServerTime) >= duelEvent.DuelDurationSeconds;

    public int SecondsPassed => duelEvent.DuelDurationSeconds - SecondsRemaining;

    public bool IsDuelEnded =>
        !duelTimer.active || missionController.Score >= missionController.Goal || botProgressController.CurrentProgress >= missionController.Goal;

    public void ResolveServerState(DuelStateResponse response)
    {
        // A late answer must not reset a result that the player has acknowledged since.
        if (response.duel is { acknowledged: false } duel && CurrentState?.duel is { acknowledged: true } seen && seen.id == duel.id)
            duel.acknowledged = true;

        (DuelStateType previous, CurrentState) = (StateType, response);
        StateType = ResolveState(response);
        IsGrandPrizePending |= response is { status: DuelStatus.COMPLETE, duel.acknowledged: false };
        analyticsManager.CurrentState = response;
        missionController.SetDuelMission(response, StateType);

        if (response.duel == null)
            activeDuelData = null;
        else if (activeDuelData?.Id == response.duel.id)
            activeDuelData!.Patch(response.duel);
        else
            activeDuelData = new ActiveDuelData(response.duel);

        if (DuelUtils.IsAwaitingNextDuel(StateType))
            botProgressController.Reset();
        else if (StateType != DuelStateType.Active)
            botProgressController.DuelEnd(activeDuelData);
        else if (previous == DuelStateType.Active)
            RunClocks();
        if (StateType == DuelStateType.Active)
            bankOfDuel = frame.Player.virtualCurrency;
    }

    /// <summary>Shows the state on the badge and in the panel behind it.</summary>
    public async Task RenderBadge()
    {
        if (StateType is DuelStateType.None or DuelStateType.EventCompleted)
            return;

        Dictionary<string, object?> data = duelEvent.ConvertToDictionary();
        if (IsKeptLocked)
            data["isLocked"] = true;
        await badge.Render(data, StateType == DuelStateType.Active ? duelTimer : timer);
        bool? isWon = StateType switch
        {
            DuelStateType.Win => true,
            DuelStateType.Lose or DuelStateType.Restore => false,
            _ => null,
        };
        badge.ToggleBadge(isWon != null, 1);
        badge.ShowResult(isWon);
        badge.player.ShowFace(frame.Player.Face);
        ShowBadgeProgress();
        ShowWins();
        await panel.ShowPictures(duelEvent.DynamicImages);
        await panel.grandPrizePanel.Render(DescribeGrandPrize() ?? [], duelEvent is { IsConsecutive: true, ChainTotal: > 1 }, duelEvent.ChainIndex);
        panel.playerView.ShowName(frame.Player.DisplayName);
        panel.playerView.face.ShowFace(frame.Player.Face);
        ShowRival();
        if (missionController.TaskImage is { } image && await Pictures.Of(panel.Host).LoadSprite(image) is { } picture
            && image == missionController.TaskImage)
            panel.taskPicture.Picture = picture;
    }

    public void MarkEventWindowClosed()
    {
        IsEventWindowClosed = true;
        StateType = DuelStateType.EventFinished;
    }

    /// <param name="withAnimation">False for a duel that went on while the game was closed.</param>
    public async Task StartDuel(bool withAnimation)
    {
        if (activeDuelData == null)
            return;

        missionController.SetDuelActive(true);
        RunClocks();
        await RenderBadge();
        panel.GetReady(GetDuelProgressData());
        panel.StartDuelTimer(duelTimer);
        if (!withAnimation)
            return;

        await panel.Clock.GameDelay(1f, panel.UntilDestroyed);
        await panel.ShrinkInto(badge);
        SendWorldClosed("duel_started");
    }

    /// <summary>Stops both bridges where they were when the duel was decided.</summary>
    public void StopDuelProgress()
    {
        duelTimer.StopTimer(hideTimer: true);
        panel.StopDuelTimer();
        missionController.SetDuelActive(false);
        botProgressController.DuelEnd(activeDuelData);
        ShowProgress();
    }

    /// <summary>Called when the badge is pressed during a duel: opens the panel, or closes it.</summary>
    public async Task ShowPanel()
    {
        if (panel.IsShowing)
        {
            await panel.Hide();
            return;
        }

        SendWorldOpened("badge_tap");
        panel.GetReady(GetDuelProgressData());
        panel.StartDuelTimer(duelTimer);
        panel.eventTimerView.StartTimer(duelEvent.GetSecondsRemaining(frame.Player.ServerTime));
        await panel.Show();
    }

    /// <summary>Closes the panel when the player builds, because it hides the bridge.</summary>
    public void ClosePanel()
    {
        if (IsCeremonyRunning || !panel.IsShowing)
            return;

        SendWorldClosed("badge_closed");
        panel.Hide().Forget("Closing the duel's panel");
    }

    public void ShowWins()
    {
        int wins = CurrentState?.wins ?? 0;
        badge.UpdateEventProgress(wins, duelEvent.TargetWins);
        panel.milestonesPanelView.Render(wins, duelEvent.TargetWins, DescribePrizes());
    }

    /// <summary>Opens the panel with the rules, and closes it when they are read.</summary>
    public async Task ExplainFromBadge()
    {
        if (IsCeremonyRunning || CurrentState == null)
            return;

        bool wasShowing = panel.IsShowing;
        if (!wasShowing)
        {
            SendWorldOpened("badge_tap");
            await ShowStage();
        }

        await Explain(isAuto: false);
        if (!wasShowing)
            ClosePanel();
    }

    public Dictionary<string, object?>? DescribeGrandPrize() => duelEvent.GrandPrize is { } prize
        ? Describe(frame.Catalog.GetValidPrize(prize)) : null;

    public DuelProgressData? GetDuelProgressData() => CurrentMission is { } mission
        ? new(
            mission.Goal, mission.Score, botProgressController.CurrentProgress, botProgressController.PresserPointReached, mission.Description ?? "")
        : null;

    public void Dispose()
    {
        panel.OnCloseClicked.Remove(ClosePanel);
        panel.OnShowInfoClicked.Remove(ShowInfo);
        panel.StopDuelTimer();
        panel.SceneObject.SetActive(false);
        panel.OnAppear.Remove(TakeBackKey);
        panel.OnDisappear.Remove(ReturnBackKey);
        duelTimer.OnAfterTimerFinish = null;
        duelTimer.StopTimer(hideTimer: true);
        botProgressController.Reset();
        missionController.Dispose();
        badge.Hide();
        (CurrentState, StateType, IsGrandPrizePending) = (null, DuelStateType.None, false);
    }

    private void TakeBackKey() => frame.Navigation.OnPushNavigateable(panel);

    private void ReturnBackKey() => frame.Navigation.OnPopNavigateable(panel);

    private DuelStateType ResolveState(DuelStateResponse? response) =>
        IsEventWindowClosed && response?.duel is not { acknowledged: false } ? DuelStateType.EventFinished
        : duelEvent.IsLocked ? DuelStateType.EventLocked
        : DuelUtils.ResolveStateType(response);

    private void RunClocks()
    {
        duelTimer.StartTimer(SecondsRemaining);
        botProgressController.SetDuel(activeDuelData, duelTimer, frame.Player.ServerTime);
    }

    private void CheckIsDuelEnded()
    {
        ShowProgress();
        if (StateType == DuelStateType.Active && IsDuelEnded)
            OnDuelEnded.Raise();
    }

    private void ShowProgress()
    {
        ShowBadgeProgress();
        if (GetDuelProgressData() is { } progress && panel.IsShowing && !IsCeremonyRunning)
            panel.RenderProgress(progress, isQuiet: false);
    }

    private void ShowBadgeProgress() => badge.RenderProgress(DuelUtils.IsAwaitingNextDuel(StateType) ? null : GetDuelProgressData());

    private void ShowRival()
    {
        DuelParticipantDto? rival = DuelUtils.ResolveOpponent(CurrentState, StateType);
        badge.ShowRival(rival?.avatar_url);
        panel.ShowRival(rival?.display_name ?? "", rival?.avatar_url);
    }

    private void ShowInfo()
    {
        if (!IsCeremonyRunning)
            Explain(isAuto: false).Forget("Explaining duels");
    }

    /// <param name="isAuto">The rules open by themselves, not because the player has asked for them.</param>
    private async Task Explain(bool isAuto)
    {
        analyticsManager.SendInfoPageOpened(isAuto);
        string rules = $"Build faster than your rival. {duelEvent.TargetWins} wins{(duelEvent.IsStreak ? " in a row" : "")} bring the grand prize!";
        bool isClosedByPlayer = await HearLockedPresses(elsewhere => panel.ShowInfo(rules, elsewhere));
        analyticsManager.SendInfoPageClosed(auto: !isClosedByPlayer);
    }

    /// <summary>
    /// Describes the prizes of each win. The tasks of a step may have different ones, and only the next task is known for certain.
    /// </summary>
    private List<Dictionary<string, object?>> DescribePrizes()
    {
        DuelTaskMission? next = StateType == DuelStateType.Active ? CurrentState?.duel?.task : CurrentState?.next_task;
        return [.. duelEvent.Steps.Select((step, index) =>
        {
            DuelTaskMission? task = (index == CurrentState?.wins ? next : null) ?? step.task_pool.FirstOrDefault();
            return task == null ? [] : Describe(frame.Catalog.GetValidPrize(task));
        })];
    }

    private Dictionary<string, object?> Describe(CatalogItem prize) =>
        frame.Catalog.ResolvePrizesWithGift(prize, duelEvent.VcMultipliersId, frame.Player.GetLevel());

    private void SendWorldOpened(string source) => analyticsManager.SendWorldOpened(source, CurrentMission, GetDuelProgressData());

    private void SendWorldClosed(string source) => analyticsManager.SendWorldClosed(source, CurrentMission, GetDuelProgressData());
}
