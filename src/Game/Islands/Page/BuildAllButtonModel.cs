namespace Kestrane.Ombrix;

/// <summary>The offer to buy several buildings with one press.</summary>
/// <param name="TotalOriginalCost">The cost without the current discount.</param>
/// <param name="TotalXp">The stars that all buildings give together. <c>TotalSt</c> is their energy.</param>
public readonly record struct BuildAllButtonModel(
    BuildAllState State, int ItemsCount, long TotalCost, long TotalOriginalCost, long TotalXp, long TotalSt);
