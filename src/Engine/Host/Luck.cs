using System.Security.Cryptography;

namespace Kestrane.Engine;

/// <summary>
/// All chance in the game. Each feature draws from a stream of its own, so one spark more changes nobody's prize. The same seed
/// brings the same luck.
/// </summary>
public sealed class Luck
{
    private readonly int seed;
    private readonly Dictionary<string, Random> streams = [];

    internal Luck(int? seed) => this.seed = seed ?? RandomNumberGenerator.GetInt32(int.MaxValue);

    /// <summary>Only for the game's thread.</summary>
    public Random For(string feature)
    {
        if (!streams.TryGetValue(feature, out Random? stream))
            streams[feature] = stream = new Random(feature.Aggregate(seed, (mixed, letter) => mixed * 31 + letter));

        return stream;
    }
}
