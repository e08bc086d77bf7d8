namespace Kestrane.Ombrix;

/// <summary>Where a pillar sends the next bridge, and whether the path turns there. Right is along x, up along z.</summary>
public enum PillarState { StraightRight, StraightUp, CornerUp, CornerRight }
