using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Everything that can be won, given or bought.</summary>
internal sealed class Catalog
{
    public const string GIFT_CLASS = "Gift";
    public const string CHARACTER_CLASS = "CharacterItem";

    /// <summary>Currencies on a pillar.</summary>
    public const string TREASURE_CLASS = "PackBundle";

    /// <summary>The fields in which the content writes amounts by currency.</summary>
    private static readonly string[] AMOUNTS = ["virtual_currencies", "max_prizes", "gives", "grand", "again"];
    private static readonly string[] COLLECTABLE_TAGS = ["Collectable", "Pillar"];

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
            .. file.Collectables.Select(item => Made(item, COLLECTABLE_TAGS)),
            .. file.Calendar.Select(day => Made(day, dayClass)),
            .. file.Characters.SelectMany(Made),
            .. file.Items.Select(item => Made(item, item.Tags)),
        ];
        byId = Items.ToDictionary(item => item.ItemId);
        Calendar = file.Calendar.GroupBy(day => day.Track).ToDictionary(
            track => track.Key,
            track => track.GroupBy(day => day.Bucket).Select(bucket => new CalendarBucket(bucket.Key, bucket.Max(day => day.Number))).ToArray());
    }

    /// <summary>All items except cards, because each season has its own.</summary>
    public IReadOnlyList<CatalogItem> Items { get; }

    /// <summary>The buckets of the calendar's tracks, in the content's order.</summary>
    public IReadOnlyDictionary<string, CalendarBucket[]> Calendar { get; }

    public CatalogItem this[string id] => Find(id) ?? throw new KeyNotFoundException($"There is no item {id}");

    public bool Has(string id) => Find(id) != null;

    /// <summary>What the item holds besides currencies, and the item itself: a gift or a ticket needs no other item around it.</summary>
    public IEnumerable<CatalogItem> PartsOf(CatalogItem item) => item.Bundle.BundledItems.Select(id => this[id]).Prepend(item);

    /// <summary>The present of a day on one of the calendar's tracks, if there is one.</summary>
    public CatalogItem? Day(string bucket, int day) => byId.GetValueOrDefault(DayId(bucket, day));

    /// <summary>A present of the calendar together with what is given in its place.</summary>
    public IPrizeBundleSet WithBackup(CatalogItem day) => new BundleSet
    {
        prize_bundle = new() { bundle_id = day.ItemId },
        backup_prize_bundle = new() { bundle_id = Json.Read<DayData>(day.CustomData!).Backup is var backup && Has(backup) ? backup : day.ItemId },
    };

    /// <summary>What is wrong with a prize in a part of the content; null if all can be paid and shown.</summary>
    public string? FindBrokenPrize(JsonNode? node) => node switch
    {
        JsonArray entries => entries.Select(FindBrokenPrize).FirstOrDefault(problem => problem != null),
        JsonObject fields => FindUnknownItem(fields) ?? FindUnknownCurrency(fields) ?? FindDoubledCurrency(fields)
            ?? fields.Select(field => FindBrokenPrize(field.Value)).FirstOrDefault(problem => problem != null),
        _ => null
    };

    /// <summary>Players can only be given currencies that they have had from the beginning.</summary>
    public string? FindUnknown(IEnumerable<string> codes) => codes.Except(currencies).FirstOrDefault() is { } code ? $"There is no currency \"{code}\"" : null;

    /// <summary>Returns the file, or throws when one of the items that it names doesn't exist: players would only find that later.</summary>
    public T Check<T>(T file, Func<T, IEnumerable<string>> itemsOf) =>
        itemsOf(file).FirstOrDefault(id => !Has(id)) is { } unknown ? throw new InvalidDataException($"There is no item \"{unknown}\"") : file;

    private CatalogItem? Find(string id) => byId.GetValueOrDefault(id) ?? cards.Describe(id);

    /// <summary>A prize names its item in a bundle, or the place on a board names it alone.</summary>
    private string? FindUnknownItem(JsonObject fields)
    {
        string? bundled = fields["prize_bundle"] is JsonObject prize ? new PrizeBundle { bundle_id = (string?)prize["bundle_id"] }.LegacyID() : null;
        string? alone = fields["prize"] is JsonValue item && item.TryGetValue(out string? named) ? named : null;
        return ((string?[])[bundled, alone]).FirstOrDefault(id => !string.IsNullOrEmpty(id) && !Has(id)) is { } unknown
            ? $"There is no item \"{unknown}\"" : null;
    }

    private string? FindUnknownCurrency(JsonObject fields) => FindUnknown(
    [
        .. AMOUNTS.Select(name => fields[name]).OfType<JsonObject>().SelectMany(amounts => amounts).Select(amount => amount.Key),
        // A season pass saves in the first of each pair, and pays the second.
        .. (fields["bank_currencies"] as JsonObject ?? []).SelectMany(saved => (string[])[saved.Key, $"{saved.Value}"]),
    ]);

    /// <summary>Games can't show a prize whose item brings a currency that is also named beside it, nor the event that it belongs to.</summary>
    private string? FindDoubledCurrency(JsonObject prize) =>
        prize["virtual_currencies"] is JsonObject beside && prize["bundle_id"]?.ToString() is { } id
        && Find(id)?.Bundle.BundledVirtualCurrencies.Keys.FirstOrDefault(beside.ContainsKey) is { } code
            ? $"\"{code}\" is in \"{id}\" and named beside it" : null;

    private static string DayId(string bucket, int day) => $"daily_{bucket}_{day}";

    private static CatalogItem Made(CatalogFile.Item item, IReadOnlyList<string> tags) =>
        new(item.Id, item.Class, item.Name, item.Data is { } data ? Json.Write(data) : null, tags, new CatalogBundle(item.Contains, item.Grants));

    /// <summary>The character, and what grants it.</summary>
    private static IEnumerable<CatalogItem> Made(CatalogFile.Character character) =>
    [
        new(character.Id, CHARACTER_CLASS, character.Name, Json.Write(new { name = character.Name }), [], new CatalogBundle([], new Dictionary<string, uint>())),
        new($"{character.Id}_bundle", "Character", character.Name, null, [], new CatalogBundle([character.Id], character.Grants)),
    ];

    private static CatalogItem Made(CatalogFile.Day day, string dayClass)
    {
        string data = Json.Write(new DayData([new(day.Track, day.Bucket, day.Number)], day.Backup));
        return new CatalogItem(DayId(day.Bucket, day.Number), dayClass, $"Day {day.Number}", data, [], new CatalogBundle(day.Contains, day.Grants));
    }

    /// <summary>The presents for one round of a track, up to its last day.</summary>
    internal sealed record CalendarBucket(string Name, int Days);

    private sealed record DayData(List<DayData.Challenge> Challenges, [property: JsonPropertyName("backup_prize_bundle_id")] string Backup)
    {
        internal sealed record Challenge(
            [property: JsonPropertyName("typeId")] string Track, [property: JsonPropertyName("bucket")] string Bucket,
            [property: JsonPropertyName("value")] int Number);
    }
}
