namespace Kestrane.Server;

/// <summary>
/// Chance, in a stream of its own for each player and feature, so that they don't influence each other. With the same seed, players who
/// arrive in the same order have the same luck. Servers where others play have no seed, so the luck can't be foreseen.
/// </summary>
internal sealed class Luck(int? seed)
{
    private readonly Dictionary<string, int> players = [];
    private readonly Dictionary<(string Player, string Feature), Random> streams = [];

    /// <summary>Only call it within a transaction: there is one at a time, so no lock is needed.</summary>
    public Random Of(string player, string feature)
    {
        if (seed is not { } start)
#pragma warning disable RS0030 // Nothing is to be repeated here.
            return Random.Shared;
#pragma warning restore RS0030

        if (!streams.TryGetValue((player, feature), out Random? stream))
        {
            // Players' ids are random, so streams go by the order of arrival.
            players.TryAdd(player, players.Count);
            stream = new Random($"{players[player]} {feature}".Aggregate(start, (mixed, letter) => mixed * 31 + letter));
            streams.Add((player, feature), stream);
        }

        return stream;
    }
}
