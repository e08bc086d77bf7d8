using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>A player's next outcomes.</summary>
/// <param name="Ahead">Handed out and not revealed yet, in the order of the pillars.</param>
/// <param name="Pack">The rest of the pack; the next one lies at the end.</param>
internal sealed record OutcomeQueue(List<string> Ahead, List<string> Pack)
{
    /// <summary>So many turns may have been lost on the way.</summary>
    private const int MAX_PASSED_OVER = 3;

    /// <summary>Whoever has so many gets no more before some of them are revealed.</summary>
    private const int MAX_AHEAD = 50;

    /// <summary>
    /// Default outcomes that were revealed since the last other one. Perhaps they stood for those ahead: the game shows them where an
    /// event is over, a raid isn't ready, or it can make nothing of an outcome.
    /// </summary>
    public int Defaults { get; set; }

    /// <summary>The mark of the mix that the pack was made of.</summary>
    public long Mix { get; set; }

    /// <summary>Starts with given outcomes before the first pack is opened.</summary>
    public static OutcomeQueue StartingWith(IEnumerable<string> first, OutcomeMix mix) => new([.. first], []) { Mix = mix.Mark };

    /// <summary>
    /// Puts what new events bring on the empty pillars ahead, and takes away what is over. Only for a game that gets all of them
    /// anew.
    /// </summary>
    public void Renew(OutcomeMix mix, Random random)
    {
        string[] instead = mix.OnEmptyOnes(random);
        for (int i = 0; i < Ahead.Count; i++)
        {
            if (!mix.Holds(Ahead[i]) || (Ahead[i] == OutcomeIds.DEFAULT && Mix != mix.Mark))
                Ahead[i] = instead[random.Next(instead.Length)];
        }

        if (Mix != mix.Mark)
            Open(mix, random);
    }

    /// <summary>
    /// Hands out the next outcome, if there is room for it. An empty pack is replaced by a new one, and so is one with other events.
    /// </summary>
    public string? Deal(OutcomeMix mix, Random random)
    {
        // Taking the oldest away instead would take what the game shows next.
        if (Ahead.Count >= MAX_AHEAD)
            return null;

        if (Pack.Count == 0 || Mix != mix.Mark)
            Open(mix, random);

        string next = Pack[^1];
        Pack.RemoveAt(Pack.Count - 1);
        Ahead.Add(next);
        return next;
    }

    /// <summary>Takes what a pillar has revealed out of the queue. What was never handed out counts as the default outcome.</summary>
    public string Reveal(string id)
    {
        int place = Ahead.IndexOf(id);
        if (id == OutcomeIds.DEFAULT && place != 0)
        {
            // The game shows it also where nothing was ready, so nothing is used up yet.
            Defaults++;
            return id;
        }

        // Each of them has cost a turn, so there is nothing to be gained by it.
        if (place < 0 || place - Defaults > MAX_PASSED_OVER)
            return OutcomeIds.DEFAULT;

        Ahead.RemoveRange(0, place + 1);
        Defaults = 0;
        return id;
    }

    private void Open(OutcomeMix mix, Random random)
    {
        Pack.Clear();
        Pack.AddRange(mix.Shuffled(random));
        Mix = mix.Mark;
    }
}
