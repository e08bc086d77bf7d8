namespace Kestrane.Server;

/// <param name="IsPromotionRepair">Whether a repair ticket pays for the repair.</param>
/// <param name="Price">Gems that the player has agreed to for finishing it at once.</param>
/// <param name="Discount">The discount on the price in coins that the player has seen.</param>
internal sealed record BuildingRequest(string ItemId, bool IsPromotionRepair = false, long? Price = null, float? Discount = null);
