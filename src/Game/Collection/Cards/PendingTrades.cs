namespace Kestrane.Tolvik;

/// <summary>The open trades of one card: the friends whom the player has asked for it, and those to whom they have sent it.</summary>
public sealed class PendingTrades
{
    public List<TradingItemData>? ask, send;

    public bool Exists(string tradeType, string id) => Find(tradeType)?.Exists(trade => trade.id == id) == true;

    public void Save(string tradeType, TradingItemData item)
    {
        if (tradeType == Trading.TRADE_TYPE_ASK)
            (ask ??= []).Add(item);
        else if (tradeType == Trading.TRADE_TYPE_SEND)
            (send ??= []).Add(item);
    }

    public void Remove(string tradeType, string id) => Find(tradeType)?.RemoveAll(trade => trade.id == id);

    public void InitializeOtherPlayerInfo(Dictionary<string, OtherPlayerInfo> friends)
    {
        foreach (TradingItemData trade in (ask ?? []).Concat(send ?? []))
            trade.InitializeOtherPlayerInfo(friends);
    }

    private List<TradingItemData>? Find(string tradeType) => tradeType switch
    {
        Trading.TRADE_TYPE_ASK => ask,
        Trading.TRADE_TYPE_SEND => send,
        _ => null
    };
}
