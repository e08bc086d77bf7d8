namespace Kestrane.Tarnhold;

/// <summary>The place where a purchase has begun. The numbers are stored and sent: never reorder them.</summary>
public enum PrizeSource
{
    None = 0,
    Store,
    Promotion,
    GuessingGame,
    Island,
    Social,
    MainScreenAd,
    NewsPromotion,
    ItemRepairPromotion,
    Duel,
}
