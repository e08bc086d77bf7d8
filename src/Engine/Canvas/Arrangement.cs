namespace Kestrane.Engine;

/// <summary>
/// What makes a rectangle a row, a column or a grid: it puts the visible children in order. Switched off, it leaves
/// everything where it is.
/// </summary>
public sealed class Arrangement : Component;
