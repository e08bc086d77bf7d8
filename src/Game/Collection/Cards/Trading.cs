namespace Kestrane.Tolvik;

/// <summary>What the player may trade today. All cards share it.</summary>
public sealed class Trading
{
    public const string TRADE_TYPE_SEND = "send";
    public const string TRADE_TYPE_ASK = "ask";

    /// <summary>Takes what a friend has sent; it is never pending here.</summary>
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
