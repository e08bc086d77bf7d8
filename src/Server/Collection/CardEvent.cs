using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>An event with sets of cards. A full set brings the prize that the content names, if any.</summary>
internal abstract class CardEvent(EventFrame frame, string id, string content) : TimedEvent(frame, id, content)
{
    private const string PRIZES = "set_prizes", PICTURES = "sets_data";

    public string? MultipliersId => Settings["vcmultipliers_id"]?.GetValue<string>();

    /// <summary>The numbers of the sets for which the content names a prize.</summary>
    public IEnumerable<string> PrizeNumbers => (Settings[PRIZES] as JsonObject ?? []).Select(prize => prize.Key);

    protected JsonNode Settings => Template["config"]!;

    public BundleSet PrizeOf(CardSet set) => Settings[PRIZES]?[$"{set.Number}"]?.Deserialize<BundleSet>(Json.Options) ?? new BundleSet();

    /// <summary>Replaces the numbers of the sets, which the content's configuration uses, by the ids of the run's sets.</summary>
    protected static void Describe(EventEntry entry, IEnumerable<CardSet> sets)
    {
        JsonObject configuration = entry.Configuration["config"]!.AsObject();
        JsonObject prizes = [], pictures = [];
        JsonNode? written = configuration[PRIZES], chosen = configuration[PICTURES];
        foreach (CardSet set in sets)
        {
            if (written?[$"{set.Number}"] is { } prize)
                prizes[set.Id] = prize.DeepClone();
            pictures[set.Id] = chosen?[$"{set.Number}"]?.DeepClone() ?? new JsonObject { ["images"] = new JsonArray() };
        }
        (configuration[PRIZES], configuration[PICTURES]) = (prizes, pictures);
    }
}
