namespace Kestrane.Tolvik;

/// <summary>Something the player owns, such as a character or a ticket.</summary>
public sealed class HostedItem
{
    public string ItemId { get; init; } = "";
    public string ItemClass { get; init; } = "";
    public string DisplayName { get; init; } = "";
    public int? RemainingUses { get; init; }
    public Dictionary<string, string> CustomData { get; init; } = [];
}
