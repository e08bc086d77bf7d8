using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Offers that help at that very moment, if there are any. Whoever is on the way home from a raid sees one at most.</summary>
[Follows(EventType.LevelAchieved, 17)]
[Follows(EventType.OutOfCoins, 2)]
[Follows(EventType.OutOfGems, 1)]
[Follows(EventType.AttackEnd, 1)]
[Follows(EventType.StealEnd, 1)]
[Follows(EventType.OutOfRockets, 1)]
[Follows(EventType.OutOfShovels, 1)]
[Follows(EventType.OutOfSpinTokens, 1)]
[Follows(EventType.OutOfPartnersSpinTokens, 1)]
[Follows(EventType.OutOfDynamites, 1)]
[Follows(EventType.OutOfDiceRolls, 1)]
[Follows(EventType.OutOfDiceRollsGold, 1)]
[Follows(EventType.AfterPurchasePromotionIds, 1)]
[Follows(EventType.OnMultiOfferComplete, 1)]
public sealed class PromotionPopupPredicate(
    ShopManager shop, OffersManager offers, MultiOffersManager multiOffers, OfferBadges badges, IslandsManager islands,
    Player player, GameHost host) : PredicateRender
{
    private const string LEVEL = "Level";
    private static readonly PromotionType[] kinds = [PromotionType.Pack, PromotionType.MultiOffer, PromotionType.Sale, PromotionType.General];

    private readonly Dictionary<EventType, Queue<ShopItem>> foundPromotions = [];
    private readonly RestingOffers resting = new(host);

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        // Whoever knows already how to go on isn't held up.
        if (player.IsInTutorial || islands.IsLeavingForBoard)
            return Task.FromResult(0);

        properties ??= [];
        properties[LEVEL] = player.GetLevel();
        string moment = eventsType.ToString();
        var found = new Queue<ShopItem>(
            shop.GetShop.GetStoreItems(kinds, ignoreAvailability: true)
                .Where(item => IsValid(item) && item.Triggers.ArePropertiesMet(moment, properties))
                .OrderBy(item => item.Triggers.GetPriority(moment))
                .Take(eventsType is EventType.AttackEnd or EventType.StealEnd ? 1 : int.MaxValue));
        foundPromotions[eventsType] = found;
        return Task.FromResult(found.Count);
    }

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        if (!foundPromotions[eventsType].TryDequeue(out ShopItem? item))
            return null;

        // Its own time runs from the moment when it is first seen, and from then on it has its badge.
        if (item is { HasBadge: true, TimeLimited: true, IsActive: false })
        {
            shop.GetShop.GetOffer(item).ForEach(each => each.ActivatateTimer());
            badges.Render();
        }

        Ombrix.Timer? timer = badges.Find(item)?.timer;
        PopUp? popup = item is MultiOfferItem section ? await multiOffers.Render(section, timer) : await offers.Render(item, timer);
        popup?.OnDeactivateClose += Remember;
        return popup;

        void Remember(bool isLeft)
        {
            popup!.OnDeactivateClose -= Remember;
            if (isLeft)
                resting.Refuse(item);
        }
    }

    /// <summary>It can be had now, and was neither seen too often nor refused just now.</summary>
    private bool IsValid(ShopItem item) =>
        item is { IsUsedUp: false, IsSeenEnough: false, SecondsRemaining: >= 1, IsExpired: false, IsChainLocked: false, InCooldown: false }
        && item.Level <= player.GetLevel()
        && !resting.IsResting(item)
        && shop.AdsManager?.AllowsPromotion(item.ID) != false
        && shop.GetActiveBundle(item) != null;
}
