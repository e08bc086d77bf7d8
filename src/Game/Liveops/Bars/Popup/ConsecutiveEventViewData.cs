namespace Kestrane.Ombrix;

/// <summary>The phase of an event that runs in several ones.</summary>
/// <param name="ChainIndex">The phase to show.</param>
/// <param name="ShowProgressCounter">Shows the number of the phase, and how many there are.</param>
/// <param name="ShowGrandPrizeCounter">The grand prize belongs to the phase, not to the whole event.</param>
public readonly record struct ConsecutiveEventViewData(
    bool IsConsecutive, int ChainIndex, int ChainTotal, bool ShowProgressCounter, bool ShowGrandPrizeCounter);
