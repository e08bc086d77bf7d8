using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Shows the progress to the next unlock on the island. Each building that stands adds a hammer to the bar, and removes it when it breaks.
/// </summary>
internal sealed class UnlockHammers(Player player, MapManager map, IslandsManager islands, AutoPlayManager autoPlay, UnlockManager unlocks)
    : IFeature, IDisposable
{
    private const string LIST_POPUP_ID = "unlocks_scroll_popup", UNLOCK = "Unlock";

    private Router router = null!;
    private UnlockProgress view = null!;
    private Task filling = Task.CompletedTask;

    /// <summary>The number of hammers that the bar takes. With its last building, the player's island is already the next one.</summary>
    private int goal;

    private UnlockBar Bar => map.Unlocks;
    private IslandPage Page => router.islandPage;
    private int Goal => player.island!.IslandItems.Count;

    /// <summary>Whether the bar leads to another unlock. The last island has no buildings, and some levels unlock nothing.</summary>
    private bool IsLeadingOn => Bar.IsActive() && Goal > 0 && Bar.CurrentUnlock().level > 0;

    /// <summary>The player still looks at a finished island, whose hammers are used up. The next unlock belongs to the next island.</summary>
    private bool IsBehind => Page.currentIsland is { AllItemsReady: true, Items.Count: > 0 } && !unlocks.IsUnlockWaiting;
    private int Standing => Page.currentIsland?.Items.Count(item => item.IsIntact) ?? 0;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        view = router.Put(Place.IslandBar, "unlockBar", new UnlockProgressLayout());
        view.OnClick.Add(Press);
        router.menuTabs.OnTabSelected.Add(CatchUp);
        Page.OnItemsRefreshed.Add(TakeBack);
        islands.OnIslandItemReady += Fill;
        islands.OnIslandFlowCompleted += Begin;
        unlocks.OnGiven += Begin;
        Begin();
    }

    public void Dispose()
    {
        islands.OnIslandItemReady -= Fill;
        islands.OnIslandFlowCompleted -= Begin;
        unlocks.OnGiven -= Begin;
    }

    /// <summary>Shows the bar with a hammer for each building that stands.</summary>
    private void Begin()
    {
        bool isShown = IsLeadingOn && !IsBehind;
        view.SceneObject.SetActive(isShown);
        if (isShown)
            Render(player.island!.CompletedItems.Count()).Forget("Showing the way to the next level");
    }

    private async Task Render(int hammers)
    {
        Unlock next = Bar.CurrentUnlock();
        goal = Goal;
        Bar.SetBarFill(hammers);
        Describe(next, hammers);
        await view.Render(
            goal, hammers, new Dictionary<string, object?> { [UNLOCK] = new Dictionary<string, object?> { ["dynamicImages"] = next.images } });
    }

    private void Describe(Unlock next, int hammers)
    {
        int missing = goal - hammers;
        string name = unlocks.NameOf(next);
        view.words.Text = missing <= 0 ? name : $"{missing} {(missing == 1 ? "building" : "buildings")} to go: {name}";
    }

    /// <summary>Removes the hammers of buildings that were broken while the player was elsewhere.</summary>
    private void CatchUp(MenuTab tab)
    {
        if (tab.id == MenuTabConstants.ISLAND_TAB_NAME && !unlocks.IsUnlockWaiting && filling.IsCompleted)
            Begin();
    }

    /// <summary>Removes the hammer of a building that breaks while the player looks at the island, after any hammer that is still flying.</summary>
    private void TakeBack()
    {
        if (IsLeadingOn && Page.isPageShowen && !unlocks.IsUnlockWaiting && Standing < Bar.GetBarFill())
            (filling = TakeBackAfter(filling)).Forget("Removing a hammer from the bar");
    }

    private async Task TakeBackAfter(Task previous)
    {
        await previous.WhenOver();
        if (Standing < Bar.GetBarFill() && !unlocks.IsUnlockWaiting)
            await Render(Standing);
    }

    private void Fill(string id)
    {
        if (IsLeadingOn && Page.isPageShowen && Page.FindIslandItem(id) is { } building)
            (filling = FillAfter(filling, building)).Forget("Adding a hammer to the bar");
    }

    private async Task FillAfter(Task previous, Ombrix.IslandItem building)
    {
        await previous.WhenOver();
        int hammers = Standing;
        int gain = hammers - Bar.GetBarFill();
        if (gain <= 0 || !building.Exists())
            return;

        Bar.SetBarFill(hammers);
        Describe(Bar.CurrentUnlock(), hammers);
        await building.MiddleJoy("hammer", gain, view.AmountCounter);
    }

    private void Press()
    {
        if (router.buildButton.IsAutoPlayOn)
            autoPlay.StopAutoPlay();
        else
            ShowList().Forget("Showing the list of unlocks");
    }

    private async Task ShowList()
    {
        if (await router.popUps.FindAsync(LIST_POPUP_ID) is not UnlockScrollPopup popup)
            return;

        int standing = player.island!.CompletedItems.Count(), reached = Bar.Unlocks.Count(unlock => unlock.level <= player.Level);
        await popup.Render(
            [.. Bar.Unlocks.Select(unlock => new UnlockItemViewModel(unlock.images, unlock.level, unlock.scrollPopupFeatureText))],
            barGoal: Goal * Math.Max(1, Bar.Unlocks.Count - 1), barScore: standing + Goal * Math.Max(0, reached - 1), standing, Goal, player.Level);
        await router.popUps.Open(popup);
        Send("ftue", "unlock_bar_scroll_popup_opened");
    }
}
