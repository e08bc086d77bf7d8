namespace Kestrane.Tolvik;

/// <summary>Trades the card with friends. A failed call changes nothing.</summary>
public sealed partial class Card
{
    public bool IsTradableByType() => Id != MID_CHASE;

    public bool IsTradable() => IsTradableByType() && trading.IsTradable(Rarirty);

    public int GetTradeCount() => trading.TradeCount;

    /// <summary>Null when there are no trades of this type.</summary>
    public List<TradingItemData>? GetAvailableTrades(string tradeType) => tradeType switch
    {
        Trading.TRADE_TYPE_ASK => PendingTrades.ask,
        Trading.TRADE_TYPE_SEND => PendingTrades.send,
        _ => throw new ArgumentException($"unknown trade type: {tradeType}")
    };

    /// <summary>All friends. Those with an open trade of this type are marked as unavailable.</summary>
    public List<OtherPlayerInfo> GetFriendsWithTradeStatus(string tradeType, Dictionary<string, OtherPlayerInfo> friends)
    {
        string?[] busy = [.. (GetAvailableTrades(tradeType) ?? []).Select(trade => trade.OtherPlayerInfo?.Id).Where(id => id != null)];
        return
        [
            .. friends.Values.Select(friend =>
            {
                OtherPlayerInfo copy = new(friend.ToDictionary()) { Avatar = friend.Avatar };
                copy.IsAvailable &= !busy.Contains(friend.Id);
                return copy;
            })
        ];
    }

    public async Task Send(string receiverId)
    {
        await client.SendCard(SetId, ItemId, receiverId);
        trading.CountTrade();
        Count--;
    }

    public async Task SendAndSaveTrade(OtherPlayerInfo receiver)
    {
        await Send(receiver.Id!);
        Save(Trading.TRADE_TYPE_SEND, receiver);
    }

    public Task Request(string receiverId) => client.RequestCard(SetId, ItemId, receiverId);

    public async Task RequestAndSaveTrade(OtherPlayerInfo receiver)
    {
        await Request(receiver.Id!);
        Save(Trading.TRADE_TYPE_ASK, receiver);
    }

    public async Task CollectCardFromFriend(string senderId)
    {
        await client.CollectCard(ItemId, senderId);
        RemovePendingTrade(Trading.TRADE_TYPE_ASK, senderId);
        Grant(RewardGainSource.Friend, "");
    }

    public bool PendingTradeExists(string tradeType, string id) => PendingTrades.Exists(tradeType, id);

    public void RemovePendingTrade(string tradeType, string id) => PendingTrades.Remove(tradeType, id);

    private void Save(string tradeType, OtherPlayerInfo friend) =>
        PendingTrades.Save(tradeType, new TradingItemData(friend.Id!, friend, trading.tradingConfig.trade_life_time_days));
}
