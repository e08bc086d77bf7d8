using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

[Follows(EventType.LockedTaskCompleted)]
public sealed class LockedTaskForceOpenPopupPredicate(OwedOffers owed, ShopManager shop, MultiOffersManager offers, OfferBadges badges) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(owed.Due);

    public override async Task<PopUp?> Render(EventType eventsType) =>
        owed.TakeNext() is { } id && shop.GetShop.GetMultiOfferItems(id) is [{ } first, ..]
            ? await offers.Render(first, badges.Find(first)?.timer, ShopManager.PopupOpenSource.locked_task_completed) : null;
}
