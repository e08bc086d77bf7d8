using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Plays turns by itself for a while, once the player has earned it with perfect bridges. It stops when anything else needs the player's
/// attention.
/// </summary>
public sealed class AutoPlayManager : IAutoPlayManager, ILiteModeHandler, IDisposable
{
    private const string CHALLENGE_KEY = "auto_play";
    private const string AUTO_PLAY_INTRO_POPUP_ID = "autoPlayIntroPopup";

    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly GamePlayChallenges gamePlayChallenges;
    private readonly GamePlayRewardsSequenceManager rewardsSequence;
    private readonly GameHost host;

    /// <summary>Without settings there is no auto-play.</summary>
    private GamePlayChallenge challenge = new() { StartingLevel = int.MaxValue };
    private Router? router;
    private GamePlayManager? board;
    private int autoPlayBridgesCounter;
    private bool isPaused, isLiteMode, isGrantingRewards, hasToShowTutorial;

    public AutoPlayManager(
        Player player, Tolvik.Game game, GamePlayChallenges gamePlayChallenges, GamePlayRewardsSequenceManager rewardsSequence,
        GameHost host)
    {
        this.player = player;
        this.game = game;
        this.gamePlayChallenges = gamePlayChallenges;
        this.rewardsSequence = rewardsSequence;
        this.host = host;
        rewardsSequence.OnGaeEventsFlowStarted += StartGivingGae;
        rewardsSequence.OnGaeEventsFlowFinished += FinishGivingGae;
        host.App.OnFocusChanged += OnFocusChanged;
    }

    public int StartingLevelAvailable => challenge.StartingLevel;
    public bool IsAutoPlayActive => router is { autoPlayBar.IsActive: true } && !IsAutoPlayLock();

    /// <summary>Call this when the challenges have been fetched.</summary>
    public void Init()
    {
        challenge = gamePlayChallenges.Find(CHALLENGE_KEY) ?? challenge;
        challenge.OnTimerComplete += () => SendEvent("autostep_of_timer_ended");
    }

    public void OnSceneLoaded(Router router, GamePlayManager board)
    {
        this.router = router;
        this.board = board;
        board.OnHitPerfect.Add(PerfectStep);
        board.OnTurnEnded.Add(OnTurnEnded);

        AutoPlayBar bar = router.autoPlayBar;
        bar.OnActivateClick.Add(TurnAutoPlayOn);
        bar.OnDeactivateClick.Add(() => TurnAutoPlayOff(AutoPlayOffSource.PlayerClick));
        bar.OnNotActiveClick.Add(() => SendEvent("autostep_not_full_tooltip"));
        bar.OnTimerStops.Add(() => EndWithTime().Forget("Ending auto-play"));
        router.buildButton.OnButtonReleased.Add(OnButtonReleased);
        router.menuTabs.OnTabClickedNotInteractable.Add(StopAutoPlay);
        router.menuTabs.OnTabSelected.Add(StopAutoPlayUnlessPaused);
        router.mainMenu.OnMenuButtonClicked.Add(StopAutoPlay);
        router.popUps.OnTriggerPopup += (_, _) => StopAutoPlayUnlessPaused();
        player.OnLevelChanged.Add(OnLevelChanged);
        player.OnIsInTutorialChange += FollowTutorial;
        RenderBar();
    }

    public bool IsAutoPlayLock() => player.IsInTutorial || isLiteMode || player.GetLevel() < challenge.StartingLevel;

    public Task<PopUp?> RenderAutoPlayPopupOnEvent()
    {
        SendEvent("autostep_popup_tutorial_opened");
        return router!.popUps.FindAsync(AUTO_PLAY_INTRO_POPUP_ID);
    }

    public void StopAutoPlay()
    {
        if (!IsAutoPlayActive)
            return;

        TurnAutoPlayOff(AutoPlayOffSource.Interrupted);
        router!.autoPlayBar.Deactivate();
    }

    public void PauseAutoPlay() => isPaused = IsAutoPlayActive;

    public void ResumeAutoPlay()
    {
        isPaused = false;
        BuildNextBridge();
    }

    public Task EnterLiteMode()
    {
        // A locked bar couldn't be switched off any more.
        StopAutoPlay();
        isLiteMode = true;
        router?.autoPlayBar.HideBar();
        return Task.CompletedTask;
    }

    public Task ExitLiteMode()
    {
        isLiteMode = false;
        RenderBar();
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        rewardsSequence.OnGaeEventsFlowStarted -= StartGivingGae;
        rewardsSequence.OnGaeEventsFlowFinished -= FinishGivingGae;
        host.App.OnFocusChanged -= OnFocusChanged;
        player.OnLevelChanged.Remove(OnLevelChanged);
        player.OnIsInTutorialChange -= FollowTutorial;
    }

    /// <summary>Shows the bar at the level that unlocks auto-play. At higher levels the bar exists already, and may be in use.</summary>
    private void OnLevelChanged()
    {
        if (player.GetLevel() == challenge.StartingLevel)
            RenderBar();
    }

    /// <summary>Auto-play may be open from the first level on, but not in the tutorial.</summary>
    private void FollowTutorial(bool isInTutorial) => RenderBar();

    private void RenderBar()
    {
        router!.buildButton.SetIsAutoPlayAllowed(!IsAutoPlayLock());
        if (IsAutoPlayLock())
            return;

        // This call must come first, because it may empty the bar.
        int timeLeft = challenge.GetTimeLeft();
        router.autoPlayBar.Render(challenge.Score, challenge.Goal, challenge.Time, timeLeft);
    }

    private void PerfectStep(bool isBuildPerfect)
    {
        if (isBuildPerfect || IsAutoPlayLock() || challenge.IsFull())
            return;

        challenge.Increase(1);
        FillBar().Forget("Adding a perfect bridge to the auto-play bar");
    }

    private async Task FillBar()
    {
        await router!.autoPlayBar.Increase(board!.Target, challenge.Score);
        if (challenge.IsFull())
        {
            hasToShowTutorial = true;
            SendEvent("autostep_on_timer_started");
        }

        SendEvent("autostep_filled");
    }

    private void TurnAutoPlayOn()
    {
        host.App.KeepsScreenOn = true;
        router!.buildButton.SetPlayMode(true);
        SendEvent("autostep_clicked_on");
        BuildNextBridge();
    }

    private void TurnAutoPlayOff(AutoPlayOffSource source)
    {
        if (IsAutoPlayLock())
            return;

        SendEvent("autostep_clicked_off", source);
        autoPlayBridgesCounter = 0;
        isPaused = false;
        host.App.KeepsScreenOn = false;
        router!.buildButton.SetPlayMode(false);
    }

    private void OnTurnEnded()
    {
        if (hasToShowTutorial)
            router!.autoPlayBar.ShowTutorial();

        hasToShowTutorial = false;
        BuildNextBridge();
    }

    /// <summary>
    /// Starts the next bridge. If the player lacks energy, and no more is being granted, auto-play stops at once instead of in the next frame,
    /// because the popup about missing energy first checks that it is off.
    /// </summary>
    private void BuildNextBridge()
    {
        if (!board!.IsTurnInProgress && !isGrantingRewards && player.GetSteps() < game.bet.value)
            StopAutoPlay();

        BuildBridge().Forget("Building a bridge in auto-play");
    }

    private async Task BuildBridge()
    {
        if (!IsAutoPlayActive)
            return;

        // The other listeners must hear of the last turn's end before the next turn starts.
        await host.Clock.NextFrame();
        if (!IsAutoPlayActive || isPaused || isGrantingRewards || board!.IsTurnInProgress)
            return;

        List<float> speeds = challenge.SpeedArr;
        float speed = speeds.Count == 0 ? 1f : speeds[Math.Min(autoPlayBridgesCounter, speeds.Count - 1)];
        autoPlayBridgesCounter++;
        board.StartBridge(isAutoBet: true, isBuildPerfect: true, speed);
    }

    private void StartGivingGae() => isGrantingRewards = true;

    private void FinishGivingGae()
    {
        isGrantingRewards = false;
        BuildNextBridge();
    }

    private void StopAutoPlayUnlessPaused()
    {
        if (!isPaused)
            StopAutoPlay();
    }

    private void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus)
            StopAutoPlay();
    }

    /// <summary>Stops auto-play when the player presses the build button.</summary>
    private void OnButtonReleased()
    {
        if (IsAutoPlayActive)
            router!.autoPlayBar.Deactivate();
    }

    /// <summary>
    /// Ends auto-play because its time has run out, during a raid only when the player is back. The player is told on the board, perhaps
    /// later.
    /// </summary>
    private async Task EndWithTime()
    {
        AutoPlayBar bar = router!.autoPlayBar;
        await host.Clock.WaitWhile(() => router.IsAway, bar.UntilDestroyed);
        challenge.Reset();
        TurnAutoPlayOff(AutoPlayOffSource.TimerOff);
        await host.Clock.WaitWhile(() => !IsOnBoard(), bar.UntilDestroyed);
        await bar.TimerStopsAndInGame();

        // The next press anywhere closes the message.
        bool IsOnBoard() => router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME && !router.IsCovered
            && router.popUps.OpenPopupsAmount == 0;
    }

    private void SendEvent(string eventName, AutoPlayOffSource source = AutoPlayOffSource.None) => Send("autostep", eventName,
        ("bar_status", challenge.Score),
        ("bar_size", challenge.Goal),
        ("timer", challenge.IsFull() ? router?.autoPlayBar.GetTime() ?? 0f : null),
        ("auto_available_ind", challenge.IsFull()),
        ("source", source == AutoPlayOffSource.None ? null : source));
}
