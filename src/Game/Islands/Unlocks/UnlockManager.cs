using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Shows on the island how far it is to the next level's present: each building that stands brings a hammer. When all do, the present is
/// announced and given. Features open by their own levels; here the player hears of them first.
/// </summary>
internal sealed class UnlockManager(
    Player player, Characters characters, Catalog catalog, MapManager map, LevelChange levels, IslandsManager islands, PrizeManager prizes,
    TriggerEventsManager triggers) : IFeature, IDisposable
{
    private const string POPUP_ID = "unlockFeaturePopup", LIST_POPUP_ID = "unlocks_scroll_popup", UNLOCK = "Unlock";

    private Router router = null!;
    private UnlockProgress view = null!;
    private Task filling = Task.CompletedTask;

    /// <summary>The player has reached a level whose present wasn't given yet.</summary>
    public bool IsUnlockWaiting => Bar.IsActive() && player.Level == Bar.GetBarLevel() + 1;

    private UnlockBar Bar => map.Unlocks;
    private IslandPage Page => router.islandPage;
    private int Goal => player.island!.IslandItems.Count;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        view = router.Put(Place.IslandBar, "unlockBar", new UnlockProgressLayout());
        view.OnClick.Add(() => ShowList().Forget("Showing what all levels bring"));
        router.menuTabs.OnTabSelected.Add(CatchUp);
        islands.OnIslandItemReady += Fill;
        islands.OnIslandFlowCompleted += Begin;
        triggers.OnAppLoadEventEnd += GiveLate;
        Begin();
    }

    public void Dispose()
    {
        islands.OnIslandItemReady -= Fill;
        islands.OnIslandFlowCompleted -= Begin;
        triggers.OnAppLoadEventEnd -= GiveLate;
    }

    /// <summary>Holds the chain that shows it until everything is given.</summary>
    /// <param name="isNew">The island was finished just now. Otherwise the bank may hold the present already.</param>
    public async Task<PopUp?> RenderUnlockPopup(bool isNew)
    {
        if (await router.popUps.FindAsync(POPUP_ID) is not UnlockFeaturePopup popup)
            return null;

        Unlock reached = Bar.CurrentUnlock();
        if (popup.deerFigure is Image figure && characters.FindPlaying(player)?.sprite is { } face)
            figure.Picture = face;
        await popup.Render(UnlockFeaturePopup.Character.Deer, reached.images, reached.popupText, "");

        // A ticket or a pack is seen already: that is what has come.
        if (FindPrize(reached) is { } prize && prize.GetVirtualCurrencies().Count > 0)
            await popup.RenderPrizes(PrizeManager.CreatePrizesDictionary([prize], player.Level, "", setValue: true, includeGiftPrizes: true));

        IDisposable hold = router.popUps.Hold();
        return popup.OnceClosed(() => Give(hold, isNew).Forget("Giving what a level brings"));
    }

    private async Task Give(IDisposable hold, bool isNew)
    {
        try
        {
            // The bank may be read again for the island's reward, and mustn't have the present by then.
            await islands.WaitForReward();
            await levels.WaitUntilSaved();
            Dictionary<string, long> bankBefore = player.virtualCurrency;
            Unlock reached = await Bar.GrantCurrentUnlock(player.Level);
            if (!isNew)
                await router.TakeOverBalances(player);
            else if (FindPrize(reached) is { } prize)
            {
                await prizes.GrantPrizes(prize, "", RewardGainSource.Unlock, source: "unlock_bar");
                await prizes.CheckBank(bankBefore);
            }
            Begin();
        }
        finally
        {
            hold.Dispose();
        }
    }

    private CatalogItem? FindPrize(Unlock reached) =>
        reached.prizeBundleId == "" ? null : catalog.GetValidPrize(reached.prizeBundleId, reached.backupPrizeBundleId);

    /// <summary>The game was closed before the player had heard of it.</summary>
    private void GiveLate()
    {
        if (IsUnlockWaiting)
            OpenLate().Forget("Telling what a level has brought");
    }

    private async Task OpenLate()
    {
        if (await RenderUnlockPopup(isNew: false) is { } popup)
            await router.popUps.Open(popup);
    }

    /// <summary>On an island that is new, or was never shown.</summary>
    private void Begin()
    {
        view.SceneObject.SetActive(Bar.IsActive());
        if (Bar.IsActive())
            Render(player.island!.CompletedItems.Count()).Forget("Showing the way to the next level");
    }

    private async Task Render(int hammers)
    {
        Unlock next = Bar.CurrentUnlock();
        Bar.SetBarFill(hammers);
        Describe(next, hammers);
        await view.Render(Goal, hammers, new Dictionary<string, object?> { [UNLOCK] = new Dictionary<string, object?> { ["dynamicImages"] = next.images } });
    }

    private void Describe(Unlock next, int hammers)
    {
        int missing = Goal - hammers;
        view.words.Text = missing <= 0 ? next.popupText : $"{missing} more: {next.popupText}";
    }

    /// <summary>What neighbours have broken meanwhile takes its hammer away.</summary>
    private void CatchUp(MenuTab tab)
    {
        if (tab.id == MenuTabConstants.ISLAND_TAB_NAME && !IsUnlockWaiting && filling.IsCompleted)
            Begin();
    }

    private void Fill(string id)
    {
        if (Bar.IsActive() && Page.isPageShowen && Page.FindIslandItem(id) is { } building)
            (filling = FillAfter(filling, building)).Forget("Bringing a hammer to the bar");
    }

    private async Task FillAfter(Task previous, Ombrix.IslandItem building)
    {
        await previous.WhenOver();
        int hammers = Page.currentIsland?.Items.Count(item => item.IsIntact) ?? 0;
        int gain = hammers - Bar.GetBarFill();
        if (gain <= 0 || !building.Exists())
            return;

        Bar.SetBarFill(hammers);
        Describe(Bar.CurrentUnlock(), hammers);
        await building.MiddleJoy("hammer", gain, view.AmountCounter);
    }

    private async Task ShowList()
    {
        if (await router.popUps.FindAsync(LIST_POPUP_ID) is not UnlockScrollPopup popup)
            return;

        await popup.Render(
            [.. Bar.Unlocks.Select(unlock => new UnlockItemViewModel(unlock.images, unlock.level, unlock.scrollPopupFeatureText))],
            player.island!.CompletedItems.Count(), Goal, player.Level);
        await router.popUps.Open(popup);
        Send("ftue", "unlock_bar_scroll_popup_opened");
    }
}
