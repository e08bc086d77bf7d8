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
        attack.GetProperty(attack.GetProperty("has_sheild").GetBoolean() ? "fail_prize" : "success_prize").GetInt32();

    private static int LootOfSteal(JsonElement steal)
    {
        int loot = steal.GetProperty("minimum_prize").GetInt32();
        foreach (JsonElement box in steal.GetProperty("turns").EnumerateArray())
        {
            string? found = box.GetProperty("id").GetString();
            if (found == JACKPOT)
                return steal.GetProperty("potential_prize").GetInt32();
            if (found != EMPTY)
                break;

            loot += box.GetProperty("prize").GetInt32();
        }

        return loot;
    }
}
