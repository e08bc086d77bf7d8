/*
 * Builds a Collectable for each catalog item that has the tag or belongs to a card class, and
 * finds them by id or by card. FetchAll fills the table, and until then lookups find nothing. The
 * handlers are one dictionary that all collectables share and read only when asked whether they
 * are available, so handlers may also be added after FetchAll.
 */
using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>Everything that pillars can hold, except for other players' islands.</summary>
public sealed class Collectables : IBucketItemProvider
{
    public const string Tag = "Collectable";
    public const string MULTIPLIER_ID = "collectable_multiplier";

    /// <summary>Cards always lie on pillars, whatever their tags are.</summary>
    private static readonly string[] cardBundles = [nameof(CollectableType.CardBundle_seasonal), nameof(CollectableType.CardBundle_midchase)];

    private readonly TitleData titleData;
    private readonly Dictionary<string, Collectable> collectables = [];
    private readonly Dictionary<string, IBucketItemHandler> handlers = [];

    public Collectables(TitleData titleData) => this.titleData = titleData;

    public IReadOnlyList<string> ItemTypes { get; } = [nameof(CollectableType.PackBundle), .. cardBundles];

    /// <summary>
    /// An item id can have only one handler: Add throws on a second one.
    /// </summary>
    public void AddHandler(IBucketItemHandler handler) => handlers.Add(handler.BucketItemId, handler);

    public void AddHandlers(IBucketItemHandler handler)
    {
        foreach (string id in handler.BucketItemIds)
            handlers.Add(id, handler);
    }

    /// <summary>Call this when the catalog and the settings are loaded.</summary>
    public void FetchAll(Catalog catalog)
    {
        // Ordered by item id, currency code and level. An item without an entry gets null, and its
        // amounts are then multiplied by 1.
        var multipliers = Json.Read<Dictionary<string, Dictionary<string, Dictionary<int, int>>>>(
            titleData.GetValues([MULTIPLIER_ID])[MULTIPLIER_ID]) ?? [];

        foreach (CatalogItem item in catalog.Items.Where(item => item.Tags.Contains(Tag) || cardBundles.Contains(item.ItemClass)))
        {
            // Caught per item, so one bad entry doesn't stop the rest. An item class missing from
            // CollectableType makes Enum.Parse throw an ArgumentException.
            try
            {
                // If an id occurs twice, the later item replaces the earlier one.
                collectables[item.ItemId!] = new Collectable(item, handlers, multipliers.GetValueOrDefault(item.ItemId!));
            }
            catch (Exception failure) when (failure is ArgumentException or JsonException)
            {
                // The server may have treasures that this version of the game doesn't know.
                catalog.Report($"The treasure \"{item.ItemId}\" can't be read", failure);
            }
        }
    }

    public Collectable? ById(string id) => collectables.GetValueOrDefault(id);

    /// <summary>The collectable that contains the card.</summary>
    public Collectable? OfCard(string cardId) => collectables.Values.FirstOrDefault(treasure => treasure.CardId == cardId);

    /// <summary>
    /// An unknown id gives a failed task, whereas ById returns null.
    /// </summary>
    public Task<IBucketItem> GetById(string id) => ById(id) is { } collectable
        ? Task.FromResult<IBucketItem>(collectable)
        : Task.FromException<IBucketItem>(new KeyNotFoundException($"There is no collectable {id}"));

    public IReadOnlyDictionary<string, Collectable> GetCollectables() => collectables;
}
