namespace Kestrane.Server;

/// <summary>
/// Chance, for each player and feature in a stream of its own: what one does leaves the others' luck as it is. The same seed brings the
/// same again to players who come in the same order. Where people play there is none, so nobody can foresee what comes.
/// </summary>
internal sealed class Luck(int? seed)
{
    private readonly Dictionary<string, int> players = [];
    private readonly Dictionary<(string Player, string Feature), Random> streams = [];

    /// <summary>Only within a transaction, of which there is one at a time.</summary>
    public Random Of(string player, string feature)
    {
        if (seed is not { } start)
#pragma warning disable RS0030 // Nothing is to be repeated here.
            return Random.Shared;
#pragma warning restore RS0030

        if (!streams.TryGetValue((player, feature), out Random? stream))
        {
            // Ids are never the same again.
            players.TryAdd(player, players.Count);
            stream = new Random($"{players[player]} {feature}".Aggregate(start, (mixed, letter) => mixed * 31 + letter));
            streams.Add((player, feature), stream);
        }

        return stream;
    }
}
