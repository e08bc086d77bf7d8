namespace Kestrane.Tolvik;

/// <summary>The player's actions on single buildings.</summary>
public sealed partial class Island
{
    /// <summary>
    /// Buys the building and begins to build it. The purchase is undone if the server says that the money is missing; after any other
    /// failure, only the server knows the result.
    /// </summary>
    public async Task PurchaseIslandItem(IslandItem item, bool playerIsInTutorial)
    {
        IslandPurchase purchase = GetPurchase(item);
        paidPrices[item.Id] = GetPrice(item);
        PlayerIslandItem building = AddPlayerItem(item, completed: false);
        OnIslandItemPurchased.Raise(purchase);
        if (playerIsInTutorial)
            return;

        try
        {
            await building.StartBuilding(islandCollectionId, Discount);
        }
        catch (TolvikException refusal) when (refusal.error == TolvikErrorCode.InsufficientFunds)
        {
            playerItems.Remove(building);
            paidPrices.Remove(item.Id);
            OnIslandItemPurchaseFailed.Raise(purchase);
            throw;
        }
    }

    /// <summary>Speeds up a building for a while.</summary>
    public async Task StartBoost(PlayerIslandItem item)
    {
        await item.StartBoost();
        SendEvent("item_start_boost", item);
    }

    /// <summary>Finishes a building for gems. The price depends on the remaining time; in the tutorial it is always that of one minute.</summary>
    /// <returns>False if the server has taken another price, because the call may have reached it much later.</returns>
    public async Task<bool> FinishNowIslandItem(PlayerIslandItem item, bool playerIsInTutorial)
    {
        // The event contains the remaining time and the price, so it is written before both change.
        Dictionary<string, string> finished = DescribeEvent("item_finish_now", item);
        Dictionary<string, long> price = playerIsInTutorial
            ? new Dictionary<string, long> { [Currencies.GEMS] = item.finishNowMinutePrice }
            : item.FinishNowPrice;
        OnCurrencySubtract.Raise(price);
        long taken;
        try
        {
            taken = await item.FinishNow(price[Currencies.GEMS], playerIsInTutorial);
        }
        catch
        {
            OnCurrencyAdd.Raise(price);
            throw;
        }

        Send(finished);
        if (IslandItems.All(offered => FindPlayerItem(offered.Id) is { Completed: true }))
            SendIslandCompleteEvent(item);
        return taken == price[Currencies.GEMS];
    }

    /// <summary>Called when the building's time is over.</summary>
    public async Task Complete(PlayerIslandItem item, bool playerIsInTutorial)
    {
        await item.Complete(playerIsInTutorial);
        SendEvent("item_completed", item);
    }

    /// <summary>Repairs a building for coins. If the call fails, the coins come back, but the player keeps the prize.</summary>
    public async Task RepairIslandItem(IslandItem islandItem, PlayerIslandItem item)
    {
        Dictionary<string, long> price = Coins(GetRepairPrice(islandItem));
        OnCurrencySubtract.Raise(price);
        OnCurrencyAdd.Raise(islandItem.RepairPrize);
        try
        {
            await item.Repair(islandCollectionId, isPromotionRepair: false, Discount);
        }
        catch
        {
            OnCurrencyAdd.Raise(price);
            throw;
        }

        SendEvent("item_repair", item);
    }

    /// <summary>Repairs a building that an offer has paid for.</summary>
    public async Task RepairItemWithPromotion(IslandItem islandItem, PlayerIslandItem item)
    {
        OnCurrencyAdd.Raise(islandItem.RepairPrize);
        await item.Repair(islandCollectionId, isPromotionRepair: true, Discount);
        SendEvent("item_repair_with_promotion", item);
    }

    private IslandPurchase GetPurchase(IslandItem item)
    {
        var price = new Dictionary<string, long>(item.Price) { [Currencies.COINS] = GetPrice(item) };
        return new IslandPurchase(price, item.Rewards);
    }
}
