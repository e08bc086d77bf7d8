using Kestrane.Rules;

namespace Kestrane.Server;

/// <param name="Ahead">Outcomes that the game has and hasn't revealed yet, in the order of the pillars.</param>
/// <param name="Pack">The rest of the pack; the next one lies at the end.</param>
internal sealed record OutcomeQueue(List<string> Ahead, List<string> Pack)
{
    /// <summary>
    /// How many outcomes of a pack the game can skip, because their turns may have been lost on the way. Without a limit, a changed game
    /// would skip all that it doesn't want.
    /// </summary>
    private const int MAX_PASSED_OVER = 3;

    /// <summary>An outcome gets at most this many times its share of what the player pays.</summary>
    private const double MAX_SHARE = 1.5;

    /// <summary>The highest bet on a rare treasure is good luck, and no reason to wait for the next one.</summary>
    private const double MAX_LUCK = 100;

    /// <summary>How many outcomes can be left over for the next pack.</summary>
    private const int MAX_LEFT = 10;

    /// <summary>
    /// How many default outcomes were revealed since the last other one. They may have replaced the outcomes ahead: the game shows the
    /// default where an event is over, a raid isn't ready, or an outcome is unknown to it.
    /// </summary>
    public int Defaults { get; set; }

    /// <summary>The <see cref="OutcomeMix.Mark"/> of the mix that the pack was made of.</summary>
    public long Mix { get; set; }

    /// <summary>Fixed outcomes before the first pack.</summary>
    public List<string> First { get; set; } = [];

    /// <summary>Outcomes of this pack that were handed out, and that the game has gone past without a turn.</summary>
    public int PassedOver { get; set; }

    /// <summary>
    /// What was paid for turns that revealed an outcome, beyond what is likely. The game knows what a pillar holds before the player bets
    /// on it, so a changed one bets high where there is energy, and would never run out of it.
    /// </summary>
    public Dictionary<string, double> Luck { get; set; } = [];

    /// <summary>Starts with given outcomes before the first pack is opened.</summary>
    public static OutcomeQueue StartingWith(IEnumerable<string> first, OutcomeMix mix) => new([], []) { First = [.. first], Mix = mix.Mark };

    /// <summary>
    /// Puts what new events bring on the empty pillars ahead, and takes away what is over. Only for a game that gets all of them
    /// anew.
    /// </summary>
    public void Renew(OutcomeMix mix, Random random)
    {
        // After this many default outcomes, all those ahead may have been replaced. Without this, a game that can't show them would get the same
        // ones again and again.
        if (Defaults >= Ahead.Count)
        {
            Defaults = 0;
            Ahead.Clear();
        }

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
    /// Hands out outcomes until there are so many ahead. An empty pack is replaced by a new one, and so is one with other events.
    /// </summary>
    public List<string> Deal(int ahead, OutcomeMix mix, Random random)
    {
        List<string> dealt = [];
        while (Ahead.Count < ahead)
        {
            string next = Take(mix, random);
            Ahead.Add(next);
            dealt.Add(next);
        }
        return dealt;
    }

    /// <summary>Takes what a pillar has revealed out of the queue. What was never handed out counts as the default outcome.</summary>
    public string Reveal(string id)
    {
        int place = Ahead.IndexOf(id), passedOver = Math.Max(0, place - Defaults);

        // The game also shows the default outcome when nothing was ready, so nothing is used up yet. An invented outcome counts as the default, too.
        if (place < 0 || (id == OutcomeIds.DEFAULT && place != 0) || PassedOver + passedOver > MAX_PASSED_OVER)
        {
            Defaults++;
            return OutcomeIds.DEFAULT;
        }

        Ahead.RemoveRange(0, place + 1);
        PassedOver += passedOver;
        Defaults = 0;
        return id;
    }

    /// <summary>Remembers what was paid for a turn, and for which outcome.</summary>
    public void Count(string revealed, int paid, OutcomeMix mix)
    {
        if (revealed != OutcomeIds.DEFAULT)
            Luck[revealed] = Luck.GetValueOrDefault(revealed) + paid;
        foreach ((string id, double luck) in Luck.ToList())
        {
            double left = luck - paid * MAX_SHARE * mix.ShareOf(id);
            if (left > 0 && mix.Holds(id))
                Luck[id] = left;
            else
                Luck.Remove(id);
        }
    }

    private string Take(OutcomeMix mix, Random random)
    {
        if (First is [string first, ..])
        {
            First.RemoveAt(0);
            return mix.Holds(first) ? first : OutcomeIds.DEFAULT;
        }

        if (Mix != mix.Mark)
            Open(mix, random);

        // Honest players lose nothing: they only get it later.
        if (FindNext() < 0)
        {
            string[] left = [.. Pack.Take(MAX_LEFT)];
            Open(mix, random);
            Pack.InsertRange(0, left);
        }

        int place = Math.Max(0, FindNext());
        string next = Pack[place];
        Pack.RemoveAt(place);

        // The content may have changed since the pack was made.
        return mix.Holds(next) ? next : OutcomeIds.DEFAULT;
    }

    private int FindNext() => Pack.FindLastIndex(id => Luck.GetValueOrDefault(id) <= MAX_LUCK);

    private void Open(OutcomeMix mix, Random random)
    {
        Pack.Clear();
        Pack.AddRange(mix.Shuffled(random));
        Mix = mix.Mark;
        PassedOver = 0;
    }
}
