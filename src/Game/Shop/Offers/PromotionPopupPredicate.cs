using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Opens the offers that the content ties to the current event. After a raid, at most one is shown.</summary>
[FollowsTriggers]
public sealed class PromotionPopupPredicate(
    TriggeredOffers triggered, OpeningOffers opening, IslandsManager islands) : PredicateRender
{
    private readonly Dictionary<EventType, Queue<ShopItem>> foundPromotions = [];

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        // No offer is shown when the player has already chosen to return to the board.
        if (islands.IsLeavingForBoard)
            return Task.FromResult(0);

        var found = new Queue<ShopItem>(
            triggered.Find(eventsType, properties).Take(eventsType is EventType.AttackEnd or EventType.StealEnd ? 1 : int.MaxValue));
        foundPromotions[eventsType] = found;
        return Task.FromResult(found.Count);
    }

    /// <summary>The same moment may have come again while an offer was open, and have brought the others already.</summary>
    public override bool TakeNext(EventType eventsType) => foundPromotions[eventsType].Count > 0;

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        ShopItem item = foundPromotions[eventsType].Dequeue();
        PopUp? popup = await opening.Render(item);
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
