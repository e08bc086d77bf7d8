using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Reads the configurations of timed events and guessing games, and refuses those that can't be played.</summary>
internal sealed class EventContent(Content content, Prizes prizes)
{
    /// <summary>The field with what later phases of an event have in place of the first one's.</summary>
    internal const string MORE_PHASES = "more_phases";
    private const string MULTIPLIERS = "multipliers";

    /// <summary>The fields in which configurations hold prizes, each with the field of the backup.</summary>
    private static readonly Dictionary<string, string> backups = new()
    {
        ["prize_bundle"] = "backup_prize_bundle",
        ["grand_prize_bundle"] = "backup_grand_prize_bundle",
        ["free_reward_bundle"] = "free_reward_backup_bundle",
        ["premium_reward_bundle"] = "premium_reward_backup_bundle",
    };

    /// <summary>
    /// Reads a configuration. A prize without a backup gets a copy of itself as the backup, without the currencies of events, which can't be
    /// given once these are over.
    /// </summary>
    public JsonObject Read(string name)
    {
        JsonObject configuration = content.Get<JsonObject>(name).DeepClone().AsObject();
        try
        {
            Complete(configuration);
            return configuration;
        }
        catch (Exception exception) when (exception is InvalidDataException or JsonException)
        {
            throw new InvalidDataException($"{name}.json: {exception.Message}", exception);
        }
    }

    /// <summary>
    /// Whether the event is left out because its configuration is broken. Classes that depend on the event then read the server's own
    /// configuration.
    /// </summary>
    public bool IsLeftOut(string name) => content.IsReplaced(name);

    public static GaeBaseServerData ReadBar(JsonNode bar) => bar.Deserialize<GaeBaseServerData>(Json.Options)!;

    /// <exception cref="InvalidDataException">The bar can't work.</exception>
    public GaeBaseServerData ReadCheckedBar(JsonNode bar)
    {
        GaeBaseServerData read = ReadBar(bar);
        BarRules.Check(read, prizes.Multipliers);
        return read;
    }

    /// <summary>Reads the grand prize of an event that names it in its own settings.</summary>
    public static BundleSet ReadGrandPrize(JsonNode config) => new()
    {
        prize_bundle = config["grand_prize_bundle"].Deserialize<PrizeBundle>(Json.Options),
        backup_prize_bundle = config["backup_grand_prize_bundle"].Deserialize<PrizeBundle>(Json.Options),
    };

    /// <param name="isWhole">False for what only replaces single fields: a bar in it is checked by the event, with all its fields.</param>
    private void Complete(JsonNode? node, bool isWhole = true)
    {
        if (node is JsonArray items)
        {
            foreach (JsonNode? item in items)
                Complete(item, isWhole);
        }
        else if (node is JsonObject record)
        {
            foreach ((string name, string backup) in backups)
                if (record[name] is { } prize && !record.ContainsKey(backup))
                    record.Add(backup, MakeBackup(prize));

            foreach ((string key, JsonNode? value) in record.ToList())
            {
                Complete(value, isWhole && key is not (MORE_PHASES or FortuneChase.FAIR));
                if (key.Contains(MULTIPLIERS, StringComparison.Ordinal) && (string?)value is { Length: > 0 } id
                    && !prizes.Multipliers.VCMultipliers.ContainsKey(id))
                    throw new InvalidDataException($"There are no multipliers \"{id}\"");
                if (isWhole && key is ("GaeBase" or "gaeBase"))
                    ReadCheckedBar(value!);
            }
        }
    }

    private static JsonNode MakeBackup(JsonNode prize)
    {
        JsonNode backup = prize.DeepClone();
        if (backup["virtual_currencies"] is JsonObject amounts)
            foreach (string code in amounts.Select(amount => amount.Key).Except(EventPrizes.Always).ToArray())
                amounts.Remove(code);
        return backup;
    }
}
