using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Knows whether something runs that must not be interrupted: a turn, a change of scenes, a chain of popups, a ceremony. Meanwhile the
/// controls of the main screen take no presses.
/// </summary>
public sealed class UiEventManager : IDisposable
{
    /// <summary>Busy managers, and events whose popups are being shown.</summary>
    private readonly HashSet<object> blockers = [];

    private Router? router;
    private IGamePlayManager board = null!;
    private GamePlayRewardsSequenceManager rewardsSequence = null!;
    private TransitionManager transitions = null!;

    /// <summary>Raised with false for the first blocker, and with true when the last one is removed.</summary>
    public event Action<bool>? OnSetInteractable;

    public bool IsBlocked => blockers.Count > 0;

    /// <summary>
    /// Only the popups of the start block the controls, and can wait while the player goes elsewhere. Others can't: the change to a new level, for
    /// example, waits for the last of its popups.
    /// </summary>
    public bool IsBlockedOnlyByStart => blockers.SetEquals([EventType.AppLoad]);

    /// <summary>Blocks the controls until the same object is removed. Adding it again has no effect.</summary>
    public void AddBlocker(object busy)
    {
        if (blockers.Add(busy) && blockers.Count == 1)
            OnSetInteractable.Raise(false);
    }

    public void RemoveBlocker(object busy)
    {
        if (blockers.Remove(busy) && blockers.Count == 0)
            OnSetInteractable.Raise(true);
    }

    public void OnSceneLoaded(
        Router router, IGamePlayManager board, GamePlayRewardsSequenceManager rewardsSequence, TransitionManager transitions)
    {
        Dispose();
        (this.router, this.board, this.rewardsSequence, this.transitions) = (router, board, rewardsSequence, transitions);
        board.OnTurnStarted.Add(TurnStarted);
        board.OnTurnEnded.Add(TurnEnded);
        rewardsSequence.OnGaeEventsFlowStarted += RewardsStarted;
        rewardsSequence.OnGaeEventsFlowFinished += RewardsFinished;
        transitions.OnBeginSceneLoad += LeavingBoard;
        transitions.OnEndSceneUnload += BackOnBoard;
        transitions.OnSceneLoadFail += BackOnBoard;
        router.popUps.OnActivatePopupsFromEventStart += ChainStarted;
        router.popUps.OnActivatePopupsFromEventEnd += ChainEnded;
    }

    public void Dispose()
    {
        if (router == null)
            return;

        board.OnTurnStarted.Remove(TurnStarted);
        board.OnTurnEnded.Remove(TurnEnded);
        rewardsSequence.OnGaeEventsFlowStarted -= RewardsStarted;
        rewardsSequence.OnGaeEventsFlowFinished -= RewardsFinished;
        transitions.OnBeginSceneLoad -= LeavingBoard;
        transitions.OnEndSceneUnload -= BackOnBoard;
        transitions.OnSceneLoadFail -= BackOnBoard;
        router.popUps.OnActivatePopupsFromEventStart -= ChainStarted;
        router.popUps.OnActivatePopupsFromEventEnd -= ChainEnded;
        router = null;
    }

    private void TurnStarted() => AddBlocker(board);
    private void TurnEnded() => RemoveBlocker(board);
    private void RewardsStarted() => AddBlocker(rewardsSequence);
    private void RewardsFinished() => RemoveBlocker(rewardsSequence);

    /// <summary>A visit to another scene blocks the controls until the player is back, or the scene has failed to load.</summary>
    private void LeavingBoard(string sceneId) => AddBlocker(transitions);
    private void BackOnBoard(string sceneIdOrFailure) => RemoveBlocker(transitions);
    private void ChainStarted(EventType moment) => AddBlocker(moment);
    private void ChainEnded(EventType moment) => RemoveBlocker(moment);
}
