namespace Kestrane.Tolvik;

/// <summary>The trading rules and the number of today's trades, which all cards share.</summary>
public sealed class Trading
{
    public const string TRADE_TYPE_SEND = "send";
    public const string TRADE_TYPE_ASK = "ask";

    /// <summary>Accepts a card that a friend has sent. Such trades are never pending here.</summary>
    public const string TRADE_TYPE_COLLECT = "collect";

    public TradingConfig tradingConfig { get; private set; } = new();
    public TradeCountData tradeCountData { get; private set; } = new();

    public void Init(TradingConfig tradingConfig, TradeCountData tradeCountData)
    {
        (this.tradingConfig, this.tradeCountData) = (tradingConfig, tradeCountData);
        tradeCountData.Init();
    }

    public bool IsTradeLimitReached() => tradeCountData.trade_count >= tradingConfig.trade_limit_per_user;

    public bool IsTradable(int rarity) => tradingConfig.tradable_rarities.Contains(rarity);

    public readonly record struct UserCountData(int currentTradeCount, int lifeTimeDays, uint tradeCountLimit);
}
