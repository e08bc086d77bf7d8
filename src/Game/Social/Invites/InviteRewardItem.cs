namespace Kestrane.Tolvik;

/// <param name="RewardCounter">The reward's place in the round.</param>
/// <param name="Prizes">The item's prizes, described for views.</param>
public sealed record InviteRewardItem(int RewardCounter, CatalogItem Item, Dictionary<string, object?> Prizes);
