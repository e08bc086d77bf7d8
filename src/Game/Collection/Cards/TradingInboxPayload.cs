namespace Kestrane.Tolvik;

/// <summary>A friend needs a card, or has sent one.</summary>
public sealed class TradingInboxPayload : InboxPayload
{
    /// <summary>"send": the player can give it; "collect": they can take it.</summary>
    public string trade_action { get; set; } = "";
    public string card_id { get; set; } = "";

    public override Dictionary<string, object?> ToDictionary() =>
        new(base.ToDictionary()) { ["trade_action"] = trade_action, ["card_id"] = card_id };
}

/// <summary>Entries of trades say themselves when they end.</summary>
public sealed class TradingInboxPayloadProvider : InboxPayloadProvider
{
    public override InboxPayload GetPayload(InboxServerEntry serverData) => Read<TradingInboxPayload>(serverData);

    public override int GetRemainingSeconds(DateTime createTime, InboxServerEntry serverData, DateTime now) =>
        (int)(Dates.ReadServerDate(serverData.expiry_date) - now).TotalSeconds;
}
