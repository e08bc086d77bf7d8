using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells how many gems are missing, and where they are found. Offers for them come after it.</summary>
[Follows(EventType.OutOfGems)]
public sealed class OutOfGemsPopupPredicate(IslandsManager islandsManager) : PredicateRender
{
    private long missing;

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties)
    {
        missing = properties?.GetValueOrDefault(Currencies.GEMS) as long? ?? 0;
        return Task.FromResult(missing > 0 ? 1 : 0);
    }

    public override Task<PopUp?> Render(EventType eventsType) => islandsManager.RenderMissingGems(missing);
}
