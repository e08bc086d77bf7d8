/*
 * Pairs a name with a whole number; a default instance has a null Name.
 */
namespace Kestrane.Tolvik;

public readonly record struct HostedStatistic(string Name, int Value);
