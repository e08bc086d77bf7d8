using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>
/// Duels with neighbours on the main board: how the event begins, changes its phase and ends. The ceremonies are in a file of their own.
/// </summary>
public sealed partial class DuelEventsManager : TimedEvent<DuelEvent>, IFeature, IHoldsMoments
{
    public const string DUEL_LIVEOPS = "Duel";
    private const string EVENT_ERROR = "event_error";
    private const float SECONDS_BETWEEN_QUESTIONS = 1f;
    private const int MOST_QUESTIONS = 5;

    private readonly ShopManager shopManager;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly DuelEventAnalyticsManager analyticsManager;
    private readonly DuelFlowRunner flowRunner = new();

    private DuelEventsView? eventsView;

    /// <summary>The badge of the current phase. Streaks have a separate one.</summary>
    private DuelBadge badge = null!;
    private DuelBadge plainBadge = null!, streakBadge = null!;
    private DuelBadgePanel panel = null!;
    private Timer duelTimer = null!;
    private MainBoardSceneGate sceneGate = null!;
    private DuelRpcGateway rpcGateway = null!;
    private DuelCeremonyScheduler? ceremonyScheduler;
    private Task initStateTask = Task.CompletedTask;
    private bool needPlayUnlock, isAsking, isOver;

    /// <summary>Duels wait until the popups at the game's start are over.</summary>
    private bool isStartOver;

    public DuelEventsManager(EventFrame frame, ShopManager shopManager, PlayerActionObserver playerActionObserver) : base(frame, DUEL_LIVEOPS)
    {
        (this.shopManager, this.playerActionObserver) = (shopManager, playerActionObserver);
        analyticsManager = new DuelEventAnalyticsManager(frame.Catalog, frame.Player);
    }

    public DuelEventsView? View => eventsView;
    internal DuelBadgePanel Panel => panel;
    internal DuelBadge ShownBadge => badge;
    protected override string JoinedKey => "DuelJoined";

    /// <summary>Keeps the run alive as long as there is something to show, even a duel that ended while the game was closed.</summary>
    protected override bool IsBusy => eventsView != null && !isOver
        && (flowRunner.IsRunning || isAsking || !initStateTask.IsCompleted
            || eventsView.StateType is not (DuelStateType.None or DuelStateType.EventLocked or DuelStateType.EventCompleted));

    /// <summary>A duel goes on while the device sleeps, but its clock in the game stands still.</summary>
    public void OnReturn() => FollowServer();

    public override void Dispose()
    {
        base.Dispose();
        Player.OnBankRead -= FollowServer;
        ceremonyScheduler?.Dispose();
    }

    /// <summary>Goes over to the next phase, if the server has announced one. False when there is none.</summary>
    public async Task<bool> TryActivateNextPhase()
    {
        if (!ActivateNextPhase())
            return false;

        await initStateTask;
        return eventsView != null;
    }

    protected override void Bind(Router router)
    {
        Badge = badge = plainBadge = router.Put(Place.Left2, "duelBadge", new DuelBadgeLayout(isStreak: false));
        streakBadge = router.Put(Place.Left2, "duelStreakBadge", new DuelBadgeLayout(isStreak: true));
        Follow(streakBadge);
        foreach (DuelBadge each in (DuelBadge[])[plainBadge, streakBadge])
        {
            // Presses that only stop auto-play are reported, too.
            each.OnClick.Add(ReportPress);
            each.OnLockedClick.Add(ReportPress);
            each.infoButton.OnClick.Add(() => PressUnlessAutoPlay(Explain).Forget("Explaining duels"));
        }

        panel = router.Put(Place.Panel, "duelPanel", new DuelBadgePanelLayout());
        duelTimer = router.Add<Timer>("DuelMatchTimer");
        duelTimer.format = @"m\:ss";
        sceneGate = new MainBoardSceneGate(router.transitions);
        rpcGateway = new DuelRpcGateway(Frame.Client.DuelRpc, router.popUps, () => eventsView);
        ceremonyScheduler?.Dispose();
        ceremonyScheduler = new DuelCeremonyScheduler(router.popUps, Frame.UiEvents, Frame.Prizes, () => CanForceCeremony);
        ceremonyScheduler.OnCeremonyReady += () => Announce().Forget("Starting a duel's ceremony");
        Timer.OnTimerFinish.Add(OnEventTimerFinished);
        Player.OnBankRead -= FollowServer;
        Player.OnBankRead += FollowServer;
        isStartOver = false;
        router.popUps.ContinueWithAfterEvent(EventType.AppLoad, () => isStartOver = true);
        router.menuTabs.OnTabSelected.Add(_ => ceremonyScheduler.TryFire());
        router.mainMenu.OnMenuButtonClose.Add(ceremonyScheduler.TryFire);
        router.islandsMap.OnClose.Add(ceremonyScheduler.TryFire);
        router.buildButton.OnButtonDown.Add(() => eventsView?.ClosePanel());
    }

    protected override void Show()
    {
        isOver = false;
        (Badge, badge) = Event!.IsStreak ? (streakBadge, streakBadge) : (plainBadge, plainBadge);
        (Event.IsStreak ? plainBadge : streakBadge).Hide();
        analyticsManager.InitEventConfig(Event);
        eventsView = new DuelEventsView(
            Frame, Event!, badge, panel, Timer, duelTimer, shopManager, playerActionObserver, analyticsManager);
        eventsView.OnDuelEnded += () => OnDuelEnded().Forget("Fetching a duel's result");

        // This applies after the end, too: then only a result is left to show.
        if (!Event.IsLocked)
            InitializeState();
        else
            analyticsManager.SendLoginStatus(DuelStateType.EventLocked);
    }

    protected override void Open(bool isFirstTime)
    {
        // The player has joined with the first phase already.
        if (isFirstTime && !isHandingOver)
            analyticsManager.SendEventJoined();
        if (eventsView!.StateType == DuelStateType.None && initStateTask.IsCompleted)
        {
            needPlayUnlock = eventsView.IsKeptLocked = true;
            InitializeState();
        }
    }

    protected override void End()
    {
        eventsView?.Dispose();
        eventsView = null;
    }

    protected override void RenderBadge()
    {
        if (Event is { IsLocked: true })
            base.RenderBadge();
        else if (eventsView is { StateType: not DuelStateType.None } view && !isOver)
            view.RenderBadge().Forget("Showing the duel's badge");
    }

    protected override Task Press()
    {
        if (eventsView is not { IsCeremonyRunning: false } view)
            return Task.CompletedTask;

        return view.StateType switch
        {
            DuelStateType.EventLaunch or DuelStateType.Matchmaking or DuelStateType.Rest => RunFlow(),
            DuelStateType.Active when !view.IsDuelEnded => view.ShowPanel(),
            DuelStateType.None or DuelStateType.EventCompleted or DuelStateType.EventFinished => Task.CompletedTask,
            _ => OnDuelEnded(),
        };
    }

    protected override Task TellLevel() => Event is { IsLocked: false } ? Press() : base.TellLevel();

    private void ReportPress() =>
        analyticsManager.SendBadgeClicked(Event is { IsLocked: true }, eventsView?.StateType ?? DuelStateType.None);

    private async Task Explain()
    {
        try
        {
            await (eventsView?.ExplainFromBadge() ?? Task.CompletedTask);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            analyticsManager.SendException(EVENT_ERROR, failure);
            throw;
        }
    }

    private void InitializeState()
    {
        if (initStateTask.IsCompleted)
            initStateTask = RunInitializeState();
    }

    /// <summary>Restores the state in which the player left the event.</summary>
    private async Task RunInitializeState()
    {
        DuelEventsView view = eventsView!;
        try
        {
            await TakeOverState(view);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report($"Event initialize failed for {LiveopsID}", failure);
            LiveopsEventHandler.SendErrorEvent("post_init_and_activate_error", LiveopsID, failure.Message);
        }

        // Without the server's answer, the badge would lead nowhere.
        if (view == eventsView && view.StateType is (DuelStateType.None or DuelStateType.ApplyRestore))
            PutOff();
    }

    private async Task TakeOverState(DuelEventsView view)
    {
        if (await rpcGateway.FetchState() == null || view != eventsView)
            return;

        analyticsManager.SendLoginStatus(view.StateType);
        if (view.StateType == DuelStateType.ApplyRestore && await rpcGateway.RestoreStreak() == null)
            return;

        await view.RenderBadge();
        if (view.StateType == DuelStateType.Active)
            await view.StartDuel(withAnimation: false);
        else if (IsResultDue(view.StateType))
            ceremonyScheduler!.MarkPending();
    }

    /// <summary>
    /// Fetches the duel's progress after the balances were reloaded, because the server may have counted more bridges than the game.
    /// </summary>
    private void FollowServer()
    {
        if (eventsView is { StateType: DuelStateType.Active } && !isAsking)
            TakeOverProgress().Forget("Reading a duel's progress");
    }

    private async Task TakeOverProgress()
    {
        if (await rpcGateway.FetchState() != null && eventsView is { StateType: not DuelStateType.Active })
            await OnDuelEnded();
    }

    /// <summary>
    /// Fetches the result when a builder has finished or the time is up. The server may lag behind the last bridge, so it is asked several
    /// times.
    /// </summary>
    private async Task OnDuelEnded()
    {
        if (isAsking)
            return;

        isAsking = true;
        PauseAutoPlay();
        try
        {
            for (int i = 0; i < MOST_QUESTIONS && eventsView is { } view; i++)
            {
                if (await rpcGateway.FetchState() == null)
                {
                    await Restart();
                    return;
                }
                if (view.StateType != DuelStateType.Active)
                {
                    view.StopDuelProgress();
                    await view.RenderBadge();
                    ceremonyScheduler!.MarkPending();
                    return;
                }
                if (!view.IsDuelEnded && i > 0)
                    return;

                await Frame.Clock.Delay(SECONDS_BETWEEN_QUESTIONS, badge.UntilDestroyed);
            }
        }
        finally
        {
            isAsking = false;
            ResumeAutoPlay();
        }
    }

    /// <summary>Waits for running ceremonies, and then announces the end of the event.</summary>
    private void OnEventTimerFinished()
    {
        if (eventsView is not { } view)
            analyticsManager.SendError(EVENT_ERROR, "Can not force end event. View is null");
        else if (flowRunner.IsRunning)
            flowRunner.RequestEventEnd();
        else if (DuelUtils.IsAwaitingNextDuel(view.StateType) || view.StateType is DuelStateType.Restore or DuelStateType.ApplyRestore)
        {
            view.MarkEventWindowClosed();
            ceremonyScheduler!.MarkPending();
        }
    }

    private void FinishPhase() => LeavePhase().Forget("Going over to the next phase of duels");

    private async Task LeavePhase()
    {
        DuelEvent? finished = Event;
        bool hasEnded = eventsView?.IsEventWindowClosed != false || finished!.GetSecondsRemaining(Player.ServerTime) < 1;
        isOver = hasEnded || finished!.IsLastPhase();
        if (isOver)
            return;

        isHandingOver = true;
        Frame.Router.popUps.ContinueWithAfterEvent(EventType.EventPhaseCompleted, () =>
        {
            isHandingOver = false;
            ResumeAutoPlay();
        });
        await CompletePhase();

        // Without an answer, the event is requested again like any other that doesn't run yet.
        if (Event == finished && !HasNextPhase)
            await Renew();
    }

    /// <summary>Restarts the event with the server's state, after a failure.</summary>
    private async Task Restart()
    {
        await Renew();
        await Frame.Router.TakeOverBalances(Player);
    }
}
