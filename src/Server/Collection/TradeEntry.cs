namespace Kestrane.Server;

/// <summary>A friend needs a card, or has sent one.</summary>
/// <param name="Action">"send": the player can give the card; "collect": the player can take it.</param>
internal sealed record TradeEntry(string Action, string Sender, string CardId, DateTimeOffset Since);
