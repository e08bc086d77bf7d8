namespace Kestrane.Tolvik;

/// <summary>How a bet is shown.</summary>
public enum BetType
{
    none,
    low,
    mid,
    high,

    /// <summary>High, while a booster offers more than usual.</summary>
    boosted
}
