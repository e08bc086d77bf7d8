namespace Kestrane.Tolvik;

/// <summary>The content of a steal's box.</summary>
public enum StealBox
{
    Unknown = 0,

    /// <summary>The box holds some coins, and the steal goes on.</summary>
    Empty = 1,
    Jackpot = 2,

    /// <summary>The alarm: the steal ends, and the player keeps the coins so far.</summary>
    Mine = 3
}
