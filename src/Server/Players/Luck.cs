namespace Kestrane.Server;

/// <summary>
/// Random numbers. Each player and feature has its own stream, so that they don't influence each other. With the same seed, players who
/// arrive in the same order get the same results. Servers where others play have no seed, so the results can't be foreseen.
/// </summary>
internal sealed class Luck(int? seed)
{
    private readonly Dictionary<string, int> players = [];
    private readonly Dictionary<(string Player, string Feature), Random> streams = [];

    /// <summary>
    /// Returns the stream of a player and feature. Only call it within a transaction: there is one at a time, so no lock is needed.
    /// </summary>
    public Random Of(string player, string feature)
    {
        if (seed is not { } start)
#pragma warning disable RS0030 // Without a seed, results needn't be repeatable.
            return Random.Shared;
#pragma warning restore RS0030

        if (!streams.TryGetValue((player, feature), out Random? stream))
        {
            // Players' ids are random, so the seed uses the order of arrival instead.
            players.TryAdd(player, players.Count);
            stream = new Random($"{players[player]} {feature}".Aggregate(start, (mixed, letter) => mixed * 31 + letter));
            streams.Add((player, feature), stream);
        }

        return stream;
    }
}
