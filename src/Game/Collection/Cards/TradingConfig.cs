namespace Kestrane.Tolvik;

/// <summary>What may change hands among friends.</summary>
public sealed class TradingConfig
{
    public List<int> tradable_rarities = [];

    /// <summary>So many cards a day can be sent. Asking is free.</summary>
    public uint trade_limit_per_user;
    public int trade_life_time_days;
}
