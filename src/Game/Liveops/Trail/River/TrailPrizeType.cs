namespace Kestrane.Ombrix;

/// <summary>What happens at a stop of a trail.</summary>
public enum TrailPrizeType
{
    Empty,
    Double,
    Bundle,
    Milestone,
    GrandPrize
}
