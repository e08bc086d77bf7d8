namespace Kestrane.Ombrix;

/// <summary>The phase to show of an event that has several ones.</summary>
/// <param name="ChainIndex">The number of the phase.</param>
/// <param name="ShowProgressCounter">Shows the number of the phase, and how many there are.</param>
/// <param name="ShowGrandPrizeCounter">The grand prize belongs to the phase, not to the whole event.</param>
public readonly record struct ConsecutiveEventViewData(
    bool IsConsecutive, int ChainIndex, int ChainTotal, bool ShowProgressCounter, bool ShowGrandPrizeCounter);
