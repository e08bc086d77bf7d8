using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>All items that players can win, get or buy.</summary>
internal sealed class Catalog
{
    public const string GIFT_CLASS = "Gift";
    public const string CHARACTER_CLASS = "CharacterItem";

    /// <summary>The class of treasures on pillars, which hold currencies.</summary>
    public const string TREASURE_CLASS = "PackBundle";

    /// <summary>The fields of the content that hold amounts by currency.</summary>
    private static readonly string[] amountFields = ["virtual_currencies", "max_prizes", "gives", "grand", "again"];
    private static readonly string[] collectableTags = ["Collectable", "Pillar"];

    private readonly Dictionary<string, CatalogItem> byId;
    private readonly CardBook cards;
    private readonly List<string> currencies;

    public Catalog(Content content, TitleData titleData, CardBook cards)
    {
        this.cards = cards;
        currencies = content.Get<NewPlayerFile>("new-player").Currencies;
        CatalogFile file = content.Get<CatalogFile>("catalog");
        string dayClass = titleData.Read<string>("daily_rewards_item_class");
        Items =
        [
            .. file.Collectables.Select(item => Made(item, collectableTags)),
            .. file.Calendar.Select(day => Made(day, dayClass)),
            .. file.Characters.SelectMany(Made),
            .. file.Items.Select(item => Made(item, item.Tags)),
        ];
        if (Items.GroupBy(item => item.ItemId).FirstOrDefault(same => same.Count() > 1) is { } doubled)
            throw new InvalidDataException($"There are two items \"{doubled.Key}\"");
        byId = Items.ToDictionary(item => item.ItemId);
        Calendar = file.Calendar.GroupBy(day => day.Track).ToDictionary(
            track => track.Key,
            track => track.GroupBy(day => day.Bucket).Select(bucket => new CalendarBucket(
                bucket.Key, bucket.Max(day => day.Number), bucket.Max(day => day.AfterDays))).ToArray());
    }

    /// <summary>All items except cards, because each season has its own.</summary>
    public IReadOnlyList<CatalogItem> Items { get; }

    /// <summary>The buckets of the calendar's tracks, in the content's order.</summary>
    public IReadOnlyDictionary<string, CalendarBucket[]> Calendar { get; }

    public CatalogItem this[string id] => Find(id) ?? throw new KeyNotFoundException(FindMissing(id));

    public bool Has(string id) => Find(id) != null;

    /// <summary>Returns an error, with the item that was probably meant, if there is none with this id.</summary>
    public string? FindMissing(string id) => Has(id) ? null : $"There is no item \"{id}\"{Spelling.Suggest(id, byId.Keys)}";

    /// <summary>Returns the item itself and the items in it. The item comes too because a gift or a ticket isn't inside another item.</summary>
    public IEnumerable<CatalogItem> PartsOf(CatalogItem item) => item.Bundle.BundledItems.Select(id => this[id]).Prepend(item);

    /// <summary>
    /// Returns the bundles in an item. Players get only what the item itself names, so their content is lost. Gifts and tickets, which have data,
    /// are no bundles.
    /// </summary>
    public IEnumerable<CatalogItem> LostIn(CatalogItem item) => item.Bundle.BundledItems.Where(Has).Select(id => this[id])
        .Where(part => part.CustomData == null && part.Bundle.BundledItems.Count + part.Bundle.BundledVirtualCurrencies.Count > 0);

    /// <summary>
    /// Whether players get nothing for a prize. Empty items of other classes than <see cref="TREASURE_CLASS"/> are worth something themselves.
    /// </summary>
    public bool HoldsNothing(PrizeBundle prize) => prize.virtual_currencies?.Values.Any(amount => amount > 0) != true
        && (prize.LegacyID() is not { Length: > 0 } id
            || (this[id] is { Bundle: var bundle } item
                && bundle.BundledVirtualCurrencies.Values.All(amount => amount == 0)
                && (bundle.BundledItems.Count == 0 ? item.ItemClass == TREASURE_CLASS : LostIn(item).Count() == bundle.BundledItems.Count)));

    /// <summary>Returns the present of a day on one of the calendar's tracks; null if there is none.</summary>
    public CatalogItem? Day(string bucket, int day) => byId.GetValueOrDefault(DayId(bucket, day));

    /// <summary>Returns a present of the calendar, with its backup.</summary>
    public IPrizeBundleSet WithBackup(CatalogItem day) => new BundleSet
    {
        prize_bundle = new() { bundle_id = day.ItemId },
        backup_prize_bundle = new() { bundle_id = day.ReadData<DayData>().Backup is var backup && Has(backup) ? backup : day.ItemId },
    };

    /// <summary>Returns the error in a prize in a part of the content; null if all prizes can be paid and shown.</summary>
    public string? FindBrokenPrize(JsonNode? node) => node switch
    {
        JsonArray entries => entries.Select(FindBrokenPrize).FirstOrDefault(problem => problem != null),
        JsonObject fields => FindUnreadable(fields) ?? FindUnknownItem(fields) ?? FindUnknownCurrency(fields) ?? FindDoubledCurrency(fields)
            ?? fields.Select(field => FindBrokenPrize(field.Value)).FirstOrDefault(problem => problem != null),
        _ => null
    };

    /// <summary>Returns an error if a currency isn't among those that players start with, because players can't be given any other.</summary>
    public string? FindUnknown(IEnumerable<string> codes) =>
        codes.Except(currencies).FirstOrDefault() is { } code ? $"There is no currency \"{code}\"" : null;

    /// <summary>
    /// Returns the file, or throws when one of the items that it names doesn't exist. Otherwise this would only fail when a player gets the
    /// item.
    /// </summary>
    public T Check<T>(T file, Func<T, IEnumerable<string>> itemsOf) =>
        itemsOf(file).Select(FindMissing).OfType<string>().FirstOrDefault() is { } missing ? throw new InvalidDataException(missing) : file;

    private CatalogItem? Find(string id) => byId.GetValueOrDefault(id) ?? cards.Describe(id);

    /// <summary>Returns an error if a prize can't be read. Most are only read when they are due, and the call would fail each time.</summary>
    private static string? FindUnreadable(JsonObject fields)
    {
        foreach ((string name, JsonNode? value) in fields.Where(field => field.Key.EndsWith("_bundle", StringComparison.Ordinal)))
        {
            try
            {
                value.Deserialize<PrizeBundle?>(Json.Options);
            }
            catch (JsonException exception)
            {
                return $"\"{name}\" is no prize: {exception.Message}";
            }
        }
        return null;
    }

    /// <summary>
    /// Returns an error if the prize's item doesn't exist. Most prizes name it in a "prize_bundle", the places on a contest's board directly.
    /// </summary>
    private string? FindUnknownItem(JsonObject fields)
    {
        string? bundled = fields["prize_bundle"] is JsonObject prize ? new PrizeBundle { bundle_id = (string?)prize["bundle_id"] }.LegacyID() : null;
        string? alone = fields["prize"] is JsonValue item && item.TryGetValue(out string? named) ? named : null;
        return ((string?[])[bundled, alone]).Where(id => !string.IsNullOrEmpty(id)).Select(id => FindMissing(id!)).OfType<string>().FirstOrDefault();
    }

    private string? FindUnknownCurrency(JsonObject fields) => FindUnknown(
    [
        .. amountFields.Select(name => fields[name]).OfType<JsonObject>().SelectMany(amounts => amounts).Select(amount => amount.Key),
        // The season pass saves the first currency of each pair, and pays the second.
        .. (fields["bank_currencies"] as JsonObject ?? []).SelectMany(saved => (string[])[saved.Key, $"{saved.Value}"]),
    ]);

    /// <summary>
    /// Returns an error if a prize names a currency that its item also contains. The game can't show such a prize, nor the event that it
    /// belongs to.
    /// </summary>
    private string? FindDoubledCurrency(JsonObject prize) =>
        prize["virtual_currencies"] is JsonObject beside && prize["bundle_id"]?.ToString() is { } id
        && Find(id)?.Bundle.BundledVirtualCurrencies.Keys.FirstOrDefault(beside.ContainsKey) is { } code
            ? $"\"{code}\" is in \"{id}\" and named beside it" : null;

    private static string DayId(string bucket, int day) => $"daily_{bucket}_{day}";

    private static CatalogItem Made(CatalogFile.Item item, IReadOnlyList<string> tags) =>
        new(item.Id, item.Class, item.Name, item.Data is { } data ? Json.Write(data) : null, tags, new CatalogBundle(item.Contains, item.Grants));

    /// <summary>Makes the item of the character, and the item that grants it.</summary>
    private static IEnumerable<CatalogItem> Made(CatalogFile.Character character) =>
    [
        new(
            character.Id, CHARACTER_CLASS, character.Name,
            Json.Write(new { name = character.Name, Images = new[] { new { id = "currency_sprite", image_address = character.Picture } } }),
            [], new CatalogBundle([], new Dictionary<string, uint>())),
        new($"{character.Id}_bundle", "Character", character.Name, null, [], new CatalogBundle([character.Id], character.Grants)),
    ];

    private static CatalogItem Made(CatalogFile.Day day, string dayClass)
    {
        string data = Json.Write(new DayData([new(day.Track, day.Bucket, day.Number)], day.Backup));
        return new CatalogItem(DayId(day.Bucket, day.Number), dayClass, $"Day {day.Number}", data, [], new CatalogBundle(day.Contains, day.Grants));
    }

    /// <summary>The presents for one round of a track, up to its last day.</summary>
    /// <param name="AfterDays">The days of absence after which it welcomes a player; 0 for those that take turns.</param>
    internal sealed record CalendarBucket(string Name, int Days, int AfterDays);

    private sealed record DayData(List<DayData.Challenge> Challenges, [property: JsonPropertyName("backup_prize_bundle_id")] string Backup)
    {
        internal sealed record Challenge(
            [property: JsonPropertyName("typeId")] string Track, [property: JsonPropertyName("bucket")] string Bucket,
            [property: JsonPropertyName("value")] int Number);
    }
}
