namespace Kestrane.Ombrix;

/// <summary>
/// The popup queue of one canvas: finds popups by their ids, shows them one after the other, and hides them when they are
/// done. Nobody else opens or closes a popup.
/// </summary>
public sealed partial class Popups : Component, INavigationHandler
{
    [SceneData] internal Rect? backgroundPopupsParent;

    /// <summary>All that are known, from the layout or made since.</summary>
    [SceneData] internal List<PopUp> popUps = [];

    private readonly List<PopUp> openPopups = [], openBackgroundPopups = [];
    private readonly HashSet<PopUp> activatingPopups = [];
    private readonly SemaphoreSlim popupSemaphore = new(1, 1), backgroundPopupSemaphore = new(1, 1);

    /// <summary>With the id: before the delay of its opening, and when it is seen.</summary>
    public event Action<string>? OnPopupOpensBeforeDelay, OnPopupOpens;
    public event Action<PopUp>? OnNewPopupAdded;
    public event Action<INavigateable>? OnPushNavigateable, OnPopNavigateable;

    /// <summary>The first is seen or about to be, the others wait. Overlays stay in it while they are seen.</summary>
    public IReadOnlyList<PopUp> OpenPopups => openPopups;
    public int OpenPopupsAmount => openPopups.Count;

    /// <summary>None is open or waits to be, not even in the background, and no chain runs.</summary>
    public bool IsQuiet => openPopups.Count == 0 && openBackgroundPopups.Count == 0 && !HasEventsInStack();

    public override void Created()
    {
        base.Created();
        foreach (PopUp popup in popUps)
            popup.OnDeactivate += () => CloseAndGoOn(popup);
    }

    /// <summary>For one that stays for as long as its queue.</summary>
    internal void Know(PopUp popup)
    {
        popup.OnDeactivate += () => CloseAndGoOn(popup);
        popUps.Add(popup);
    }

    /// <summary>Done when the popup is seen, waits behind others, or was refused because it is queued already.</summary>
    public async Task Open(string id) => await Open(await FindOrThrow<PopUp>(id));

    public Task Open(PopUp popup) => AddToQueue(popup);

    public async Task OpenAndBlockUntilDeactivated(string id) => await OpenAndBlockUntilDeactivated(await FindOrThrow<PopUp>(id));

    /// <summary>Ends when the popup has closed, and is cancelled when the queue goes away with it.</summary>
    public async Task OpenAndBlockUntilDeactivated(PopUp popup)
    {
        Task closed = Deactivation(popup);
        await Open(popup);
        await closed.WaitAsync(UntilDestroyed);
    }

    /// <summary>Fills a popup and opens it. Ends when the player has closed it. One that can't be drawn is passed over.</summary>
    public async Task Show<T>(string id, Func<T, Task> render) where T : PopUp
    {
        if (await FindAsync(id) is not T popup)
            return;

        try
        {
            await WithLoader(render(popup));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Report($"The popup {id} can't be drawn", failure);
            return;
        }
        await OpenAndBlockUntilDeactivated(popup);
    }

    /// <summary>At once, whatever else is open.</summary>
    public void ForceOpen(PopUp popup)
    {
        openPopups.Add(popup);
        SetPopupActive(popup).Forget("Opening a popup");
    }

    public Task ForceOpenAndBlockUntilDeactivated(PopUp popup)
    {
        Task closed = Deactivation(popup);
        ForceOpen(popup);
        return closed.WaitAsync(UntilDestroyed);
    }

    /// <summary>The known popup of that id, or a new one from its asset; null when there is neither.</summary>
    public Task<PopUp?> FindAsync(string id) => FindPopupAsync(id, popupSemaphore, id, this);

    /// <summary>For those without which there is no going on.</summary>
    public async Task<T> FindOrThrow<T>(string id) where T : PopUp =>
        await FindAsync(id) as T ?? throw new InvalidOperationException($"There is no popup {id}");

    /// <summary>Several background popups can be made from one asset, each under an id of its own.</summary>
    public async Task<PopUp?> FindBackgroundPopUp(string assetId, string id)
    {
        PopUp? popup = await FindPopupAsync(id, backgroundPopupSemaphore, assetId, (Component?)backgroundPopupsParent ?? this);
        if (popup != null)
            popup.id = id;
        return popup;
    }

    public void Close(string id) => popUps.Single(popup => popup.id == id).Deactivate(0f);

    public void Close(PopUp popup) => popup.Deactivate(0f);

    public async Task CloseAllOpenPopups()
    {
        foreach (PopUp popup in openPopups.ToArray())
        {
            Task closed = Deactivation(popup);
            popup.Deactivate(0f);
            await closed;
        }
    }

    /// <summary>Calls back once, when a popup of that id opens next.</summary>
    public void OnPopupOpen(PopUp popup, Action callback)
    {
        void Listen(string id)
        {
            if (id != popup.id)
                return;
            OnPopupOpens -= Listen;
            callback();
        }
        OnPopupOpens += Listen;
    }

    /// <summary>For the popups in the background, which lie beside what the player does.</summary>
    public void SetInteractable(bool isInteractable)
    {
        foreach (PopUp popup in openBackgroundPopups)
            popup.SetInteractable(isInteractable);
    }

    private static Task Deactivation(PopUp popup)
    {
        var closed = new TaskCompletionSource();
        void Complete()
        {
            popup.OnDeactivate -= Complete;
            closed.TrySetResult();
        }
        popup.OnDeactivate += Complete;
        return closed.Task;
    }

    private PopUp? FindKnown(string id) => popUps.Find(popup => popup.id == id);

    private async Task<PopUp?> FindPopupAsync(string id, SemaphoreSlim semaphore, string assetId, Component parent)
    {
        if (FindKnown(id) is { } known)
            return known;

        // One at a time: who asks for the same popup meanwhile gets the one that is being made.
        await semaphore.WaitAsync(UntilDestroyed);
        try
        {
            return FindKnown(id) ?? await WithLoader(LoadPopup(assetId, parent));
        }
        finally
        {
            semaphore.Release();
        }
    }

    private async Task<PopUp?> LoadPopup(string assetId, Component parent) =>
        await Host.Assets.Load<ILayout<PopUp>>(assetId) is { } layout ? CreatePopup(layout, parent) : null;

    private PopUp CreatePopup(ILayout<PopUp> layout, Component parent)
    {
        PopUp popup = parent.Add(layout);
        popup.Hide();
        if (popup.isBackgroundPopup)
            popup.SetInteractable(false);
        Know(popup);
        OnNewPopupAdded.Raise(popup);
        return popup;
    }

    /// <summary>False when it was refused.</summary>
    private async Task<bool> AddToQueue(PopUp popup)
    {
        if (FindKnown(popup.id) == null)
            AddNewPopup(popup);

        List<PopUp> list = popup.isBackgroundPopup ? openBackgroundPopups : openPopups;
        bool isHeldBack = popup.isBackgroundPopup
            ? openBackgroundPopups.Exists(open => open.SceneObject.IsActive && !open.isCanBeOverlay)
            : openPopups.Exists(open => open.standsAlone && open.SceneObject.IsActive);
        if (popup.isBackgroundPopup && list.Exists(queued => queued.id == popup.id))
            return false;
        if (list.Count > 0 && list[^1].id == popup.id && !popup.canBeCosecutive)
            return false;

        list.Add(popup);
        if (list.Count == 1 || (popup.isCanBeOverlay && !isHeldBack))
            await SetPopupActive(popup);
        return true;
    }

    /// <summary>One that somebody else made is known only until it has closed as often as it was opened.</summary>
    private void AddNewPopup(PopUp popup)
    {
        void Forget()
        {
            CloseAndGoOn(popup);
            if (openPopups.Contains(popup) || openBackgroundPopups.Contains(popup))
                return;

            popup.OnDeactivate -= Forget;
            popUps.Remove(popup);
        }
        popUps.Add(popup);
        popup.OnDeactivate += Forget;
    }

    private async Task SetPopupActive(PopUp popup)
    {
        if (!activatingPopups.Add(popup))
            return;

        try
        {
            OnPopupOpensBeforeDelay.Raise(popup.id);
            await Clock.Delay(popup.beforeOpenDelay, UntilDestroyed);

            // Closed while it waited: showing it now would leave it open for good.
            if (!popup.Exists() || !(openPopups.Contains(popup) || openBackgroundPopups.Contains(popup)))
                return;

            OnPushNavigateable.Raise(popup);
            popup.Transform.SiblingIndex = int.MaxValue;
            RaiseOverlaysOf(popup);
            popup.Show();
            if (popup is { isBackgroundPopup: false, id: not LOADING_POPUP_ID })
                seenWithIsland++;
            OnPopupOpens.Raise(popup.id);
        }
        finally
        {
            activatingPopups.Remove(popup);
        }
    }

    /// <summary>Those behind it in the queue may have been seen first, and lie over it all the same.</summary>
    private void RaiseOverlaysOf(PopUp popup)
    {
        foreach (PopUp overlay in openPopups.SkipWhile(open => open != popup).Skip(1).Where(open => open.SceneObject.IsActive))
            overlay.Transform.SiblingIndex = int.MaxValue;
    }

    private void CloseAndGoOn(PopUp popup) => ClosingPopup(popup).Forget("Opening the next popup");

    private async Task ClosingPopup(PopUp popup)
    {
        List<PopUp> list = popup.isBackgroundPopup ? openBackgroundPopups : openPopups;
        if (!list.Remove(popup))
            return;

        OnPopNavigateable.Raise(popup);
        popup.Hide();
        await Clock.Delay(popup.afterCloseDelay, UntilDestroyed);
        if (list.Count > 0 && !list[0].SceneObject.IsActive)
            await SetPopupActive(list[0]);
        else if (popup.standsAlone && list.Find(waiting => waiting.isCanBeOverlay && !waiting.SceneObject.IsActive) is { } heldBack)
            await SetPopupActive(heldBack);
    }
}
