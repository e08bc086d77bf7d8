namespace Kestrane.Server;

/// <summary>Names a building of the player's island.</summary>
/// <param name="IsPromotionRepair">A ticket repairs it.</param>
/// <param name="Price">Gems that the player has agreed to for finishing it at once.</param>
internal sealed record BuildingRequest(string ItemId, bool IsPromotionRepair = false, long? Price = null);
