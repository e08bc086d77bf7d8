using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Names and descriptions of boosters, with the values from the server.</summary>
internal static class BoosterWords
{
    /// <param name="booster">See <see cref="GameBoosterDataWrapper.ConvertToDictionary"/>. Empty when the player doesn't have the booster.</param>
    public static string Name(string id, IReadOnlyDictionary<string, object?> booster) => id switch
    {
        BoosterIds.BarBreaker => FindMultiplier(booster) is { } times ? $"{Multiply(times)} points" : "More points",
        BoosterIds.StealCraze => FindMultiplier(booster) is { } times ? $"{Multiply(times)} loot" : "More loot",
        BoosterIds.IslandBoom => "Cheap houses",
        _ => "Higher bets",
    };

    public static string Explain(string id, IReadOnlyDictionary<string, object?> booster) => id switch
    {
        BoosterIds.BarBreaker => $"Everything brings {Count(booster)} points to the bar.",
        BoosterIds.StealCraze => $"Each steal brings {Count(booster)} coins home.",
        BoosterIds.IslandBoom => booster.GetValueOrDefault("discount") is float share
            ? string.Create(CultureInfo.InvariantCulture, $"Building and repairing costs {share * 100f:0.#}% less.")
            : "Building and repairing costs less.",
        _ => "Higher bets are open, even with little energy.",
    };

    private static int? FindMultiplier(IReadOnlyDictionary<string, object?> booster) => booster.GetValueOrDefault("multiplier") as int?;

    private static string Multiply(int times) => times switch
    {
        2 => "Double",
        3 => "Triple",
        _ => string.Create(CultureInfo.InvariantCulture, $"{times}x"),
    };

    private static string Count(IReadOnlyDictionary<string, object?> booster) => FindMultiplier(booster) switch
    {
        null => "more",
        2 => "twice as many",
        { } times => string.Create(CultureInfo.InvariantCulture, $"{times} times as many"),
    };
}
