namespace Kestrane.Ombrix;

/// <summary>What can be bought with one press.</summary>
/// <param name="TotalOriginalCost">Without the discount of the moment.</param>
public readonly record struct BuildAllButtonModel(BuildAllState State, int ItemsCount, long TotalCost, long TotalOriginalCost);
