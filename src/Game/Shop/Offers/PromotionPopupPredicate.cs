using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Offers that are made for that very moment, if there are any. Whoever is on the way home from a raid sees one at most.</summary>
[FollowsTriggers]
public sealed class PromotionPopupPredicate(
    TriggeredOffers triggered, ShopManager shop, OffersManager offers, MultiOffersManager multiOffers, OfferBadges badges, OfferTasks tasks,
    IslandsManager islands) : PredicateRender
{
    private readonly Dictionary<EventType, Queue<ShopItem>> foundPromotions = [];

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        // Whoever knows already how to go on isn't held up.
        if (islands.IsLeavingForBoard)
            return Task.FromResult(0);

        var found = new Queue<ShopItem>(
            triggered.Find(eventsType, properties).Take(eventsType is EventType.AttackEnd or EventType.StealEnd ? 1 : int.MaxValue));
        foundPromotions[eventsType] = found;
        return Task.FromResult(found.Count);
    }

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        if (!foundPromotions[eventsType].TryDequeue(out ShopItem? item))
            return null;

        // Its own time runs from the moment when it is first seen. From then on it has its badge, and what the player does counts for it.
        if (item is { HasBadge: true, TimeLimited: true, IsActive: false })
        {
            shop.GetShop.GetOffer(item).ForEach(each => each.ActivatateTimer());
            badges.Render();
            tasks.SetUp();
        }

        Ombrix.Timer? timer = badges.Find(item)?.timer;
        PopUp? popup = item is MultiOfferItem section ? await multiOffers.Render(section, timer) : await offers.Render(item, timer);
        popup?.OnDeactivateClose += Remember;
        return popup;

        void Remember(bool isLeft)
        {
            popup!.OnDeactivateClose -= Remember;
            if (isLeft)
                triggered.Refuse(item);
        }
    }
}
