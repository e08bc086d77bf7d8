namespace Kestrane.Tolvik;

/// <summary>The trading rules and the number of today's trades, which all cards share.</summary>
public sealed class Trading(Player player)
{
    public const string TRADE_TYPE_SEND = "send";
    public const string TRADE_TYPE_ASK = "ask";

    /// <summary>Accepts a card that a friend has sent. Such trades are never pending here.</summary>
    public const string TRADE_TYPE_COLLECT = "collect";

    public TradingConfig tradingConfig { get; private set; } = new();
    public TradeCountData tradeCountData { get; private set; } = new();

    /// <summary>The number of cards that the player has sent today.</summary>
    public int TradeCount => tradeCountData.CountOn(player.ServerTime);

    public void Init(TradingConfig tradingConfig, TradeCountData tradeCountData)
    {
        (this.tradingConfig, this.tradeCountData) = (tradingConfig, tradeCountData);
        tradeCountData.Init();
    }

    public void CountTrade() => tradeCountData.Add(player.ServerTime);

    public bool IsTradeLimitReached() => TradeCount >= tradingConfig.trade_limit_per_user;

    public bool IsTradable(int rarity) => tradingConfig.tradable_rarities.Contains(rarity);

    public readonly record struct UserCountData(int currentTradeCount, int lifeTimeDays, uint tradeCountLimit);
}
