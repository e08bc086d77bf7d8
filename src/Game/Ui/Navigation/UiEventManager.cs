using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Knows whether something runs that must not be interrupted: a turn, a change of scenes, a chain of popups, a ceremony. While
/// anything does, the controls of the main screen take no presses.
/// </summary>
public sealed class UiEventManager : IDisposable
{
    /// <summary>Managers that are busy, and moments of the game whose popups are being shown.</summary>
    private readonly HashSet<object> blockers = [];

    private Router? router;
    private IGamePlayManager board = null!;
    private GamePlayRewardsSequenceManager rewardsSequence = null!;
    private TransitionManager transitions = null!;

    /// <summary>False when the first blocker comes, true when the last one has gone.</summary>
    public event Action<bool>? OnSetInteractable;

    public bool IsBlocked => blockers.Count > 0;

    /// <summary>By whoever is busy, with itself. However often it begins, it is one blocker until it has ended once.</summary>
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

    /// <summary>A whole visit to another scene counts: to the end of the way back, or until there turns out to be no way in.</summary>
    private void LeavingBoard(string sceneId) => AddBlocker(transitions);
    private void BackOnBoard(string sceneIdOrFailure) => RemoveBlocker(transitions);
    private void ChainStarted(EventType moment) => AddBlocker(moment);
    private void ChainEnded(EventType moment) => RemoveBlocker(moment);
}
