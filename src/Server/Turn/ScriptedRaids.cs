using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>The raids of a tutorial. The game plays them by itself, so the server only counts their coins.</summary>
internal sealed record ScriptedRaids(
    [property: JsonPropertyName("attacks")] List<JsonElement> Attacks, [property: JsonPropertyName("steals")] List<JsonElement> Steals)
{
    private const string EMPTY = "steal_empty", JACKPOT = "steal_jackpot";

    /// <summary>Returns the coins of a raid for a bet of 1.</summary>
    /// <param name="number">The raid's index among those of its kind, from 0.</param>
    public int LootOf(string raid, int number) => raid == OutcomeIds.ATTACK ? LootOfAttack(Attacks[number]) : LootOfSteal(Steals[number]);

    /// <exception cref="InvalidDataException">The steps name more raids than there are. No player would get past the first missing one.</exception>
    /// <returns>The coins of all raids for a bet of 1.</returns>
    public int Check(IEnumerable<ValidatedTutorialFile.Step> steps)
    {
        ILookup<string, Outcome> named = steps.SelectMany(step => step.Outcomes).ToLookup(outcome => outcome.Id);
        foreach ((string raid, int written) in new[] { (OutcomeIds.ATTACK, Attacks.Count), (OutcomeIds.STEAL, Steals.Count) })
            if (named[raid].Count() > written)
                throw new InvalidDataException($"The steps name {named[raid].Count()} times \"{raid}\", but there are only {written}");

        return LootOfAll();
    }

    private int LootOfAll() => Attacks.Sum(LootOfAttack) + Steals.Sum(LootOfSteal);

    private static int LootOfAttack(JsonElement attack) =>
        Read<int>(attack, Read<bool>(attack, "has_sheild") ? "fail_prize" : "success_prize");

    private static int LootOfSteal(JsonElement steal)
    {
        int loot = Read<int>(steal, "minimum_prize");
        foreach (JsonElement box in steal.GetProperty("turns").EnumerateArray())
        {
            string? found = box.GetProperty("id").GetString();
            if (found == JACKPOT)
                return Read<int>(steal, "potential_prize");
            if (found != EMPTY)
                break;

            loot += Read<int>(box, "prize");
        }

        return loot;
    }

    /// <summary>Reads a number or a boolean, which may be written as text.</summary>
    private static T Read<T>(JsonElement record, string name) => record.TryGetProperty(name, out JsonElement value)
        ? JsonSerializer.Deserialize<T>(value.ToString().ToLowerInvariant())!
        : throw new InvalidDataException($"A scripted raid lacks \"{name}\"");
}
