using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Decides what the player's next pillars reveal.</summary>
internal sealed class Outcomes(Content content, Catalog catalog)
{
    private const string DOCUMENT = "outcomes";

    private readonly OutcomesFile file = content.Get<OutcomesFile>("outcomes");

    /// <summary>What a pillar shows when nothing else is ready.</summary>
    [Procedure("GetBucketDefaults")]
    public string[] GetBucketDefaults(PlayerSession _) => [OutcomeIds.DEFAULT];

    /// <summary>The outcomes ahead. They stay the same until they are revealed: asking again brings no better ones.</summary>
    [Procedure("GetFromBucket")]
    public OutcomeList GetFromBucket(PlayerSession player) => new(Ahead(player));

    public List<Outcome> Ahead(PlayerSession player)
    {
        bool isLite = LiteMode.IsOn(player);
        OutcomeQueue queue = Read(player, isLite);
        while (queue.Ahead.Count < file.Ahead)
            queue.Deal(Mix(isLite), Random.Shared);

        Write(player, isLite, queue);
        return [.. queue.Ahead.Select(Named)];
    }

    /// <summary>Takes a revealed outcome out of the queue and hands out one more at its end.</summary>
    public (CatalogItem Revealed, List<Outcome> Next) Reveal(PlayerSession player, string id)
    {
        bool isLite = LiteMode.IsOn(player);
        OutcomeQueue queue = Read(player, isLite);
        string revealed = queue.Reveal(id);
        string next = queue.Deal(Mix(isLite), Random.Shared);
        Write(player, isLite, queue);
        return (catalog[revealed], [Named(next)]);
    }

    private OutcomeQueue Read(PlayerSession player, bool isLite) =>
        player.Read<OutcomeQueue>(DOCUMENT, Key(isLite)) ?? OutcomeQueue.StartingWith(isLite ? [] : file.First);

    private static void Write(PlayerSession player, bool isLite, OutcomeQueue queue) => player.Write(DOCUMENT, Key(isLite), queue);

    private Dictionary<string, int> Mix(bool isLite) => isLite ? file.Lite : file.Usual;

    private Outcome Named(string id) => new(id, catalog[id].ItemClass);

    private static string Key(bool isLite) => isLite ? "lite" : "usual";

    internal sealed record OutcomeList(List<Outcome> Items);
}
