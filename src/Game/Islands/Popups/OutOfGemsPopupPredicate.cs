using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells how many gems are missing, and where they are found.</summary>
[Follows(EventType.OutOfGems)]
public sealed class OutOfGemsPopupPredicate(IslandsManager islandsManager, TriggeredOffers offers)
    : OutOfCurrencyPopupPredicate(Currencies.GEMS, islandsManager.RenderMissingGems, offers);
