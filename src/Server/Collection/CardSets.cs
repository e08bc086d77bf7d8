using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>Puts the ids of a run's sets into its configuration, where people write their numbers.</summary>
internal static class CardSets
{
    private const string PRIZES = "set_prizes", PICTURES = "sets_data";

    public static void Describe(JsonObject configuration, IEnumerable<CardSet> sets)
    {
        JsonObject written = configuration[PRIZES]!.AsObject(), prizes = [], pictures = [];
        foreach (CardSet set in sets)
        {
            prizes[set.Id] = written[$"{set.Number}"]!.DeepClone();
            pictures[set.Id] = new JsonObject { ["images"] = new JsonArray() };
        }
        (configuration[PRIZES], configuration[PICTURES]) = (prizes, pictures);
    }
}
