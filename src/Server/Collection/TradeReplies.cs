using System.Text.Json.Serialization;

namespace Kestrane.Server;

internal sealed record TradingReply(
    [property: JsonPropertyName("tradable_rarities")] List<int> Rarities, [property: JsonPropertyName("trade_limit_per_user")] int Limit,
    [property: JsonPropertyName("trade_life_time_days")] int Days);

internal sealed record TradeCountReply(
    [property: JsonPropertyName("trade_count")] int Count, [property: JsonPropertyName("last_daily_trade_time")] string Time);

internal sealed record PendingReply(
    [property: JsonPropertyName("ask")] List<TradeReply> Ask, [property: JsonPropertyName("send")] List<TradeReply> Send);

internal sealed record TradeReply([property: JsonPropertyName("id")] string Friend, [property: JsonPropertyName("remaining_days")] int Days);
