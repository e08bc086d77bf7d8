namespace Kestrane.Tolvik;

/// <summary>The number of cards that the player has sent today.</summary>
public sealed class TradeCountData
{
    public int trade_count;
    public string last_daily_trade_time = "";

    /// <summary>Null when the text isn't a date.</summary>
    public DateTime? LastDailyTradeTime { get; private set; }

    public void Init() => LastDailyTradeTime = Dates.FindServerDate(last_daily_trade_time);
}
