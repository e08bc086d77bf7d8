using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>The game's settings by key, each a text that mostly holds JSON.</summary>
public sealed class TitleData
{
    private const string COIN_VALUES = "coins_values_per_level";

    /// <summary>Games or the server can't do without these. Any other setting that is missing switches its feature off.</summary>
    private static readonly string[] NEEDED =
    [
        "disable_facebook", "update_application", "slot", "gameplay_challenges", "bet_per_level_new", "bet_mania", "rocket_bet_per_level",
        "dice_bet_per_level", "golden_dice_bet_per_level", "partners_bet_per_level", "trail_bet_per_level", "max_energy", "energy_regeneration_time",
        "energy_regeneration_amount", COIN_VALUES, "island", "unlock_config", "tutorial_new_end_values", "daily_rewards_item_class",
        "loyalty_points_enabled",
    ];

    private readonly Dictionary<string, string> texts;
    private readonly List<SettingsGroup> groups;

    public TitleData(Content content)
    {
        TitleDataFile file = content.Get<TitleDataFile>("title-data");
        texts = new Dictionary<string, string>(file.Text);
        foreach ((string key, var value) in file.Json)
            texts.Add(key, Json.Write(value));
        foreach ((string key, var value) in file.Quiet)
            texts.TryAdd(key, Json.Write(value));
        if (content.GetSpare<TitleDataFile>("title-data") is { } own)
            Complete(file, own);
        groups = [.. (file.Groups ?? []).Select(group => group with { Json = group.Json.Where(setting => CanDiffer(file, group, setting)).ToDictionary() })];

        texts.Add("characters_data", Json.Write(content.Get<CatalogFile>("catalog").Characters.ToDictionary(
            character => character.Id,
            character => new
            {
                model_asset_name = character.Model,
                page_asset_name = character.Page,
                card_asset_name = character.Picture,
                images = character.Images.Append(JsonSerializer.SerializeToElement(new { id = "stranger", image_address = character.Picture })),
            })));

        // The game looks up a value for every level, so the gaps are filled.
        var written = Read<Dictionary<int, int>>(COIN_VALUES);
        int last = Math.Max(written.Keys.Max(), content.Get<IslandsFile>("islands").MaxLevel);
        var coinValues = Enumerable.Range(1, last).ToDictionary(level => level, level => TurnCoins.ValueAt(written, level));
        texts[COIN_VALUES] = Json.Write(coinValues);

        // Treasure on a pillar grows with the level as the coins on the gaps do.
        texts.Add("collectable_multiplier", Json.Write(content.Get<CatalogFile>("catalog").Collectables
            .Where(collectable => collectable.Grants.ContainsKey(Currencies.COINS))
            .ToDictionary(collectable => collectable.Id, _ => new Dictionary<string, Dictionary<int, int>> { [Currencies.COINS] = coinValues })));
    }

    public IReadOnlyDictionary<string, string> Texts => texts;

    /// <summary>Needed settings that the content lacks, or has in another form. The server's own count in their place.</summary>
    internal List<string> Borrowed { get; } = [];

    /// <summary>Settings of groups that can't be different for some players, each with its group.</summary>
    internal List<string> LeftOut { get; } = [];

    public T Read<T>(string key) => Json.Read<T>(texts[key]);

    /// <summary>What is different for this player. Where several groups set the same, the last one counts.</summary>
    internal Dictionary<string, string> FindOwn(PlayerSession player)
    {
        var own = new Dictionary<string, string>();
        foreach ((string key, JsonElement value) in groups.Where(group => group.Has(player)).SelectMany(group => group.Json))
            own[key] = Json.Write(value);
        return own;
    }

    /// <summary>The server itself goes by some settings, for all players alike: a game with others would count differently.</summary>
    private bool CanDiffer(TitleDataFile file, SettingsGroup group, KeyValuePair<string, JsonElement> setting)
    {
        bool isKnown = file.Json.TryGetValue(setting.Key, out JsonElement usual) || file.Quiet.TryGetValue(setting.Key, out usual);
        if (isKnown && KindOf(usual) == KindOf(setting.Value) && setting.Key != Profiles.RULES && !NEEDED.Contains(setting.Key))
            return true;

        LeftOut.Add($"{group.Id}: \"{setting.Key}\"");
        return false;
    }

    /// <summary>A copy of the content may be older than some settings.</summary>
    private void Complete(TitleDataFile file, TitleDataFile own)
    {
        foreach (string key in NEEDED)
        {
            JsonElement value = own.Json[key];
            if (file.Json.TryGetValue(key, out JsonElement given) && KindOf(given) == KindOf(value))
                continue;

            texts[key] = Json.Write(value);
            Borrowed.Add(key);
        }
    }

    private static JsonValueKind KindOf(JsonElement value) => value.ValueKind == JsonValueKind.False ? JsonValueKind.True : value.ValueKind;

    /// <summary>The settings as people write them: JSON values, and plain texts.</summary>
    /// <param name="Quiet">JSON values that count where no feature has set them.</param>
    /// <param name="Groups">Players for whom some of the JSON values are different.</param>
    internal sealed record TitleDataFile(
        Dictionary<string, JsonElement> Json, Dictionary<string, JsonElement> Quiet, Dictionary<string, string> Text, List<SettingsGroup>? Groups = null);
}
