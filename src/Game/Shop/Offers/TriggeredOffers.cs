using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Finds the offers that the content ties to a game event.</summary>
public sealed class TriggeredOffers(ShopManager shop, Player player, GameHost host) : IFeature
{
    private const string LEVEL = "Level";
    private static readonly PromotionType[] kinds = [PromotionType.Pack, PromotionType.MultiOffer, PromotionType.Sale, PromotionType.General];

    private readonly RestingOffers resting = new(host);

    /// <summary>Sorted by priority. A multi-offer is represented by its first section.</summary>
    public List<ShopItem> Find(EventType moment, IReadOnlyDictionary<string, object?>? properties)
    {
        string name = $"{moment}";
        var known = new Dictionary<string, object?>(properties ?? new Dictionary<string, object?>()) { [LEVEL] = player.GetLevel() };
        return player.IsInTutorial ? []
            : [.. shop.GetShop.GetStoreItems(kinds, ignoreAvailability: true)
                .Where(item => item.Triggers.ArePropertiesMet(name, known) && IsValid(item))
                .OrderBy(item => item.Triggers.GetPriority(name))];
    }

    /// <summary>The player has closed the offer without buying, so it rests for a while.</summary>
    public void Refuse(ShopItem item) => resting.Refuse(item);

    /// <summary>The offer can be bought now, and was neither shown too often nor refused recently.</summary>
    private bool IsValid(ShopItem item) =>
        item is { IsUsedUp: false, IsSeenEnough: false, SecondsRemaining: >= 1, IsExpired: false, IsChainLocked: false, InCooldown: false }
        && item.Level <= player.GetLevel()
        && !resting.IsResting(item)
        && shop.AdsManager?.AllowsPromotion(item.ID) != false
        && shop.GetActiveBundle(item) != null;
}
