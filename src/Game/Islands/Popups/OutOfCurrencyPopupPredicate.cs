using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells the player how much of a currency is missing. If there is an offer of that currency, only the offer is shown.</summary>
public abstract class OutOfCurrencyPopupPredicate(string currency, Func<long, Task<PopUp?>> render, TriggeredOffers offers) : PredicateRender
{
    private long missing;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        missing = properties?.GetValueOrDefault(currency) as long? ?? 0;
        bool isOffered = offers.Find(eventsType, properties).Exists(offer => offer is not FloatingOfferItem);
        return Task.FromResult(missing > 0 && !isOffered ? 1 : 0);
    }

    public override Task<PopUp?> Render(EventType eventsType) => render(missing);
}
