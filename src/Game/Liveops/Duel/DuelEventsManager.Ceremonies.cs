using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>When duels begin and end before the player's eyes: by a press on the badge, or by themselves once the board is quiet.</summary>
public sealed partial class DuelEventsManager
{
    private const string CEREMONY_POPUP_ID = "duelForceCeremonyPopup";

    private DuelForceCeremonyPopup? ceremonyPopup;
    private bool isAutoPlayPaused, isHandingOver, isPlayingBehind;

    private bool IsOnValidScreen =>
        sceneGate.IsOnMainBoard && Frame.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME) is { } tab && tab.IsSelected();

    /// <summary>The first duel begins by itself once in each phase; after that the badge leads there.</summary>
    private bool IsForceShowState => eventsView is { } view && !isOver
        && (IsResultDue(view.StateType) || view.StateType == DuelStateType.Matchmaking || (view.StateType == DuelStateType.EventLaunch && !HasSeenLiveopsPopup()));

    private bool CanForceCeremony => isStartOver
        && IsForceShowState && IsOnValidScreen && !flowRunner.IsRunning && !Player.IsInLiteMode && !Frame.Router.board.IsTurnInProgress;

    /// <summary>Asked by a chain of popups that has reached its turn.</summary>
    public async Task<bool> CanForceCeremonyInEvent()
    {
        await initStateTask;
        if (CanForceCeremony && ceremonyScheduler!.IsLobbyIdle(insideEvent: true))
        {
            ceremonyScheduler.ClearPending();
            return true;
        }

        if (IsForceShowState && !flowRunner.IsRunning)
            ceremonyScheduler!.MarkPending();
        return false;
    }

    /// <summary>The popup behind which the ceremony plays as soon as it opens.</summary>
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

    public Task WaitUntilFree(EventType moment) =>
        moment == EventType.DuelCeremonyReady ? Task.CompletedTask : ceremonyScheduler?.WaitForCeremonyEnd() ?? Task.CompletedTask;

    private static bool IsResultDue(DuelStateType state) =>
        state is DuelStateType.Win or DuelStateType.Lose or DuelStateType.Restore or DuelStateType.EventFinished;

    private async Task PlayBehind(DuelForceCeremonyPopup popup)
    {
        // An earlier one may have been announced, but never opened.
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
            // The next ceremony may open the popup again at once.
            (ceremonyPopup, isPlayingBehind) = (null, false);
            popup.Finish();
            ResumeAutoPlay();
        }

        if (!canPlay && IsForceShowState)
            ceremonyScheduler!.MarkPending();
    }

    /// <summary>One at a time. Whatever fails in it, the board is free again.</summary>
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

    /// <summary>Not before the last ceremony of all that follow each other is over.</summary>
    private void ResumeAutoPlay()
    {
        if (!isAutoPlayPaused || isHandingOver || isAsking || flowRunner.IsRunning || ceremonyScheduler!.IsPending)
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
