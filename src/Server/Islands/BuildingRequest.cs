namespace Kestrane.Server;

/// <summary>Names a building of the player's island.</summary>
/// <param name="IsPromotionRepair">A ticket repairs it.</param>
internal sealed record BuildingRequest(string ItemId, bool IsPromotionRepair = false);
