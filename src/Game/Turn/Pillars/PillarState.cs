namespace Kestrane.Ombrix;

/// <summary>The direction of the next bridge, and whether the path turns on the pillar. Right is along x, up along z.</summary>
public enum PillarState { StraightRight, StraightUp, CornerUp, CornerRight }
