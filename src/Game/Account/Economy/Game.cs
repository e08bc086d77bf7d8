using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>The economy's settings from the server.</summary>
public sealed partial class Game
{
    private static readonly string[] keys =
        ["max_energy", "energy_regeneration_time", "energy_regeneration_amount", "coins_values_per_level"];

    private readonly TitleData titleData;
    private readonly Preferences preferences;
    private Dictionary<int, int> coinValuePerLevel = [];

    public Game(TitleData titleData, Preferences preferences)
    {
        this.titleData = titleData;
        this.preferences = preferences;
    }

    /// <summary>The number of steps up to which steps regenerate.</summary>
    public int maxEnergy { get; private set; }

    /// <summary>Seconds until the next steps are given.</summary>
    public int energyRegenrationTime { get; private set; }

    /// <summary>The number of steps given each time.</summary>
    public int energyRegenerationAmount { get; private set; }

    /// <summary>Reads the settings. Throws when one is missing.</summary>
    public void Init()
    {
        Dictionary<string, string> values = titleData.GetValues(keys);
        maxEnergy = Json.Read<int>(values[keys[0]]);
        energyRegenrationTime = Json.Read<int>(values[keys[1]]);
        energyRegenerationAmount = Json.Read<int>(values[keys[2]]);
        coinValuePerLevel = Json.Read<Dictionary<int, int>>(values[keys[3]]) ?? [];
    }

    public int MaxEnergy() => maxEnergy;
    public int EnergyRegenrationTime() => energyRegenrationTime;
    public int EnergyRegenerationAmount() => energyRegenerationAmount;

    /// <summary>Coins for one unit of a turn's prize.</summary>
    public int GetCoinLevelValue(int level) => TurnCoins.ValueAt(coinValuePerLevel, level);
}
