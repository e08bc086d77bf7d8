namespace Kestrane.Tolvik;

/// <summary>The number of cards that the player has sent today.</summary>
public sealed class TradeCountData
{
    public int trade_count;
    public string last_daily_trade_time = "";

    /// <summary>Null when the text isn't a date.</summary>
    public DateTime? LastDailyTradeTime { get; private set; }

    public void Init() => LastDailyTradeTime = Dates.FindServerDate(last_daily_trade_time);

    /// <summary>A new day begins with 0, as on the server.</summary>
    public int CountOn(DateTime serverTime) => LastDailyTradeTime is { } last && last.Date != serverTime.Date ? 0 : trade_count;

    public void Add(DateTime serverTime) => (trade_count, LastDailyTradeTime) = (CountOn(serverTime) + 1, serverTime);
}
