using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Builds and repairs several buildings with one press: as many as the player's coins pay for, the cheapest first.</summary>
public sealed class IslandBuildAllHandler
{
    internal const string ERROR_POPUP_ID = ErrorLayout.ID;

    /// <summary>A single building is bought with its own button.</summary>
    private const int MIN_ITEMS_FOR_BUTTON = 2;

    private readonly IslandsManager islandsManager;
    private readonly Player player;
    private readonly Router router;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly GameHost host;
    private bool isProcessing;

    internal IslandBuildAllHandler(
        IslandsManager islandsManager, Player player, Router router, PlayerActionObserver playerActionObserver, GameHost host)
    {
        this.islandsManager = islandsManager;
        this.player = player;
        this.router = router;
        this.playerActionObserver = playerActionObserver;
        this.host = host;
    }

    private Tolvik.Island Island => player.island!;
    private IslandPage Page => router.islandPage;

    public void Refresh()
    {
        if (!isProcessing)
            Page.buildAllButton.Render(ComputeModel(out _));
    }

    public void OnBuildAllClicked() => BuildAll().Forget("Building several buildings at once");

    private BuildAllButtonModel ComputeModel(out List<Entry> affordable)
    {
        affordable = [];
        if (!islandsManager.IsBuildAllEnabled || player.IsInTutorial || player.Level >= islandsManager.MaxLevel)
            return default;

        Entry[] entries = [.. Island.IslandItems.Select(Describe).OfType<Entry>().OrderBy(entry => entry.Price)];
        long total = 0;
        foreach (Entry entry in entries.TakeWhile(entry => total + entry.Price <= player.GetCoins()))
        {
            total += entry.Price;
            affordable.Add(entry);
        }

        if (affordable.Count < MIN_ITEMS_FOR_BUTTON)
            return default;

        BuildAllState state = affordable.Count == entries.Length ? BuildAllState.BuildAll : BuildAllState.BuildSome;
        return new BuildAllButtonModel(
            state, affordable.Count, total, affordable.Sum(entry => entry.OriginalPrice),
            affordable.Sum(entry => entry.Rewards.GetValueOrDefault(Currencies.STARS)),
            affordable.Sum(entry => entry.Rewards.GetValueOrDefault(Currencies.STEPS)));
    }

    /// <summary>Returns null for a building that is finished or growing, because there is nothing to buy.</summary>
    private Entry? Describe(Tolvik.IslandItem item) => Island.FindPlayerItem(item.Id) switch
    {
        null => new Entry(item, false, Island.GetPrice(item), item.CoinPrice),
        { Broken: true } => new Entry(item, true, Island.GetRepairPrice(item), item.RepairPrice),
        _ => null
    };

    private async Task BuildAll()
    {
        BuildAllButtonModel model = ComputeModel(out List<Entry> entries);
        if (isProcessing || model.State == BuildAllState.Hidden)
            return;

        isProcessing = true;
        SetInteractable(false);
        try
        {
            await Buy(entries, model.TotalCost);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Build all flow failed", failure);
            await router.popUps.Open(ERROR_POPUP_ID);
        }
        finally
        {
            isProcessing = false;
            Page.UnhighlightItems();
            SetInteractable(true);

            // Refreshed before the panel opens, which would otherwise show the old offer.
            Refresh();
            Page.SelectCheapestItem();
        }
    }

    private async Task Buy(List<Entry> entries, long price)
    {
        string buttonId = Guid.NewGuid().ToString("N");
        int repairs = entries.Count(entry => entry.IsRepair);
        islandsManager.SendBuildAllClickedEvent(buttonId, entries.Count - repairs, repairs, price);
        Page.HighlightItems([.. entries.Select(entry => entry.Item.Id)]);

        IslandBulkBuildResult result = await router.popUps.WithLoader(islandsManager.BuyTogether(
            () => Island.PurchaseAllIslandItems([.. entries.Select(entry => entry.Item)], buttonId)));
        Page.UnhighlightItems();

        if (entries.TrueForAll(entry => result.Has(entry.Item)) && !islandsManager.IsOutOfStep)
        {
            router.topPanel.coins.DecreaseValue(price, 1);
            Tell(entries, buttonId);

            // The last building completes the island, and the next island may be loaded before all of this is shown.
            await Task.WhenAll(Page.BuildItems(FindIds(entries, isRepair: false)), Page.RepairItems(FindIds(entries, isRepair: true)));
            await islandsManager.FlyTogether(SumUp(entries));
            return;
        }

        // The server may have bought the buildings although the call failed, so the island is read again.
        await islandsManager.ReadAgain();
        List<Entry> bought = entries.FindAll(entry => Describe(entry.Item) == null);
        if (bought.Count == 0)
        {
            // If even the server can't say what came of it, a note says that the buildings are on their way.
            if (result.Status != IslandBulkBuildResultStatus.Unknown)
                await router.popUps.Open(ERROR_POPUP_ID);
            return;
        }

        foreach (Entry entry in bought.Where(entry => !result.Has(entry.Item)))
            (entry.IsRepair ? (Action<string, string>)Island.SendRepairEvent : Island.SendItemCompletedEvent)(entry.Item.Id, buttonId);

        Tell(bought, buttonId);
        await islandsManager.FlyCounted(SumUp(bought));
    }

    private void Tell(List<Entry> bought, string buttonId)
    {
        foreach (Entry entry in bought)
            islandsManager.SendBuildAllItemRewardEvent(entry.Item.Id, entry.IsRepair, buttonId);
        if (FindIds(bought, isRepair: false) is { Length: > 0 } built)
            playerActionObserver.DispatchAction(new PlayerActionData(PlayerActionType.BUILD, built.Length));
    }

    private static string[] FindIds(List<Entry> bought, bool isRepair) =>
        [.. bought.Where(entry => entry.IsRepair == isRepair).Select(entry => entry.Item.Id)];

    /// <summary>Adds the rewards up, so that each currency flies once: a flight per building would overlap the others.</summary>
    private static Dictionary<string, long> SumUp(List<Entry> bought) => bought.SelectMany(entry => entry.Rewards)
        .GroupBy(reward => reward.Key, reward => reward.Value).ToDictionary(amounts => amounts.Key, amounts => amounts.Sum());

    private void SetInteractable(bool isInteractable)
    {
        router.menuTabs.SetInteractable(isInteractable);
        Page.SetItemsClickable(isInteractable);
    }

    private sealed record Entry(Tolvik.IslandItem Item, bool IsRepair, long Price, long OriginalPrice)
    {
        public IReadOnlyDictionary<string, long> Rewards => IsRepair ? Item.RepairPrize : Item.Rewards;
    }
}
