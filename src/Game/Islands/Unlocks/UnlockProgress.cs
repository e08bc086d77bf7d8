namespace Kestrane.Ombrix;

/// <summary>On the island: a hammer for each building that stands, and at the end what the next level brings.</summary>
public sealed class UnlockProgress : PrizeBar
{
    [SceneData] internal Label words = null!;
}
