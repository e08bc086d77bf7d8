using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>The outcomes that pillars can reveal to a player now.</summary>
/// <param name="Usual">The number of each outcome in a pack without events.</param>
/// <param name="Events">Outcomes of events, each with its number in a pack. They replace empty pillars.</param>
internal sealed record OutcomeMix(IReadOnlyDictionary<string, int> Usual, IReadOnlyDictionary<string, double> Events)
{
    /// <summary>A number that is different for mixes with different events; 0 without events.</summary>
    public long Mark { get; } = MarkOf(Events);

    public bool Holds(string id) => Usual.ContainsKey(id) || Events.ContainsKey(id);

    /// <summary>Cards count as one kind of outcome. On their pillars too, a higher bet brings more coins.</summary>
    public static string KindOf(string id) => id.StartsWith(CardBook.CARD, StringComparison.Ordinal) ? CardBook.CARD : id;

    /// <summary>Returns the fraction of all pillars that reveal an outcome of this kind.</summary>
    public double ShareOf(string kind) => (kind == CardBook.CARD
        ? Events.Sum(outcome => outcome.Key.StartsWith(CardBook.CARD, StringComparison.Ordinal) ? outcome.Value : 0)
        : Usual.GetValueOrDefault(kind) + Events.GetValueOrDefault(kind)) / Usual.Values.Sum();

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
    /// Spreads raids evenly over the pack, so that players never wait long for one. The pack is used from its end, and one of the first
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

    /// <summary>Returns the outcomes for the empty pillars of a pack: those of events, and the default outcome for the rest.</summary>
    public string[] OnEmptyOnes(Random random)
    {
        string[] events = [.. Events.SelectMany(outcome => Enumerable.Repeat(outcome.Key, (int)Math.Max(0, outcome.Value + random.NextDouble())))];
        int empty = Usual.GetValueOrDefault(OutcomeIds.DEFAULT) - events.Length;
        return [.. events, .. Enumerable.Repeat(OutcomeIds.DEFAULT, Math.Max(empty, 0))];
    }

    /// <summary>
    /// Computes <see cref="Mark"/>. It is stored with the player, so it must stay the same after a restart. It is computed on each turn, with
    /// a hundred cards among the events, so it must be fast.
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
