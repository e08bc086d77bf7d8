namespace Kestrane.Tolvik;

/// <summary>The rules for sending cards to friends.</summary>
public sealed class TradingConfig
{
    public List<int> tradable_rarities = [];

    /// <summary>The number of cards that a player can send a day. Requests are unlimited.</summary>
    public uint trade_limit_per_user;
    public int trade_life_time_days;
}
