using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Determines the outcomes of the player's next pillars.</summary>
internal sealed class Outcomes(Content content, Catalog catalog, Every<IOutcomeSource> sources)
{
    private const string DOCUMENT = "outcomes";

    /// <summary>The type of raids. They aren't in the catalog: the game asks the server for the opponent.</summary>
    private const string RAID_TYPE = "Social";

    /// <summary>The file is checked at the start, because with an unknown treasure no player would get past the loading screen.</summary>
    private readonly OutcomesFile file = catalog.Check(content.Get<OutcomesFile>("outcomes").Checked(), file =>
        file.First.Concat(file.Usual.Keys).Concat(file.Lite.Keys).Append(OutcomeIds.DEFAULT).Where(id => !OutcomeIds.IsRaid(id)));

    /// <summary>Whether the catalog has an event's treasure, by its id. Cached, because each turn asks for a hundred of them.</summary>
    private readonly Dictionary<string, bool> known = [];

    /// <summary>Returns the outcomes that pillars show when no other is ready.</summary>
    [Procedure("GetBucketDefaults")]
    public string[] GetBucketDefaults(PlayerSession _) => [OutcomeIds.DEFAULT];

    /// <summary>Returns the outcomes ahead. They stay the same until they are revealed, so asking again brings no better ones.</summary>
    [Procedure("GetFromBucket")]
    public OutcomeList GetFromBucket(PlayerSession player) => new(Ahead(player));

    public List<Outcome> Ahead(PlayerSession player)
    {
        bool isLite = LiteMode.IsOn(player);
        OutcomeMix mix = Mix(player, isLite);
        OutcomeQueue queue = Read(player, isLite, mix);
        queue.Renew(mix, player.Luck(DOCUMENT));
        queue.Deal(file.Ahead, mix, player.Luck(DOCUMENT));

        Write(player, isLite, queue);
        return [.. queue.Ahead.Select(Named)];
    }

    /// <summary>
    /// Takes a revealed outcome out of the queue and fills it up at its end. A turn that has cost nothing leaves the queue as it is: otherwise a
    /// changed game without energy would go past all pillars but the best.
    /// </summary>
    /// <param name="bet">The energy that the player has paid for the turn.</param>
    public (string Revealed, List<Outcome> Next) Reveal(PlayerSession player, string id, int bet)
    {
        bool isLite = LiteMode.IsOn(player);
        OutcomeMix mix = Mix(player, isLite);
        OutcomeQueue queue = Read(player, isLite, mix);
        if (bet < 1)
            return (queue.Ahead.Contains(id) ? id : OutcomeIds.DEFAULT, []);

        string revealed = queue.Reveal(id);
        queue.Count(revealed, bet, mix);
        List<string> next = queue.Deal(file.Ahead, mix, player.Luck(DOCUMENT));
        Write(player, isLite, queue);
        return (revealed, [.. next.Select(Named)]);
    }

    /// <summary>Returns how many of the pillars ahead have the outcome.</summary>
    public static int CountAhead(PlayerSession player, string id) =>
        player.Read<OutcomeQueue>(DOCUMENT, Key(false))?.Ahead.Count(ahead => ahead == id) ?? 0;

    private OutcomeQueue Read(PlayerSession player, bool isLite, OutcomeMix mix) =>
        player.Read<OutcomeQueue>(DOCUMENT, Key(isLite)) ?? OutcomeQueue.StartingWith(isLite ? [] : file.First, mix);

    private static void Write(PlayerSession player, bool isLite, OutcomeQueue queue) => player.Write(DOCUMENT, Key(isLite), queue);

    /// <summary>Returns the outcomes that are possible now. In lite mode, there are none of events.</summary>
    private OutcomeMix Mix(PlayerSession player, bool isLite)
    {
        var events = new Dictionary<string, double>();
        if (isLite)
            return new OutcomeMix(file.Lite, events);

        foreach (IOutcomeSource source in sources)
        {
            foreach ((string id, double pillars) in source.OnPillars(player))
            {
                if (IsKnown(id))
                    events[id] = events.GetValueOrDefault(id) + pillars;
            }
        }
        return new OutcomeMix(file.Usual, events);
    }

    private bool IsKnown(string id)
    {
        if (!known.TryGetValue(id, out bool isKnown))
            known.Add(id, isKnown = OutcomeIds.IsRaid(id) || catalog.Has(id));
        return isKnown;
    }

    private Outcome Named(string id) => new(id, OutcomeIds.IsRaid(id) ? RAID_TYPE : catalog[id].ItemClass);

    private static string Key(bool isLite) => isLite ? "lite" : "usual";

    internal sealed record OutcomeList(List<Outcome> Items);
}
