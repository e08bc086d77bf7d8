namespace Kestrane.Ombrix;

/// <summary>The album's page, as its manager sees it: it shows what it is given, and tells what is pressed.</summary>
public interface ICollectionPage : ILockable, IInteractable
{
    event Action<string>? OnSetClickAction, OnSetCompleteAction, OnSetUnlockAction;
    event Action? OnOpenInfoPopupClick, OnOpenMidChaseInfoPopupClick, OnOpenRecompletePopupClick, OnPreReleaseTimeEnded;

    /// <summary>Counts the different cards of the album.</summary>
    GaeBar GaeBar { get; }
    ICardsView SeasonalCards { get; }
    ICardsView MidChaseCards { get; }

    /// <summary>Raises the scene event of that name.</summary>
    void ShowState(AlbumState state);

    Task Render(CollectionPageData data);
    Task EnterPage(IReadOnlyDictionary<string, object?> collectionData);
    void RenderCollectionPage(DateTime endTime, IReadOnlyDictionary<string, object?> prizes);
    void RenderNotActive(IReadOnlyList<Dictionary<string, object?>>? dynamicImages);
    void RenderPreReleaseTimer(DateTime endTime);
    void ReCompleteAlbum(IReadOnlyDictionary<string, object?> albumCompletePrizes);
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
