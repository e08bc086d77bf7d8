using System.Security.Cryptography;

namespace Kestrane.Engine;

/// <summary>
/// All random numbers in the game. Each feature has a stream of its own, so that one more spark doesn't change a prize. The same seed gives the same
/// numbers.
/// </summary>
public sealed class Luck
{
    private readonly int seed;
    private readonly Dictionary<string, Random> streams = [];

    internal Luck(int? seed) => this.seed = seed ?? RandomNumberGenerator.GetInt32(int.MaxValue);

    /// <summary>Call it on the game's thread only.</summary>
    public Random For(string feature)
    {
        if (!streams.TryGetValue(feature, out Random? stream))
            streams[feature] = stream = new Random(feature.Aggregate(seed, (mixed, letter) => mixed * 31 + letter));

        return stream;
    }
}
