using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells how many coins are missing, and where they can be won.</summary>
[Follows(EventType.OutOfCoins)]
public sealed class OutOfCoinsPopupPredicate(IslandsManager islandsManager) : PredicateRender
{
    private long missing;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        missing = properties?.GetValueOrDefault(Currencies.COINS) as long? ?? 0;
        return Task.FromResult(missing > 0 ? 1 : 0);
    }

    public override Task<PopUp?> Render(EventType eventsType) => islandsManager.RenderMissingCoins(missing);
}
