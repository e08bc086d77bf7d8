/*
 * Predicts the balances that the server should arrive at, for tests to compare. Of reads the
 * starting amounts and the static metadata once; after that, Play takes each bet and Win adds what
 * was found, both changing Amounts in place. Balances that a test changes on the server after Of
 * don't show up here.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>Keeps a player's bank as the game does: from the settings and the catalog that it was sent, without asking the server.</summary>
public sealed class MirroredBank
{
    private readonly Dictionary<string, int> coinValues;
    private readonly Dictionary<string, Dictionary<string, Dictionary<string, long>>> multipliers;
    private readonly Dictionary<string, Dictionary<string, long>> treasures;

    private MirroredBank(Dictionary<string, long> amounts, JsonElement metadata)
    {
        Amounts = amounts;
        JsonElement titleData = metadata.GetProperty("title_data");
        coinValues = Setting<Dictionary<string, int>>(titleData, "coins_values_per_level");
        multipliers = Setting<Dictionary<string, Dictionary<string, Dictionary<string, long>>>>(titleData, "collectable_multiplier");
        treasures = metadata.GetProperty("catalog").EnumerateArray().ToDictionary(
            item => item.GetProperty("ItemId").GetString()!,
            item => item.GetProperty("Bundle").GetProperty("BundledVirtualCurrencies").Deserialize<Dictionary<string, long>>()!);
    }

    public Dictionary<string, long> Amounts { get; }

    public static async Task<MirroredBank> Of(TestPlayer player) =>
        new(await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency"), await player.Call<JsonElement>("GetStaticMetadata"));

    public void Play(int bet, string steps = "ST") => Amounts[steps] -= bet;

    public void Win(int gapCoins, string treasure, int bet, int level)
    {
        // The cast makes the whole product a long. With 5 gap coins, a coin value of 2 and a bet
        // of 3, it adds 30.
        Amounts["CN"] += (long)gapCoins * coinValues[level.ToString()] * bet;
        // A raid isn't in the list of treasures: it pays when it's played.
        foreach ((string code, long amount) in treasures.GetValueOrDefault(treasure) ?? [])
        {
            // A treasure or currency without multipliers counts once, but one that has them must
            // list the level, or the lookup throws.
            long factor = multipliers.GetValueOrDefault(treasure)?.GetValueOrDefault(code)?[level.ToString()] ?? 1;
            // Shields go in one by one up to 3, and the rest become steps: with 2 shields, winning
            // two adds one shield and one step.
            for (long i = 0; code == "SH" && i < amount * bet; i++)
                Amounts[Amounts["SH"] < 3 ? "SH" : "ST"]++;
            if (code != "SH")
                Amounts[code] += amount * factor * bet;
        }
    }

    /// <summary>
    /// Each setting is a string that holds JSON itself, so it is parsed a second time.
    /// </summary>
    private static T Setting<T>(JsonElement titleData, string key) => JsonSerializer.Deserialize<T>(titleData.GetProperty(key).GetString()!)!;
}
