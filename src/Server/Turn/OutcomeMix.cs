using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>What pillars can reveal to a player now.</summary>
/// <param name="Usual">How often each outcome is in a pack without events.</param>
/// <param name="Events">Outcomes that take the place of empty ones, so many in each pack.</param>
internal sealed record OutcomeMix(IReadOnlyDictionary<string, int> Usual, IReadOnlyDictionary<string, double> Events)
{
    /// <summary>Tells mixes with different events apart; 0 without any.</summary>
    public long Mark { get; } = MarkOf(Events);

    public bool Holds(string id) => Usual.ContainsKey(id) || Events.ContainsKey(id);

    /// <summary>The share of all pillars that reveal an outcome.</summary>
    public double ShareOf(string id) => (Usual.GetValueOrDefault(id) + Events.GetValueOrDefault(id)) / Usual.Values.Sum();

    public string[] Shuffled(Random random)
    {
        string[] pack =
        [
            .. Usual.Where(outcome => outcome.Key != OutcomeIds.DEFAULT).SelectMany(outcome => Enumerable.Repeat(outcome.Key, outcome.Value)),
            .. OnEmptyOnes(random),
        ];
        random.Shuffle(pack);
        return SpreadRaids(pack, random);
    }

    /// <summary>
    /// Spreads raids evenly over the pack, so that players never wait long for one. The pack is dealt from its end, and one of the first
    /// outcomes is a raid.
    /// </summary>
    private static string[] SpreadRaids(string[] pack, Random random)
    {
        List<string> spread = [.. pack.Where(id => !OutcomeIds.IsRaid(id))];
        string[] raids = [.. pack.Where(OutcomeIds.IsRaid)];
        for (int i = 0; i < raids.Length; i++)
            spread.Insert(Math.Min(i * pack.Length / raids.Length + random.Next(2), spread.Count), raids[i]);
        spread.Reverse();
        return [.. spread];
    }

    /// <summary>Fills the empty pillars of a pack: with the events' outcomes, and the default outcome on the rest.</summary>
    public string[] OnEmptyOnes(Random random)
    {
        string[] events = [.. Events.SelectMany(outcome => Enumerable.Repeat(outcome.Key, (int)(outcome.Value + random.NextDouble())))];
        int empty = Usual.GetValueOrDefault(OutcomeIds.DEFAULT) - events.Length;
        return [.. events, .. Enumerable.Repeat(OutcomeIds.DEFAULT, Math.Max(empty, 0))];
    }

    /// <summary>
    /// Stored with the player, so it must stay the same after a restart. Computed on each turn, with a hundred cards among the events, so it
    /// must be fast.
    /// </summary>
    private static long MarkOf(IReadOnlyDictionary<string, double> events)
    {
        long mark = 0;
        foreach ((string id, double count) in events)
        {
            foreach (char letter in id)
                mark = mark * 31 + letter;
            mark = mark * 31 + BitConverter.DoubleToInt64Bits(count);
        }
        return mark;
    }
}
