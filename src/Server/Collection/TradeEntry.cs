namespace Kestrane.Server;

/// <summary>A friend's request for a card, or a card that a friend has sent.</summary>
/// <param name="Action">"send": the player can give the card; "collect": the player can take it.</param>
internal sealed record TradeEntry(string Action, string Sender, string CardId, DateTimeOffset Since);
