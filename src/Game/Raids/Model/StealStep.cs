namespace Kestrane.Tolvik;

/// <summary>A box of a steal. The members have the names of the server's fields and of the reports.</summary>
/// <param name="diffBankAmount">The coins that the box has added, for a bet of 1.</param>
public sealed record StealStep(string id, StealPrize prize, int diffBankAmount = 0, StealBox boxId = StealBox.Unknown);
