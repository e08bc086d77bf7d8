namespace Kestrane.Tolvik;

/// <summary>What a box of a steal turns out to be.</summary>
public enum StealBox
{
    Unknown = 0,

    /// <summary>The box holds some coins, and the steal goes on.</summary>
    Empty = 1,
    Jackpot = 2,

    /// <summary>The alarm: the thief leaves with what they have.</summary>
    Mine = 3
}
