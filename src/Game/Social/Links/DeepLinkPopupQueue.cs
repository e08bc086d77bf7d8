using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Shows the popups of links, one at a time, and only while the player has nothing else before her than the board.</summary>
internal sealed class DeepLinkPopupQueue(QuietBoard board, LiteModeManager liteMode, UiEventManager uiEvents, GameHost host) : IFeature, IDisposable
{
    /// <summary>Something else may be about to begin.</summary>
    private const float CONDITIONS_CONFIRMATION_DELAY = 1.1f;

    private readonly List<IDeepLinkHandler> pendingHandlers = [];
    private Router? router;
    private bool isShowing;

    /// <summary>No link waits for its popup.</summary>
    public bool IsIdle => pendingHandlers.Count == 0 && !isShowing;

    /// <summary>One that waits already keeps its place.</summary>
    public void Add(IDeepLinkHandler handler)
    {
        if (!pendingHandlers.Contains(handler))
            pendingHandlers.Add(handler);
        TryShow();
    }

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        uiEvents.OnSetInteractable += InteractableChanged;
        liteMode.OnLiteModeExit += TryShow;
        host.Scenes.OnActiveChanged += SceneChanged;
        router.popUps.OnPopNavigateable += PopupClosed;
        router.menuTabs.OnTabSelected.Add(TabSelected);
        TryShow();
    }

    public void Dispose()
    {
        pendingHandlers.Clear();
        uiEvents.OnSetInteractable -= InteractableChanged;
        liteMode.OnLiteModeExit -= TryShow;
        host.Scenes.OnActiveChanged -= SceneChanged;
    }

    private void InteractableChanged(bool isInteractable) => TryShow();
    private void SceneChanged(Scene scene) => TryShow();
    private void PopupClosed(INavigateable popup) => TryShow();
    private void TabSelected(MenuTab tab) => TryShow();

    private void TryShow() => TryShowNext().Forget("Showing what a link brings");

    private async Task TryShowNext()
    {
        while (!isShowing && pendingHandlers.Count > 0 && board.IsQuiet)
        {
            isShowing = true;
            try
            {
                await host.Clock.Delay(CONDITIONS_CONFIRMATION_DELAY, router!.UntilDestroyed);
                if (board.IsQuiet)
                    await ShowNextValidPopup();
            }
            finally
            {
                isShowing = false;
            }
        }
    }

    private async Task ShowNextValidPopup()
    {
        while (pendingHandlers is [var next, ..])
        {
            pendingHandlers.RemoveAt(0);
            if (!next.IsTokenValid())
                continue;

            try
            {
                await next.ShowPopupAsync();
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                host.Report($"[DeepLinkPopupQueue] Failed to show {next.DeeplinkType} link", failure);
            }

            return;
        }
    }
}
