using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Explains prizes that aren't currencies.</summary>
internal static class PrizeWords
{
    private static readonly Dictionary<string, string> boosters = new()
    {
        ["BarBreaker"] = "More points for the bar, for {0} minutes",
        ["StealCraze"] = "More coins from each steal, for {0} minutes",
        ["IslandBoom"] = "Building costs less, for {0} minutes",
        ["BetMania"] = "Higher bets, for {0} minutes",
    };

    private static readonly Dictionary<string, string> games = new()
    {
        ["guessing"] = "A game with hats: guess, and win more",
        ["flipacoin"] = "Sprout or sun: guess, and win more",
    };

    /// <summary>The explanation for a prize's tooltip; null for prizes that need none.</summary>
    /// <param name="value">The prize in the form that panels use.</param>
    public static Dictionary<string, object?>? Describe(object? value)
    {
        if (value is not IReadOnlyDictionary<string, object?> prize || FindWords(prize) is not { } words)
            return null;

        return new(prize) { [Tooltip.WORDS] = words };
    }

    /// <summary>The explanation below the only prize of a popup; empty for prizes that need none.</summary>
    public static string FindForOnly(IReadOnlyDictionary<string, object?> prizes) =>
        prizes.Count == 1 && prizes.Values.First() is IReadOnlyDictionary<string, object?> prize ? FindWords(prize) ?? "" : "";

    private static string? FindWords(IReadOnlyDictionary<string, object?> prize)
    {
        if (prize.GetValueOrDefault("prizes") is IReadOnlyDictionary<string, object?> { Count: > 0 })
            return "";
        if (prize.TryGetValue("BoosterName", out object? booster))
            return string.Format(
                CultureInfo.InvariantCulture, boosters.GetValueOrDefault($"{booster}", "Helps you for {0} minutes"), prize.GetValueOrDefault("text"));
        if (prize.TryGetValue("MiniGameType", out object? game))
            return games.GetValueOrDefault($"{game}", "A game to win more in");
        if (prize.ContainsKey("PromotionGameType"))
            return "A spin of the lucky wheel";
        if (prize.ContainsKey("PackId"))
            return prize.GetValueOrDefault("Weight") is > 0 and int cards
                ? $"{cards} {(cards == 1 ? "card" : "cards")} for your album" : "Cards for your album";
        return prize.ContainsKey("image_index") ? "Open it and see!" : null;
    }
}
