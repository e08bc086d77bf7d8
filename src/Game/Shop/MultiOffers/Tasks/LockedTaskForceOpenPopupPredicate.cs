using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

[Follows(EventType.LockedTaskCompleted)]
public sealed class LockedTaskForceOpenPopupPredicate(OwedOffers owed, ShopManager shop, MultiOffersManager offers, OfferBadges badges)
    : PredicateRender
{
    private MultiOfferItem? next;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(owed.Due);

    /// <summary>While one offer was open, the player may have opened the next one, or it has ended.</summary>
    public override bool TakeNext(EventType eventsType)
    {
        next = owed.TakeNext() is { } id ? shop.GetShop.GetMultiOfferItems(id).FirstOrDefault() : null;
        return next != null;
    }

    public override async Task<PopUp?> Render(EventType eventsType) =>
        await offers.Render(next!, badges.Find(next!)?.timer, ShopManager.PopupOpenSource.locked_task_completed);
}
