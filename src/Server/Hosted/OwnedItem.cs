namespace Kestrane.Server;

/// <summary>An item that a player owns, such as a character or a ticket. It is stored as a document under its instance id.</summary>
public sealed record OwnedItem(string ItemInstanceId, string ItemId, string ItemClass, string DisplayName)
{
    public const string FEATURE = "inventory";

    public int? RemainingUses { get; init; }

    public Dictionary<string, string>? CustomData { get; init; }
}
