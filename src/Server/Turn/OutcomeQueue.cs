using Kestrane.Rules;

namespace Kestrane.Server;

/// <param name="Ahead">Outcomes that the game knows but hasn't revealed yet, in the order of the pillars.</param>
/// <param name="Pack">The rest of the pack. The next outcome is the last entry.</param>
internal sealed record OutcomeQueue(List<string> Ahead, List<string> Pack)
{
    /// <summary>
    /// How many outcomes of a pack the game can skip, because their turns may have been lost on the way. Without a limit, a modified game
    /// could skip all outcomes that it doesn't want.
    /// </summary>
    private const int MAX_PASSED_OVER = 3;

    /// <summary>The most that players can pay for an outcome, as a multiple of its average share of their bets.</summary>
    private const double MAX_SHARE = 1.5;

    /// <summary>
    /// How much more players can pay for an outcome before the next one is delayed, in their usual bets. Some high bets on a rare treasure are
    /// allowed, because they can be luck. The other values are the least and the most energy for that.
    /// </summary>
    private const double MAX_LUCK = 5, LEAST_LUCK = 20, MOST_LUCK = 100;

    /// <summary>The usual bet is the average of about this many turns.</summary>
    private const int TURNS_AVERAGED = 40;

    /// <summary>How many delayed outcomes are moved to the next pack.</summary>
    private const int MAX_LEFT = 10;

    /// <summary>
    /// The number of default outcomes since the last other one. The game may have shown them instead of the outcomes ahead: it does so when
    /// an event is over, a raid isn't ready, or an outcome is unknown to it.
    /// </summary>
    public int Defaults { get; set; }

    /// <summary>The <see cref="OutcomeMix.Mark"/> of the pack's mix.</summary>
    public long Mix { get; set; }

    /// <summary>Outcomes that come before the first pack.</summary>
    public List<string> First { get; set; } = [];

    /// <summary>The number of outcomes of this pack that the game knew and has skipped without a turn.</summary>
    public int PassedOver { get; set; }

    /// <summary>
    /// By outcome, the energy paid for turns that revealed it, beyond the average. The game knows the content of a pillar before the player
    /// bets on it, so a modified one could bet high only where there is energy, and would never run out of it.
    /// </summary>
    public Dictionary<string, double> Luck { get; set; } = [];

    /// <summary>The player's average bet; null before the first turn, and for players whose bets weren't counted yet.</summary>
    public double? UsualBet { get; set; }

    /// <summary>Creates a queue with the given outcomes before the first pack.</summary>
    public static OutcomeQueue StartingWith(IEnumerable<string> first, OutcomeMix mix) => new([], []) { First = [.. first], Mix = mix.Mark };

    /// <summary>
    /// Replaces outcomes of events that are over, and adds those of new events to the empty pillars ahead. Only for a game that then reads
    /// all outcomes again.
    /// </summary>
    public void Renew(OutcomeMix mix, Random random)
    {
        // After this many default outcomes, the game may have shown them instead of all outcomes ahead. These are dropped, because a game
        // that can't show them would get the same ones again and again.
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
    /// Fills up the outcomes ahead, and returns the new ones. A new pack begins when the last one is empty or was made for other events.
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

    /// <summary>Removes a revealed outcome from the queue, and returns it. One that the game can't have got counts as the default outcome.</summary>
    public string Reveal(string id)
    {
        int place = Ahead.IndexOf(id), passedOver = Math.Max(0, place - Defaults);

        // The game also shows the default outcome when it has no other ready, so no outcome is used up then.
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

    /// <summary>Counts the energy that was paid for a turn and its outcome.</summary>
    public void Count(string revealed, int paid, OutcomeMix mix)
    {
        UsualBet = UsualBet + (paid - UsualBet) / TURNS_AVERAGED ?? paid;
        string counted = OutcomeMix.KindOf(revealed);
        if (revealed != OutcomeIds.DEFAULT)
            Luck[counted] = Luck.GetValueOrDefault(counted) + paid;
        foreach ((string id, double luck) in Luck.ToList())
        {
            double left = luck - paid * MAX_SHARE * mix.ShareOf(id);
            if (left > 0 && mix.ShareOf(id) > 0)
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

        // If all outcomes of the pack are delayed, the next pack begins and the rest moves there. Honest players still get them, only later.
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

    private int FindNext()
    {
        double most = Math.Clamp(MAX_LUCK * (UsualBet ?? MOST_LUCK), LEAST_LUCK, MOST_LUCK);
        return Pack.FindLastIndex(id => Luck.GetValueOrDefault(OutcomeMix.KindOf(id)) <= most);
    }

    private void Open(OutcomeMix mix, Random random)
    {
        Pack.Clear();
        Pack.AddRange(mix.Shuffled(random));
        Mix = mix.Mark;
        PassedOver = 0;
    }
}
