using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells how much of a currency is missing.</summary>
public abstract class OutOfCurrencyPopupPredicate(string currency, Func<long, Task<PopUp?>> render) : PredicateRender
{
    private long missing;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        missing = properties?.GetValueOrDefault(currency) as long? ?? 0;
        return Task.FromResult(missing > 0 ? 1 : 0);
    }

    public override Task<PopUp?> Render(EventType eventsType) => render(missing);
}
