namespace Kestrane.Tolvik;

/// <summary>Buying several buildings at once. Nothing changes in the game before the server has agreed.</summary>
public sealed partial class Island
{
    /// <summary>Buys and repairs all of these buildings, or none. Never throws; the result contains the error.</summary>
    /// <param name="buttonId">Connects the events of the buildings with the press that has caused them.</param>
    public async Task<IslandBulkBuildResult> PurchaseAllIslandItems(
        IReadOnlyList<IslandItem> items, string buttonId)
    {
        var result = new IslandBulkBuildResult();
        try
        {
            IslandBulkRpcResult answer = await client.BuildAllIslandItems(
                level, [.. items.Select(item => item.Id)], string.Join(' ', items.Select(item => FindPlayerItem(item.Id)?.Damage ?? item.Id)),
                islandCollectionId, Discount);
            result.Status = answer.ResultStatus;
            result.RejectionCode = answer.RejectionCode;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            SendErrorEvent("BuildAllIslandItems", failure.Message);
            result.Status = failure is TolvikException { error: TolvikErrorCode.Withdrawn }
                ? IslandBulkBuildResultStatus.Rejected : IslandBulkBuildResultStatus.Unknown;
        }

        if (result.Status != IslandBulkBuildResultStatus.Ok)
            return result;

        try
        {
            foreach (IslandItem item in items)
                Apply(item, result, buttonId);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            SendErrorEvent("ApplyBulkBuildState", failure.Message);
        }

        return result;
    }

    /// <summary>Reports a building as finished, for buildings whose completion was found only when the island was read again.</summary>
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

        paidPrices[item.Id] = GetPrice(item);
        AddPlayerItem(item, completed: true);
        OnIslandItemPurchased.Raise(GetPurchase(item));
        result.BuiltItems.Add(item);
        SendItemCompletedEvent(item.Id, buttonId);
    }
}
