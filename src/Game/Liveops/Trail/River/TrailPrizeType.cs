namespace Kestrane.Ombrix;

/// <summary>The effect of a stop on a trail.</summary>
public enum TrailPrizeType
{
    Empty,
    Double,
    Bundle,
    Milestone,
    GrandPrize
}
