namespace Kestrane.Ombrix;

/// <summary>What can be done with a card among friends. The names are sent in reports.</summary>
public enum TradeValidationState
{
    CardNormal,

    /// <summary>Too rare to change hands.</summary>
    CardGolden,

    /// <summary>The last copy stays.</summary>
    NeedMoreThanOneCard,
    NoCard,
    DailyTradeLimitReached,

    /// <summary>A card of the chase.</summary>
    NotTradable
}
