namespace Kestrane.Ombrix;

/// <summary>For events that run in several phases.</summary>
/// <param name="ChainIndex">The phase to show.</param>
/// <param name="ShowProgressCounter">Which phase of how many.</param>
/// <param name="ShowGrandPrizeCounter">The grand prize is that of the phase.</param>
public readonly record struct ConsecutiveEventViewData(
    bool IsConsecutive, int ChainIndex, int ChainTotal, bool ShowProgressCounter, bool ShowGrandPrizeCounter);
