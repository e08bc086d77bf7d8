using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells how many coins are missing, and where they can be won.</summary>
[Follows(EventType.OutOfCoins)]
public sealed class OutOfCoinsPopupPredicate(IslandsManager islandsManager, TriggeredOffers offers)
    : OutOfCurrencyPopupPredicate(Currencies.COINS, islandsManager.RenderMissingCoins, offers);
