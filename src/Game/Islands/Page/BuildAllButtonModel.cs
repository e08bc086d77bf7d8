namespace Kestrane.Ombrix;

/// <summary>What can be bought with one press.</summary>
/// <param name="TotalOriginalCost">Without the discount of the moment.</param>
/// <param name="TotalXp">Stars that it all gives, and energy.</param>
public readonly record struct BuildAllButtonModel(BuildAllState State, int ItemsCount, long TotalCost, long TotalOriginalCost, long TotalXp, long TotalSt);
