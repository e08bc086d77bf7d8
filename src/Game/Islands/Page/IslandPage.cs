namespace Kestrane.Ombrix;

/// <summary>
/// The page of the island. It loads the island of the level, shows its buildings in their current state, and raises events for the player's
/// actions. The page knows no prices, and makes no calls to the server.
/// </summary>
public sealed partial class IslandPage : Component
{
    /// <summary>Longer names are written smaller, so that they end before the map's button.</summary>
    private const int MOST_LETTERS = 30;

    /// <summary>Creates the islands in the world.</summary>
    [SceneData] internal IslandLoader islandloader = null!;
    [SceneData] internal Label islandNameText = null!;
    [SceneData] internal Card islandPlayerCard = null!;
    [SceneData] internal Button islandMapButton = null!, continueBtn = null!;
    [SceneData] internal ItemPopUp itemPopUp = null!;
    [SceneData] internal IslandBuildAllButton buildAllButton = null!;

    /// <summary>Tells the player what to do on the last island, where there is nothing to build yet.</summary>
    [SceneData] internal Component outlook = null!;

    /// <summary>Marks where the prizes of a building start to fly.</summary>
    [SceneData] internal Rect itemPlace = null!;

    public readonly SceneEvent<IslandItem> NotifyItemSelected = new(), NotifyItemBuy = new(), NotifyItemRepair = new();
    public readonly SceneEvent<IslandItem> OnItemClosed = new(), OnItemTimerFinished = new(), OnIslandItemReady = new();

    public readonly SceneEvent<IslandItem> OnFinishNowClicked = new();
    public readonly SceneEvent onContinueBtnClicked = new(), OnBuildAllClicked = new(), OnOpenMap = new();

    /// <summary>Raised when the building's panel closes.</summary>
    public readonly SceneEvent OnItemDeselect = new();

    /// <summary>Raised when the server has changed buildings, for example because a neighbour has broken one.</summary>
    public readonly SceneEvent OnItemsRefreshed = new();
    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new(), OnNewIslandLoaded = new();

    /// <summary>Raised when all buildings stand: the first at once, the second when the player is on the page and can see it.</summary>
    public readonly SceneEvent OnIslandCompleteTilEnter = new(), OnIslandCompleted = new();

    /// <summary>
    /// Raised when a completed island isn't complete any more, because the server has refused a building or a neighbour has broken one.
    /// </summary>
    public readonly SceneEvent OnCompletionCancelled = new();

    private IReadOnlyList<IPlayerIslandItem> playerIslandItemList = [];
    private Task settingCurrentIslandTask = Task.CompletedTask;
    private Routine? completion;
    private bool isCompleted, isRendering, isIslandRushActive;

    /// <summary>Raised with the currency and the price of an action that the player can't afford.</summary>
    public event Action<string, long>? OnInsufficientFunds;

    public Island? currentIsland { get; private set; }
    public bool isPageShowen { get; private set; }
    public bool IsInteractable { get; private set; } = true;

    /// <summary>Whether the player is past the last island, where there is nothing to build yet.</summary>
    public bool isLastLevel { get; private set; }

    public override void Created()
    {
        base.Created();
        itemPopUp.OnBuyButton.Add(Buy);
        itemPopUp.OnRepairButton.Add(Repair);
        itemPopUp.OnCloseButton.Add(ClosePanel);
        itemPopUp.OnFinishButton.Add(OnFinishNowClicked.Raise);
        itemPopUp.OnInsufficientFunds += (currency, cost) => OnInsufficientFunds?.Invoke(currency, cost);
        buildAllButton.OnClick.Add(OnBuildAllClicked.Raise);
        continueBtn.OnClick.Add(onContinueBtnClicked.Raise);
        islandMapButton.OnClick.Add(OnOpenMap.Raise);
    }

    public override void Destroyed()
    {
        islandloader.Release();
        islandloader.SceneObject.Destroy();
        base.Destroyed();
    }

    public void InitializePlayerInfoUI(string playerName, string islandName, bool isLastLevel, Picture? avatar)
    {
        this.isLastLevel = isLastLevel;
        outlook.SceneObject.SetActive(isLastLevel);
        islandNameText.Text = islandName;
        islandNameText.Style = Look.Number with { Size = Look.Number.Size * MathF.Min(1f, (float)MOST_LETTERS / islandName.Length) };
        ShowPlayer(playerName, avatar);
    }

    /// <summary>Call this when the player has chosen another name or picture.</summary>
    public void ShowPlayer(string playerName, Picture? avatar)
    {
        islandPlayerCard.Render(new Dictionary<string, object?> { ["sprite"] = avatar, ["text"] = Label.Escape(playerName) })
            .Forget("Showing whose island it is");
        islandPlayerCard.txt!.SetTextVisibility(playerName.Length > 0);
    }

    /// <summary>Loads the island of that level, and shows the buildings on it.</summary>
    public async Task Render(IReadOnlyList<IPlayerIslandItem> list, int level)
    {
        playerIslandItemList = list;
        if (settingCurrentIslandTask.IsCompleted)
            settingCurrentIslandTask = SetCurrentIsland(level);
        await settingCurrentIslandTask;
        RefreshItems(list);
    }

    public void RefreshItems(IReadOnlyList<IPlayerIslandItem> list)
    {
        playerIslandItemList = list;
        if (currentIsland == null || isLastLevel)
            return;

        isRendering = true;
        currentIsland.Render(list);
        isRendering = false;
        if (isCompleted && !currentIsland.AllItemsReady)
            CancelCompletion();
        CheckCompletion();
        if (itemPopUp.currentSelectedItem is { IsIntact: true })
            Deselect();
        else if (itemPopUp.currentSelectedItem is { } selected)
            itemPopUp.Render(list.First(model => model.Id == selected.Id), selected);
        OnItemsRefreshed.Raise();
    }

    public async Task Enter()
    {
        isPageShowen = true;
        if (!settingCurrentIslandTask.IsCompleted)
        {
            OnLoadingStart.Raise();
            try
            {
                await settingCurrentIslandTask;
            }
            finally
            {
                OnLoadingEnd.Raise();
            }
        }

        SelectCheapestItem();
    }

    public void Exit() => isPageShowen = false;

    /// <summary>Shows on this island and the following ones whether a rush is running.</summary>
    public void UpdateIslandRush(bool isActive)
    {
        isIslandRushActive = isActive;
        currentIsland?.OnIslandRush.Raise(isActive);
    }

    public void RemoveCurrentIsland()
    {
        completion?.Stop();
        Deselect();
        islandloader.Release();
        currentIsland?.Deactivate();
        currentIsland = null;
        isCompleted = false;
        OnNewIslandLoaded.Raise();
    }

    private async Task SetCurrentIsland(int level)
    {
        Island island = isLastLevel
            ? await islandloader.LoadLastIsland<Island>()
            : await islandloader.LoadIsland<Island>(level, buildings => buildings == playerIslandItemList.Count);
        foreach (IslandItem item in island.Items)
        {
            item.AdjustIslandId(level);
            item.OnAttackerTapped.Add(itemPopUp.VisitAttacker);
        }

        island.NotifyItemSelected += OpenPanel;
        island.OnTimerFinished += OnItemTimerFinished.Raise;
        island.OnItemReady += ItemReady;
        currentIsland = island;
        island.OnIslandRush.Raise(isIslandRushActive);
    }

    private void ItemReady(IslandItem item)
    {
        OnIslandItemReady.Raise(item);
        if (isRendering)
            return;

        CheckCompletion();
        if (itemPopUp.currentSelectedItem == item)
            Deselect();
        if (isPageShowen)
            SelectCheapestItem();
    }

    /// <summary>
    /// Raises the events for a completed island. This happens once for each island, and again only if its completion was cancelled.
    /// </summary>
    private void CheckCompletion()
    {
        if (isCompleted || currentIsland is not { AllItemsReady: true, Items.Count: > 0 })
            return;

        isCompleted = true;
        OnIslandCompleteTilEnter.Raise();
        completion = StartRoutine(TellWhenSeen());
    }

    private void CancelCompletion()
    {
        isCompleted = false;
        completion?.Stop();
        OnCompletionCancelled.Raise();
    }

    private IEnumerator<Wait> TellWhenSeen()
    {
        while (!isPageShowen)
            yield return Wait.Frame;

        currentIsland!.OnIslandCompleted.Raise();
        OnIslandCompleted.Raise();
    }
}
