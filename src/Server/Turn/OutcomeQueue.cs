using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>A player's next outcomes.</summary>
/// <param name="Ahead">Handed out and not revealed yet, in the order of the pillars.</param>
/// <param name="Pack">The rest of the pack; the next one lies at the end.</param>
internal sealed record OutcomeQueue(List<string> Ahead, List<string> Pack)
{
    /// <summary>So many reported turns may have been lost on the way.</summary>
    private const int MAX_PASSED_OVER = 3;

    /// <summary>Starts with given outcomes before the first pack is opened.</summary>
    public static OutcomeQueue StartingWith(IEnumerable<string> first) => new([], [.. first.Reverse()]);

    /// <summary>Hands out the next outcome; an empty pack is replaced by a new one.</summary>
    public string Deal(IReadOnlyDictionary<string, int> mix, Random random)
    {
        if (Pack.Count == 0)
        {
            string[] pack = [.. mix.SelectMany(outcome => Enumerable.Repeat(outcome.Key, outcome.Value))];
            random.Shuffle(pack);
            Pack.AddRange(pack);
        }

        string next = Pack[^1];
        Pack.RemoveAt(Pack.Count - 1);
        Ahead.Add(next);
        return next;
    }

    /// <summary>Takes what a pillar has revealed out of the queue. What was never handed out counts as the default outcome.</summary>
    public string Reveal(string id)
    {
        int place = Ahead.IndexOf(id);

        // The game shows the default also where nothing was ready, so that one uses up no other outcome.
        if (place < 0 || place > (id == OutcomeIds.DEFAULT ? 0 : MAX_PASSED_OVER))
            return OutcomeIds.DEFAULT;

        Ahead.RemoveRange(0, place + 1);
        return id;
    }
}
