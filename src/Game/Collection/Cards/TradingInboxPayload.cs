namespace Kestrane.Tolvik;

/// <summary>A message in the inbox: a friend asks for a card, or has sent one.</summary>
public sealed class TradingInboxPayload : InboxPayload
{
    /// <summary>"send" when the player can send the card; "collect" when they can accept it.</summary>
    public string trade_action { get; set; } = "";
    public string card_id { get; set; } = "";

    public override Dictionary<string, object?> ToDictionary() =>
        new(base.ToDictionary()) { ["trade_action"] = trade_action, ["card_id"] = card_id };
}

/// <summary>Messages about trades contain their own end time.</summary>
public sealed class TradingInboxPayloadProvider : InboxPayloadProvider
{
    public override InboxPayload GetPayload(InboxServerEntry serverData) => Read<TradingInboxPayload>(serverData);

    public override int GetRemainingSeconds(DateTime createTime, InboxServerEntry serverData, DateTime now) =>
        (int)(Dates.ReadServerDate(serverData.expiry_date) - now).TotalSeconds;
}
