using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells the player how many gems are missing, and where they can find them.</summary>
[Follows(EventType.OutOfGems)]
public sealed class OutOfGemsPopupPredicate(IslandsManager islandsManager, TriggeredOffers offers)
    : OutOfCurrencyPopupPredicate(Currencies.GEMS, islandsManager.RenderMissingGems, offers);
