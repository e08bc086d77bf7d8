namespace Kestrane.Tolvik;

/// <summary>A template of a <see cref="Grid"/>.</summary>
/// <param name="MatDataString">One letter for each cell, in reading order.</param>
/// <param name="SingleMatch">The letter that wins with a single cell, or '0'.</param>
/// <param name="NoMatchPlaceholders">Letters that can appear without winning.</param>
/// <param name="Bars">Letters that win together, with their number of cells: "A3:B3".</param>
public readonly record struct MatrixMeta(string MatDataString, char SingleMatch, string NoMatchPlaceholders, string Bars);
