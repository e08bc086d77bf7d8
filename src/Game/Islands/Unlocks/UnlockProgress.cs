namespace Kestrane.Ombrix;

/// <summary>The bar on the island, with a hammer for each building that stands, and the next level's unlock at its end.</summary>
public sealed class UnlockProgress : PrizeBar
{
    [SceneData] internal Label words = null!;
}
