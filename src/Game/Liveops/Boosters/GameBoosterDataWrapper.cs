namespace Kestrane.Tolvik;

/// <summary>The player's boosters by kind, including expired ones.</summary>
public sealed class GameBoosterDataWrapper
{
    public const string MULTIPLIER_BOOSTER = "Multiplier", DISCOUNT_BOOSTER = "Discount", CONFIGOVERRIDE_BOOSTER = "ConfigOverride";

    /// <summary>The boosters with a badge on the board. The others are shown by the feature that they affect.</summary>
    private static readonly string[] boostersWithBadge = [BoosterIds.StealCraze, BoosterIds.IslandBoom];

    public static IReadOnlyList<string> boosterTypes { get; } = [MULTIPLIER_BOOSTER, DISCOUNT_BOOSTER, CONFIGOVERRIDE_BOOSTER];

    public List<GameBoosterData<MultiplierBooster>> multiplierBoosters { get; set; } = [];
    public List<GameBoosterData<DiscountBooster>> discountBoosters { get; set; } = [];
    public List<GameBoosterData<ConfigOverrideBooster>> configOverrideBoosters { get; set; } = [];

    /// <summary>An entry for each booster, in the order of <see cref="BoosterIds"/>. It is empty when the player doesn't have the booster.</summary>
    public List<Dictionary<string, object?>> GetDataWrapperDictionary(DateTime serverTime) =>
        [.. BoosterIds.GetAll().Select(name => ConvertToDictionary(serverTime, name))];

    /// <summary>
    /// The values for views and effects: "seconds_remaining", "duration", "time_activated", "booster_name", "booster_type", "show_badge",
    /// "dynamicImages", and "multiplier", "discount" (0.25 for 25 percent) or "config".
    /// </summary>
    public Dictionary<string, object?> ConvertToDictionary(DateTime serverTime, string boosterName) => boosterName switch
    {
        BoosterIds.BarBreaker or BoosterIds.StealCraze => Find(multiplierBoosters, boosterName, serverTime),
        BoosterIds.IslandBoom => Find(discountBoosters, boosterName, serverTime),
        BoosterIds.BetMania => Find(configOverrideBoosters, boosterName, serverTime),
        _ => [],
    };

    private static Dictionary<string, object?> Find<T>(List<GameBoosterData<T>> boosters, string name, DateTime serverTime)
        where T : BoosterData
    {
        if (boosters.Find(booster => booster.BoosterName == name) is not { } found)
            return [];

        return new(found.CustomData.ConvertToDictionary(serverTime))
        {
            ["booster_name"] = name,
            ["booster_type"] = found.BoosterType,
            ["show_badge"] = boostersWithBadge.Contains(name),
        };
    }
}
