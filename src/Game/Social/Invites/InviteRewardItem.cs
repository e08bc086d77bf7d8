namespace Kestrane.Tolvik;

/// <summary>What friends bring, one after the other.</summary>
/// <param name="RewardCounter">Its place on the way.</param>
/// <param name="Item">What the player gets.</param>
/// <param name="Prizes">The same for views.</param>
public sealed record InviteRewardItem(int RewardCounter, CatalogItem Item, Dictionary<string, object?> Prizes);
