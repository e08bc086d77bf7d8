namespace Kestrane.Stage;

/// <summary>Which bets a simulated player chooses.</summary>
public enum Daring
{
    /// <summary>The smallest bet that uses up the energy before the visit ends.</summary>
    InTime,

    /// <summary>Always the smallest bet.</summary>
    Least,

    /// <summary>Always the highest bet that the energy allows.</summary>
    Most
}
