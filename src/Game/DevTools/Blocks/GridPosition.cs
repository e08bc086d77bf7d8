namespace Kestrane.Ombrix;

/// <summary>Column 0 is on the left, row 0 at the bottom.</summary>
public readonly record struct GridPosition(int Col, int Row);
