namespace Kestrane.Tolvik;

/// <summary>Buys several buildings at once. Nothing changes here before the server has agreed.</summary>
public sealed partial class Island
{
    /// <summary>Buys what is missing and repairs what is broken: all of it or nothing. Never fails; the result tells.</summary>
    /// <param name="buttonId">Ties the events of the buildings to the press that began it.</param>
    public async Task<IslandBulkBuildResult> PurchaseAllIslandItems(
        IReadOnlyList<IslandItem> items, string buttonId)
    {
        var result = new IslandBulkBuildResult();
        try
        {
            IslandBulkRpcResult answer = await client.BuildAllIslandItems(level, [.. items.Select(item => item.Id)], islandCollectionId, Discount);
            result.Status = answer.ResultStatus;
            result.RejectionCode = answer.RejectionCode;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            SendErrorEvent("BuildAllIslandItems", failure.Message);
            result.Status = IslandBulkBuildResultStatus.Unknown;
        }

        if (result.Status == IslandBulkBuildResultStatus.Ok)
        {
            foreach (IslandItem item in items)
                Apply(item, result, buttonId);
        }

        return result;
    }

    /// <summary>Reports buildings whose completion only showed when the island was read again.</summary>
    public void SendItemCompletedEvent(string itemId, string buttonId) =>
        SendEvent("item_completed", FindPlayerItem(itemId)!, buttonId);

    public void SendRepairEvent(string itemId, string buttonId) =>
        SendEvent("item_repair", FindPlayerItem(itemId)!, buttonId);

    private void Apply(IslandItem item, IslandBulkBuildResult result, string buttonId)
    {
        if (FindPlayerItem(item.Id) is { } broken)
        {
            OnCurrencySubtract.Raise(Coins(GetRepairPrice(item)));
            OnCurrencyAdd.Raise(item.RepairPrize);
            broken.MarkRepaired();
            result.RepairedItems.Add(item);
            SendRepairEvent(item.Id, buttonId);
            return;
        }

        AddPlayerItem(item, completed: true);
        OnIslandItemPurchased.Raise(GetPurchase(item));
        result.BuiltItems.Add(item);
        SendItemCompletedEvent(item.Id, buttonId);
    }
}
