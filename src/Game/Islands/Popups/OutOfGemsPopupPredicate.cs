using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells how many gems are missing, and where they are found. Offers for them come after it.</summary>
[Follows(EventType.OutOfGems)]
public sealed class OutOfGemsPopupPredicate(IslandsManager islandsManager)
    : OutOfCurrencyPopupPredicate(Currencies.GEMS, islandsManager.RenderMissingGems);
