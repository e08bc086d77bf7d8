namespace Kestrane.Server;

/// <summary>A made-up islander: the file "neighbours" holds all of them.</summary>
/// <param name="Avatar">Name of the picture.</param>
/// <param name="Buildings">How many buildings stand on the present island, the first ones of its store.</param>
/// <param name="Bank">Coins, counted in coin values of the level.</param>
public sealed record Neighbour(string Id, string Name, string Avatar, int Level, int Buildings, long Bank);
