using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Starts the ceremonies in which duels begin and end: when the badge is pressed, or by itself when the board is quiet.</summary>
public sealed partial class DuelEventsManager
{
    private const string CEREMONY_POPUP_ID = "duelForceCeremonyPopup";

    /// <summary>Longer than links and packs wait for a quiet board, because these come before a new duel.</summary>
    private const float SECONDS_OF_QUIET = 1.5f;

    /// <summary>Seconds at the start of a duel during which popups that come by themselves wait, so that the player can build.</summary>
    private const int FIRST_SECONDS = 10;

    /// <summary>Moments whose popups come by themselves, and can therefore wait.</summary>
    private static readonly EventType[] patientMoments =
    [
        EventType.GameEntered, EventType.PostAppLoad, EventType.EventPhaseCompleted, EventType.SetComplete, EventType.MenuClosed,
        EventType.LeaderboardClosed,
    ];

    private DuelForceCeremonyPopup? ceremonyPopup;
    private bool isAutoPlayPaused, isHandingOver, isPlayingBehind, isAnnouncing;

    private bool IsOnValidScreen =>
        !Frame.Router.IsCovered && Frame.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME) is { } tab && tab.IsSelected();

    /// <summary>The first duel of a phase begins by itself. Later ones begin with a press on the badge.</summary>
    private bool IsStartDue => eventsView is { IsPutOff: false } view && !isOver
        && (view.StateType == DuelStateType.Matchmaking || (view.StateType == DuelStateType.EventLaunch && !HasSeenLiveopsPopup()));

    private bool IsForceShowState => IsStartDue || (eventsView is { } view && !isOver && IsResultDue(view.StateType));

    private bool CanForceCeremony => isStartOver && !(IsStartDue && Frame.Router.buildButton.IsAutoPlayOn)
        && IsForceShowState && IsOnValidScreen && !flowRunner.IsRunning && !Player.IsInLiteMode && !Frame.Router.board.IsTurnInProgress;

    /// <summary>
    /// Whether a chain of popups can play the ceremony now. A result can come within the chain; a new duel waits until no other popups are due.
    /// </summary>
    public async Task<bool> CanForceCeremonyInEvent(EventType moment)
    {
        await initStateTask;
        if (CanForceCeremony && (moment == EventType.DuelCeremonyReady || !IsStartDue) && ceremonyScheduler!.IsLobbyIdle(insideEvent: true))
        {
            ceremonyScheduler.ClearPending();
            return true;
        }

        if (IsForceShowState && !flowRunner.IsRunning)
            ceremonyScheduler!.MarkPending();
        return false;
    }

    /// <summary>Returns the popup that starts the ceremony when it opens, and stays open behind it.</summary>
    public async Task<PopUp?> ForceShowState()
    {
        Popups popUps = Frame.Router.popUps;
        if (await popUps.FindAsync(CEREMONY_POPUP_ID) is not DuelForceCeremonyPopup popup)
            return null;

        ceremonyPopup = popup;
        PauseAutoPlay();
        popUps.OnPopupOpen(popup, () => PlayBehind(popup).Forget("Playing a duel's ceremony"));
        return popup;
    }

    public async Task WaitUntilFree(EventType moment)
    {
        if (moment == EventType.DuelCeremonyReady || ceremonyScheduler == null)
            return;

        await ceremonyScheduler.WaitForCeremonyEnd();
        if (patientMoments.Contains(moment) && eventsView is { StateType: DuelStateType.Active, SecondsPassed: < FIRST_SECONDS } view)
            await Frame.Clock.Delay(FIRST_SECONDS - view.SecondsPassed, badge.UntilDestroyed);
    }

    private static bool IsResultDue(DuelStateType state) =>
        state is DuelStateType.Win or DuelStateType.Lose or DuelStateType.Restore or DuelStateType.EventFinished;

    /// <summary>Announces a ceremony. A result is shown as soon as the board is free; a new duel waits longer.</summary>
    private async Task Announce()
    {
        if (isAnnouncing)
            return;

        if (IsStartDue)
        {
            isAnnouncing = true;
            try
            {
                await Frame.Clock.Delay(SECONDS_OF_QUIET, badge.UntilDestroyed);
            }
            finally
            {
                isAnnouncing = false;
            }

            if (!ceremonyScheduler!.IsBoardFree)
            {
                if (IsForceShowState)
                    ceremonyScheduler.MarkPending();
                return;
            }
        }

        Tell(new Moment(EventType.DuelCeremonyReady));
    }

    private async Task PlayBehind(DuelForceCeremonyPopup popup)
    {
        // An earlier ceremony may have been announced without being opened.
        if (isPlayingBehind)
            return;

        isPlayingBehind = true;
        bool canPlay = IsOnValidScreen && eventsView is { StateType: not DuelStateType.None };
        try
        {
            if (canPlay)
                await RunFlow();
        }
        finally
        {
            // Reset first, because the next ceremony may open the popup again at once.
            (ceremonyPopup, isPlayingBehind) = (null, false);
            popup.Finish();
            ResumeAutoPlay();
        }

        if (!canPlay && IsForceShowState)
            ceremonyScheduler!.MarkPending();
    }

    /// <summary>Runs a ceremony, if none runs already. The board is unlocked afterwards, even when a step fails.</summary>
    private async Task RunFlow()
    {
        if (eventsView is not { } view || flowRunner.IsRunning)
            return;

        var context = new DuelFlowContext(
            view, Event!, flowRunner, rpcGateway, Frame, shopManager, Timer, analyticsManager, FinishPhase, needPlayUnlock, sceneGate);
        needPlayUnlock = false;
        Frame.Preferences.SetFeatureAsSeen(LiveopsID, Event!.UninqueId);
        ceremonyScheduler!.ClearPending();
        ceremonyScheduler.Reserve();
        Frame.UiEvents.AddBlocker(flowRunner);
        (view.IsCeremonyRunning, view.CeremonyPopup) = (true, ceremonyPopup);
        bool isPlayed = false;
        try
        {
            isPlayed = await flowRunner.Run(context);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report("[Duel] ceremony flow exception", failure);
            analyticsManager.SendException("ceremony_flow_runner_error", failure);
        }
        finally
        {
            view.IsCeremonyRunning = false;
            if (view.IsKeptLocked)
            {
                view.IsKeptLocked = false;
                badge.Lock(false);
            }

            Frame.UiEvents.RemoveBlocker(flowRunner);
            ceremonyScheduler.Release();
        }

        if (!isPlayed)
            await Restart();
    }

    private void PauseAutoPlay()
    {
        if (!Frame.Router.buildButton.IsAutoPlayOn)
            return;

        isAutoPlayPaused = true;
        Frame.AutoPlay.PauseAutoPlay();
    }

    /// <summary>Resumes auto-play, but only after the last of several ceremonies in a row.</summary>
    private void ResumeAutoPlay()
    {
        if (!isAutoPlayPaused || isHandingOver || isAsking || flowRunner.IsRunning
            || (ceremonyScheduler!.IsPending && !IsStartDue))
            return;

        isAutoPlayPaused = false;
        if (!Frame.Router.buildButton.IsAutoPlayOn)
            return;

        if (IsOnValidScreen)
            Frame.AutoPlay.ResumeAutoPlay();
        else
            Frame.AutoPlay.StopAutoPlay();
    }
}
