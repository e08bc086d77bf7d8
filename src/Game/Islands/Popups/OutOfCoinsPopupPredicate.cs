using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells the player how many coins are missing, and where they can win them.</summary>
[Follows(EventType.OutOfCoins)]
public sealed class OutOfCoinsPopupPredicate(IslandsManager islandsManager, TriggeredOffers offers)
    : OutOfCurrencyPopupPredicate(Currencies.COINS, islandsManager.RenderMissingCoins, offers);
