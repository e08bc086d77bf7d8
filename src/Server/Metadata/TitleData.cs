using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>The game's settings by key. Most are texts that contain JSON.</summary>
public sealed class TitleData
{
    /// <summary>The document with the settings that the player's game got at its start, where they differ from those of other players.</summary>
    private const string GIVEN = "own_settings";

    private const string COIN_VALUES = "coins_values_per_level", LOYALTY = "loyalty_points_enabled";

    /// <summary>The settings with the bets that are paid with energy: the usual ones, and those of a booster.</summary>
    internal const string BOARD_BETS = "bet_per_level_new", BOOSTED_BETS = "bet_mania";

    /// <summary>The setting with the factors of treasures on pillars: by treasure, currency and level.</summary>
    internal const string TREASURES = "collectable_multiplier";

    private const string CHARACTERS = "characters_data", ISLANDS = "islands_info";

    /// <summary>Settings that are made from other files, each with the name of its file. The content can't set them itself.</summary>
    internal static readonly (string Key, string File)[] Made = [(CHARACTERS, "catalog"), (ISLANDS, "islands")];

    /// <summary>Settings that the game or the server needs. If any other one is missing, its feature is off.</summary>
    private static readonly string[] needed =
    [
        "disable_facebook", "update_application", "slot", "gameplay_challenges", BOARD_BETS, BOOSTED_BETS, "rocket_bet_per_level",
        "dice_bet_per_level", "golden_dice_bet_per_level", "partners_bet_per_level", "trail_bet_per_level", "max_energy", "energy_regeneration_time",
        "energy_regeneration_amount", COIN_VALUES, "island", "unlock_config", "tutorial_new_end_values", "daily_rewards_item_class",
        LOYALTY,
    ];

    private readonly Dictionary<string, string> texts;

    public TitleData(Content content, ServerOptions? options = null)
    {
        TitleDataFile file = content.Get<TitleDataFile>("title-data");
        texts = new Dictionary<string, string>(file.Text);
        foreach ((string key, var value) in file.Json)
            texts.Add(key, Json.Write(value));
        foreach ((string key, var value) in file.Quiet)
            texts.TryAdd(key, Json.Write(value));
        if (content.GetSpare<TitleDataFile>("title-data") is { } own)
        {
            Complete(file, own);
            MendPriceOfNames(own);
        }
        if (options is { HasLoyaltyProgram: true })
            texts[LOYALTY] = Json.Write(true);
        Groups = [.. (file.Groups ?? [])
            .Select(group => group with { Json = group.Json.Where(setting => CanDiffer(file, group, setting)).ToDictionary() })];

        texts[CHARACTERS] = Json.Write(content.Get<CatalogFile>("catalog").Characters.ToDictionary(
            character => character.Id,
            character => new
            {
                model_asset_name = character.Model,
                page_asset_name = character.Page,
                card_asset_name = character.Picture,
                images = character.Images.Append(JsonSerializer.SerializeToElement(new { id = "stranger", image_address = character.Picture })),
            }));

        var islands = content.Get<IslandsFile>("islands");
        texts[ISLANDS] = Json.Write(new { last_level = islands.MaxLevel, names = islands.Themes.Select(theme => theme.Name) });

        // The game needs a value for every level, so the gaps are filled.
        var written = Read<Dictionary<int, int>>(COIN_VALUES);
        if (written.Count == 0)
            throw new InvalidDataException($"title-data.json: \"{COIN_VALUES}\" is empty");
        int last = Math.Max(written.Keys.Max(), islands.MaxLevel);
        var coinValues = Enumerable.Range(1, last).ToDictionary(level => level, level => TurnCoins.ValueAt(written, level));
        texts[COIN_VALUES] = Json.Write(coinValues);

        var factors = texts.ContainsKey(TREASURES) ? Read<Dictionary<string, Dictionary<string, Dictionary<int, int>>>>(TREASURES) : [];
        texts[TREASURES] = Json.Write(content.Get<CatalogFile>("catalog").Collectables.ToDictionary(
            treasure => treasure.Id, treasure => FindFactors(treasure, factors.GetValueOrDefault(treasure.Id) ?? [], coinValues)));
    }

    public IReadOnlyDictionary<string, string> Texts => texts;

    /// <summary>Groups of players for whom some settings or prizes differ.</summary>
    internal IReadOnlyList<SettingsGroup> Groups { get; }

    /// <summary>Needed settings that are missing from the content or have the wrong type. The server's own values replace them.</summary>
    internal List<string> Borrowed { get; } = [];

    /// <summary>Whether the content's price for another name can't be paid. The server's own price replaces it.</summary>
    internal bool IsPriceOfNamesBorrowed { get; private set; }

    /// <summary>Settings of groups that must be the same for all players, each with its group.</summary>
    internal List<string> LeftOut { get; } = [];

    /// <exception cref="InvalidDataException">The setting has another form.</exception>
    public T Read<T>(string key)
    {
        try
        {
            return Json.Read<T>(texts[key]);
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"title-data.json, {key}: {exception.Message}", exception);
        }
    }

    /// <summary>
    /// Returns the settings that differ for this player until their game's next start. If several groups change the same one, the last group's
    /// value is used.
    /// </summary>
    internal Dictionary<string, string> GiveOwn(PlayerSession player)
    {
        var own = new Dictionary<string, string>();
        foreach ((string key, JsonElement value) in Groups.Where(group => group.Has(player)).SelectMany(group => group.Json))
            own[key] = Json.Write(value);
        if (own.Count > 0 || GivenTo(player).Count > 0)
            player.Write(GIVEN, own);
        return own;
    }

    /// <summary>Whether the player's game has that setting, and in it "enabled": false.</summary>
    internal bool IsSwitchedOff(PlayerSession player, string key) =>
        (GivenTo(player).GetValueOrDefault(key) ?? texts.GetValueOrDefault(key)) is { } text
        && (JsonNode.Parse(text) as JsonObject)?["enabled"]?.GetValueKind() == JsonValueKind.False;

    private static Dictionary<string, string> GivenTo(PlayerSession player) => player.See<Dictionary<string, string>>(GIVEN) ?? [];

    /// <summary>
    /// Returns a treasure's factors for all levels, by currency. Coins grow like those of the gaps, unless the content has factors for them.
    /// </summary>
    private static Dictionary<string, Dictionary<int, int>> FindFactors(
        CatalogFile.Item treasure, Dictionary<string, Dictionary<int, int>> written, Dictionary<int, int> coinValues)
    {
        var factors = written.Where(table => table.Value.Count > 0)
            .ToDictionary(table => table.Key, table => coinValues.Keys.ToDictionary(level => level, level => TurnCoins.ValueAt(table.Value, level)));
        if (treasure.Grants.ContainsKey(Currencies.COINS))
            factors.TryAdd(Currencies.COINS, coinValues);
        return factors;
    }

    /// <summary>
    /// Whether a group may change this setting. The server uses some settings itself, for all players alike; a game with other values would
    /// compute other amounts.
    /// </summary>
    private bool CanDiffer(TitleDataFile file, SettingsGroup group, KeyValuePair<string, JsonElement> setting)
    {
        bool isKnown = file.Json.TryGetValue(setting.Key, out JsonElement usual) || file.Quiet.TryGetValue(setting.Key, out usual);
        if (isKnown && KindOf(usual) == KindOf(setting.Value) && setting.Key is not (Profiles.RULES or IslandRush.SETTINGS or TREASURES)
            && !needed.Contains(setting.Key) && !IsTableOfBets(setting.Key, Json.Write(usual)))
            return true;

        LeftOut.Add($"{group.Id}: \"{setting.Key}\"");
        return false;
    }

    /// <summary>Whether a table of bets has some for all its levels, and none below 1. Other settings need none.</summary>
    internal static bool HasBets(string key, string value)
    {
        if (!IsTableOfBets(key, value))
            return true;

        try
        {
            return Json.Read<BetConfig>(value).LevelGroupBets is { Count: > 0 } groups
                && groups.TrueForAll(group => group.PossibleBets.Count > 0 && group.PossibleBets.TrueForAll(bet => bet.BetNumber > 0));
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private static bool IsTableOfBets(string key, string value) =>
        key.Contains("bet_per_level", StringComparison.Ordinal) || value.Contains("levelGroupBets", StringComparison.Ordinal);

    /// <summary>
    /// Adds needed settings from the server's own content. A copy of the content may be older than these settings, or have broken bets for an event.
    /// </summary>
    private void Complete(TitleDataFile file, TitleDataFile own)
    {
        foreach (string key in needed)
        {
            JsonElement value = own.Json[key];
            if (file.Json.TryGetValue(key, out JsonElement given) && KindOf(given) == KindOf(value)
                && (key == BOARD_BETS || HasBets(key, texts[key])))
                continue;

            texts[key] = Json.Write(value);
            Borrowed.Add(key);
        }
    }

    private void MendPriceOfNames(TitleDataFile own)
    {
        if (!texts.TryGetValue(Profiles.RULES, out string? text) || Read<ProfileRules>(Profiles.RULES).HasPrice)
            return;

        ProfileRules usual = own.Json[Profiles.RULES].Deserialize<ProfileRules>(Json.Options)!;
        JsonNode rules = JsonNode.Parse(text, new JsonNodeOptions { PropertyNameCaseInsensitive = true })!;
        (rules["price"], rules["currencyCode"]) = (usual.Price, usual.CurrencyCode);
        texts[Profiles.RULES] = rules.ToJsonString(Json.Options);
        IsPriceOfNamesBorrowed = true;
    }

    private static JsonValueKind KindOf(JsonElement value) => value.ValueKind == JsonValueKind.False ? JsonValueKind.True : value.ValueKind;

    /// <summary>The file with the settings: JSON values, and plain texts.</summary>
    /// <param name="Quiet">JSON values that apply unless a feature sets them.</param>
    /// <param name="Groups">Groups of players for whom some of the JSON values differ.</param>
    internal sealed record TitleDataFile(
        Dictionary<string, JsonElement> Json, Dictionary<string, JsonElement> Quiet, Dictionary<string, string> Text,
        List<SettingsGroup>? Groups = null)
    {
        public bool Has(string key) => Json.ContainsKey(key) || Quiet.ContainsKey(key) || Text.ContainsKey(key);
    }
}
