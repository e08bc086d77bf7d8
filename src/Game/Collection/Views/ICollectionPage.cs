
namespace Kestrane.Ombrix;

/// <summary>The album's page, as its manager sees it: it shows what it is given, and tells what is pressed.</summary>
public interface ICollectionPage : ILockable, IInteractable
{
    event Action<string>? OnSetClickAction, OnSetCompleteAction, OnSetUnlockAction;
    event Action? OnOpenInfoPopupClick, OnOpenMidChaseInfoPopupClick, OnOpenRecompletePopupClick, OnPreReleaseTimeEnded;

    /// <summary>Raised by the manager: what state the album is in.</summary>
    SceneEvent UnavailableEvent { get; }
    SceneEvent EventWillStartSoon { get; }
    SceneEvent Available { get; }
    SceneEvent Completed { get; }

    /// <summary>Completed, and not to be begun anew.</summary>
    SceneEvent CompletedLast { get; }
    SceneEvent EventHasRecentlyFinished { get; }

    /// <summary>Counts the different cards of the album.</summary>
    GaeBar GaeBar { get; }
    ICardsView CardsView { get; }
    ICardsView MidChaseCardsView { get; }

    Task Render(CollectionPageData data);
    Task EnterPage(Dictionary<string, object?> collectionData);
    void RenderCollectionPage(DateTime endTime, Dictionary<string, object?> prizes);
    void RenderNotActive(List<Dictionary<string, object?>> dynamicImages);
    void RenderPreReleaseTimer(DateTime endTime);
    void ReCompleteAlbum(Dictionary<string, object?> albumCompletePrizes);
    void OnAlbumTimerEnded();

    /// <summary>Opens the view of a set, which was rendered before.</summary>
    void ActivateClickSet();
    void ActivateMidChaseClickSet();

    void ShowMidChaseTooltip(CancellationToken token);
    Task PlayMidChaseActivatingAnimation();
    Task PlayMidChaseUnlockingAnimation();
    Task PlayMidChaseCompletingAnimation();
    Task ShowMidChasePointingHand();
}
