namespace Kestrane.Ombrix;

/// <summary>Whether a card can be traded, and if not, why. Analytics events contain these names.</summary>
public enum TradeValidationState
{
    CardNormal,

    /// <summary>The card is too rare to be traded.</summary>
    CardGolden,

    /// <summary>The player can't send their last copy.</summary>
    NeedMoreThanOneCard,
    NoCard,
    DailyTradeLimitReached,

    /// <summary>A card of the chase.</summary>
    NotTradable
}
