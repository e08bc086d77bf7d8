namespace Kestrane.Bench.Economy;

/// <summary>What a player did between opening the game and leaving it.</summary>
/// <param name="Level">The level at the start of the visit.</param>
internal sealed record Visit(int Day, int Level)
{
    public double Minutes { get; set; }

    /// <summary>The number of new buildings.</summary>
    public int Buildings { get; set; }

    /// <summary>Whether the energy ran out.</summary>
    public bool HasRunOut { get; set; }
}
