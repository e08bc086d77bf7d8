namespace Kestrane.Ombrix;

/// <summary>
/// The page of the island: loads the island of the level, shows its buildings as they are, and tells what the player wants to
/// do with them. It knows no prices and calls nobody.
/// </summary>
public sealed partial class IslandPage : Component
{
    /// <summary>Below it the islands are made, in the world.</summary>
    [SceneData] internal IslandLoader islandloader = null!;
    [SceneData] internal Label islandNameText = null!;
    [SceneData] internal Card islandPlayerCard = null!;
    [SceneData] internal Button islandMapButton = null!, continueBtn = null!;
    [SceneData] internal ItemPopUp itemPopUp = null!;
    [SceneData] internal IslandBuildAllButton buildAllButton = null!;

    /// <summary>What to do on the last island, where there is nothing to build yet.</summary>
    [SceneData] internal Component outlook = null!;

    /// <summary>Is moved to where prizes of buildings fly off.</summary>
    [SceneData] internal Rect itemPlace = null!;

    public readonly SceneEvent<IslandItem> NotifyItemSelected = new(), NotifyItemBuy = new(), NotifyItemRepair = new();
    public readonly SceneEvent<IslandItem> OnItemClosed = new(), OnItemTimerFinished = new(), OnIslandItemReady = new();

    /// <summary>A growing building is to be finished at once.</summary>
    public readonly SceneEvent<IslandItem> OnFinishNowClicked = new();
    public readonly SceneEvent onContinueBtnClicked = new(), OnBuildAllClicked = new(), OnOpenMap = new();

    /// <summary>The panel closes.</summary>
    public readonly SceneEvent OnItemDeselect = new();

    /// <summary>Something has changed behind the page's back, such as a building that a neighbour has broken.</summary>
    public readonly SceneEvent OnItemsRefreshed = new();
    public readonly SceneEvent OnLoadingStart = new(), OnLoadingEnd = new(), OnNewIslandLoaded = new();

    /// <summary>Everything stands: at once, and when the player is there to see it.</summary>
    public readonly SceneEvent OnIslandCompleteTilEnter = new(), OnIslandCompleted = new();

    /// <summary>It turned out not to be complete.</summary>
    public readonly SceneEvent OnCompletionCancelled = new();

    private IReadOnlyList<IPlayerIslandItem> playerIslandItemList = [];
    private Task settingCurrentIslandTask = Task.CompletedTask;
    private Routine? completion;
    private bool isCompleted, isRendering, isIslandRushActive;

    /// <summary>An action costs so much of that currency, which the player doesn't have.</summary>
    public event Action<string, long>? OnInsufficientFunds;

    public Island? currentIsland { get; private set; }
    public bool isPageShowen { get; private set; }
    public bool IsInteractable { get; private set; } = true;

    /// <summary>There is nothing to build yet on the last island.</summary>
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
        islandPlayerCard.Render(new Dictionary<string, object?> { ["sprite"] = avatar, ["text"] = playerName })
            .Forget("Showing whose island it is");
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

    /// <summary>They may have changed behind the page's back.</summary>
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

    /// <summary>While a rush runs, the island shows it. So do those that follow.</summary>
    public void UpdateIslandRush(bool isActive)
    {
        isIslandRushActive = isActive;
        currentIsland?.OnIslandRush.Raise(isActive);
    }

    /// <summary>Before another level is shown.</summary>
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
        Island island = isLastLevel ? await islandloader.LoadLastIsland<Island>() : await islandloader.LoadIsland<Island>(level);
        foreach (IslandItem item in island.Items)
        {
            item.AdjustIslandId(level);
            item.OnTappedAgain.Add(itemPopUp.VisitAttacker);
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

    /// <summary>Once for each island; again only if it turned out not to be complete.</summary>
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
