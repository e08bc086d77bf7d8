namespace Kestrane.Tolvik;

/// <summary>One box of a steal; members by the names under which they are sent and reported.</summary>
/// <param name="diffBankAmount">What it has added to the thief's coins, for a bet of 1.</param>
public sealed record StealStep(string id, StealPrize prize, int diffBankAmount = 0, StealBox boxId = StealBox.Unknown);
