using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>An event with sets of cards, each of which brings a prize when it is full.</summary>
internal abstract class CardEvent(EventFrame frame, string id, string content) : TimedEvent(frame, id, content)
{
    private const string PRIZES = "set_prizes", PICTURES = "sets_data";

    public string? MultipliersId => Settings["vcmultipliers_id"]?.GetValue<string>();

    protected JsonNode Settings => Template["config"]!;

    public PrizeSet PrizeOf(CardSet set) => PrizeSet.Read(Settings[PRIZES]![$"{set.Number}"]!);

    /// <summary>Puts the ids of a run's sets into its configuration, where people write their numbers.</summary>
    protected static void Describe(EventEntry entry, IEnumerable<CardSet> sets)
    {
        JsonObject configuration = entry.Configuration["config"]!.AsObject();
        JsonObject written = configuration[PRIZES]!.AsObject(), prizes = [], pictures = [];
        JsonNode? chosen = configuration[PICTURES];
        foreach (CardSet set in sets)
        {
            prizes[set.Id] = written[$"{set.Number}"]!.DeepClone();
            pictures[set.Id] = chosen?[$"{set.Number}"]?.DeepClone() ?? new JsonObject { ["images"] = new JsonArray() };
        }
        (configuration[PRIZES], configuration[PICTURES]) = (prizes, pictures);
    }
}
