namespace Kestrane.Ombrix;

/// <summary>
/// The popup queue of one canvas: finds popups by id, shows them one after the other, and hides them when they are done. Only this class
/// opens and closes popups.
/// </summary>
public sealed partial class Popups : Component, INavigationHandler
{
    [SceneData] internal Rect? backgroundPopupsParent;

    /// <summary>All known popups, from the layout or created later.</summary>
    [SceneData] internal List<PopUp> popUps = [];

    private readonly List<PopUp> openPopups = [], openBackgroundPopups = [];
    private readonly HashSet<PopUp> activatingPopups = [];
    private readonly Turnstile popupSearches = new(), backgroundSearches = new();

    /// <summary>Raised with the popup's id: the first before its opening delay, the second when it is visible.</summary>
    public event Action<string>? OnPopupOpensBeforeDelay, OnPopupOpens;
    public event Action<PopUp>? OnNewPopupAdded;
    public event Action<INavigateable>? OnPushNavigateable, OnPopNavigateable;

    /// <summary>The first popup is open or about to open, and the others wait. Overlays stay in the list while they are visible.</summary>
    public IReadOnlyList<PopUp> OpenPopups => openPopups;
    public int OpenPopupsAmount => openPopups.Count;

    /// <summary>No popup is open or waiting, and no chain runs. Nothing waits for those in the background, which may float for minutes.</summary>
    public bool IsQuiet => openPopups.Count == 0 && !HasEventsInStack();

    public override void Created()
    {
        base.Created();
        foreach (PopUp popup in popUps)
            popup.OnDeactivate += () => CloseAndGoOn(popup);
    }

    /// <summary>Adds a popup that exists as long as the queue.</summary>
    internal void Know(PopUp popup)
    {
        popup.OnDeactivate += () => CloseAndGoOn(popup);
        popUps.Add(popup);
    }

    /// <summary>Completes when the popup is visible, waits behind others, or was refused because it is queued already.</summary>
    public async Task Open(string id) => await Open(await FindOrThrow<PopUp>(id));

    public Task Open(PopUp popup) => AddToQueue(popup);

    public async Task OpenAndBlockUntilDeactivated(string id) => await OpenAndBlockUntilDeactivated(await FindOrThrow<PopUp>(id));

    /// <summary>Completes when the popup has closed. Cancelled when the queue is destroyed.</summary>
    public async Task OpenAndBlockUntilDeactivated(PopUp popup)
    {
        Task closed = Deactivation(popup);
        await Open(popup);
        await closed.WaitAsync(UntilDestroyed);
    }

    /// <summary>Fills and opens a popup. Completes when it has closed. If filling it fails, the popup is skipped.</summary>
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

    /// <summary>Opens a popup at once, whatever else is open.</summary>
    public void ForceOpen(PopUp popup)
    {
        openPopups.Add(popup);
        SetPopupActive(popup).Forget("Opening a popup");
    }

    /// <summary>Null when the server fails. The player is told so at once, also over the popup with the button that they have pressed.</summary>
    public async Task<T?> AnswerOrTell<T>(Task<T> answer, string doing) where T : class
    {
        try
        {
            return await answer;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Report(doing, failure);
            if (await FindAsync(ErrorLayout.ID) is { } popup && !openPopups.Contains(popup))
                ForceOpen(popup);
            return null;
        }
    }

    public Task ForceOpenAndBlockUntilDeactivated(PopUp popup)
    {
        Task closed = Deactivation(popup);
        ForceOpen(popup);
        return closed.WaitAsync(UntilDestroyed);
    }

    /// <summary>
    /// Runs work that may open further popups. If one of them has to wait behind this popup, this one closes. Returns whether it did, as its owner
    /// then opens it again.
    /// </summary>
    public async Task<bool> MakeRoomDuring(PopUp popup, Func<Task> work)
    {
        Task? closed = null;
        popup.OnOthersWait += MakeRoom;
        try
        {
            await work();
        }
        finally
        {
            popup.OnOthersWait -= MakeRoom;
        }

        await (closed ?? Task.CompletedTask);
        return closed != null;

        void MakeRoom()
        {
            if (closed != null)
                return;

            closed = Deactivation(popup);
            popup.Close();
        }
    }

    /// <summary>Finds a known popup, or creates it from its asset. Null when there is neither.</summary>
    public Task<PopUp?> FindAsync(string id) => FindPopupAsync(id, popupSearches, id, this);

    /// <summary>
    /// Finds a popup of that name that nobody uses, or creates another one. Null if there is none of the right kind. The caller says with
    /// <see cref="PopUp.IsInUse"/> when it is free again.
    /// </summary>
    public async Task<T?> FindUnused<T>(string name, Predicate<T>? isRight = null) where T : PopUp
    {
        for (int number = 1; ; number++)
        {
            string id = number == 1 ? name : $"{name} {number}";
            if (await FindPopupAsync(id, popupSearches, name, this) is not T popup || isRight?.Invoke(popup) == false)
                return null;
            if (popup.IsInUse)
                continue;

            (popup.id, popup.IsInUse) = (id, true);
            return popup;
        }
    }

    /// <summary>Like <see cref="FindAsync"/>, for popups that the caller can't do without.</summary>
    public async Task<T> FindOrThrow<T>(string id) where T : PopUp =>
        await FindAsync(id) as T ?? throw new InvalidOperationException($"There is no popup {id}");

    /// <summary>Several background popups can be created from one asset, each with its own id.</summary>
    public async Task<PopUp?> FindBackgroundPopUp(string assetId, string id)
    {
        PopUp? popup = await FindPopupAsync(id, backgroundSearches, assetId, (Component?)backgroundPopupsParent ?? this);
        if (popup != null)
            popup.id = id;
        return popup;
    }

    public void Close(string id) => popUps.Single(popup => popup.id == id).Deactivate(0f);

    public void Close(PopUp popup) => popup.Deactivate(0f);

    public async Task CloseAllOpenPopups()
    {
        foreach (PopUp popup in openPopups.Where(open => !open.EndsGame).ToArray())
        {
            Task closed = Deactivation(popup);
            popup.Deactivate(0f);
            await closed;
        }
    }

    /// <summary>Calls back once, the next time a popup with this id opens.</summary>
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

    /// <summary>Enables or disables the popups in the background.</summary>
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

    private async Task<PopUp?> FindPopupAsync(string id, Turnstile turns, string assetId, Component parent)
    {
        if (FindKnown(id) is { } known)
            return known;

        // Popups are created one at a time, so that two requests for the same one get a single popup.
        await turns.Enter(UntilDestroyed);
        try
        {
            return FindKnown(id) ?? await WithLoader(LoadPopup(assetId, parent));
        }
        finally
        {
            turns.Leave();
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

    /// <summary>False when the popup was refused.</summary>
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
        else
            list[0].TellOthersWait();
        return true;
    }

    /// <summary>Adds a popup that the queue hasn't created. It is forgotten when it is no longer queued.</summary>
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

            // The popup was closed during the delay. If it were shown now, nothing would close it.
            if (!popup.Exists() || !(openPopups.Contains(popup) || openBackgroundPopups.Contains(popup)))
                return;

            // Bubbles lie over all popups, and would stay there until the next press.
            if (!popup.isBackgroundPopup)
            {
                foreach (Tooltip bubble in Host.Scenes.FindAll<Tooltip>())
                    bubble.Hide();
            }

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

    /// <summary>Keeps overlays on top, even if they became visible before the popup.</summary>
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

        if (list.Exists(waiting => !waiting.SceneObject.IsActive))
            list[0].TellOthersWait();
    }
}
