namespace Kestrane.Server;

/// <param name="IsPromotionRepair">A ticket repairs it.</param>
/// <param name="Price">Gems that the player has agreed to for finishing it at once.</param>
internal sealed record BuildingRequest(string ItemId, bool IsPromotionRepair = false, long? Price = null);
