using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>The game's settings by key, each a text that mostly holds JSON.</summary>
public sealed class TitleData
{
    private const string COIN_VALUES = "coins_values_per_level";

    private readonly Dictionary<string, string> texts;

    public TitleData(Content content)
    {
        TitleDataFile file = content.Get<TitleDataFile>("title-data");
        texts = new Dictionary<string, string>(file.Text);
        foreach ((string key, var value) in file.Json)
            texts.Add(key, Json.Write(value));
        foreach ((string key, var value) in file.Quiet)
            texts.TryAdd(key, Json.Write(value));
        Complete(file, content.GetSpare<TitleDataFile>("title-data"));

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
        var coinValues = Enumerable.Range(1, written.Keys.Max()).ToDictionary(level => level, level => TurnCoins.ValueAt(written, level));
        texts[COIN_VALUES] = Json.Write(coinValues);

        // Treasure on a pillar grows with the level as the coins on the gaps do.
        texts.Add("collectable_multiplier", Json.Write(content.Get<CatalogFile>("catalog").Collectables
            .Where(collectable => collectable.Grants.ContainsKey(Currencies.COINS))
            .ToDictionary(collectable => collectable.Id, _ => new Dictionary<string, Dictionary<int, int>> { [Currencies.COINS] = coinValues })));
    }

    public IReadOnlyDictionary<string, string> Texts => texts;

    /// <summary>Settings that the content lacks, or has in another form, so that the server's own count.</summary>
    internal List<string> Borrowed { get; } = [];

    public T Read<T>(string key) => Json.Read<T>(texts[key]);

    /// <summary>Games can't start without some of them, and a copy of the content may be older than they are.</summary>
    private void Complete(TitleDataFile file, TitleDataFile? own)
    {
        foreach ((string key, JsonElement value) in own?.Json ?? [])
        {
            if (file.Json.TryGetValue(key, out JsonElement given) && KindOf(given) == KindOf(value))
                continue;

            texts[key] = Json.Write(value);
            Borrowed.Add(key);
        }
    }

    private static JsonValueKind KindOf(JsonElement value) => value.ValueKind == JsonValueKind.False ? JsonValueKind.True : value.ValueKind;

    /// <summary>The settings as people write them: JSON values, and plain texts.</summary>
    /// <param name="Quiet">JSON values that count where no feature has set them.</param>
    internal sealed record TitleDataFile(Dictionary<string, JsonElement> Json, Dictionary<string, JsonElement> Quiet, Dictionary<string, string> Text);
}
