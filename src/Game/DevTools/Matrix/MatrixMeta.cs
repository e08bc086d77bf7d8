namespace Kestrane.Tolvik;

/// <summary>A template of a <see cref="Grid"/>.</summary>
/// <param name="MatDataString">One letter for each cell, in reading order.</param>
/// <param name="SingleMatch">The letter that wins alone, or '0'.</param>
/// <param name="NoMatchPlaceholders">Letters that may tease.</param>
/// <param name="Bars">Letters that win together, each with how many they are: "A3:B3".</param>
public readonly record struct MatrixMeta(string MatDataString, char SingleMatch, string NoMatchPlaceholders, string Bars);
