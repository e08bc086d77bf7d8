using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>
/// Everything that can be bought or granted. Features register how bundle items of a class are made, and whether a currency or a bundle item may be
/// granted now.
/// </summary>
public sealed partial class Catalog : IPrizeCatalog, IDisposable
{
    /// <summary>Sent with the calls whose reply depends on the catalog.</summary>
    public const string VERSION = "2.0.1";

    /// <summary>The server's pages on the odds of games and of packs, for the button of their tooltips.</summary>
    public const string PROBABILITIES_INFO_URL = "pages/odds.html", CARD_PROBABILITIES_INFO_URL = "pages/cards.html";

    private readonly VCMultipliersData vcMultipliersData;
    private readonly GameHost host;
    private readonly Dictionary<string, IBundleItemProvider> providers = [];
    private readonly Dictionary<string, IVirtualCurrencyHandler> vcHandlers = [];
    private readonly Dictionary<string, IBundleItemHandler> bundleItemHandlers = [];
    private Dictionary<string, CatalogItem> itemsById = [];

    public Catalog(VCMultipliersData vcMultipliersData, GameHost host)
    {
        this.vcMultipliersData = vcMultipliersData;
        this.host = host;

        AddProvider("MiniGameTicket", new BundleItemProvider<MiniGameTicket>(true, isShared: true));
        AddProvider("Gift", new BundleItemProvider<GiftBundle>(true));
        AddProvider("CharacterItem", new CharacterProvider());
        AddProvider("CharacterItem_test", new CharacterProvider());
        AddProvider("PackTicket", new BundleItemProvider<CardPackTicket>(true));
        foreach (string kind in BoosterTickets.Kinds)
            AddProvider(kind, new BundleItemProvider<GameBoosterBundleTicket>(true, isShared: true));
        AddProvider("PromotionGameTicket", new BundleItemProvider<PromotionGameTicket>(true));
        AddProvider("SeasonPassPremiumTicket", new BundleItemProvider<SeasonPassPremiumTicket>(false));
        AddProvider("SeasonPassLastChanceTicket", new BundleItemProvider<SeasonPassLastChanceTicket>(false));
        AddProvider("PassMilestone", new BundleItemProvider<SeasonPassMilestone>(false));
        AddProvider("DuelSaveYourStreak", new BundleItemProvider<DuelSaveYourStreak>(false));
    }

    public List<CatalogItem> Items { get; private set; } = [];

    /// <summary>Raised with the code of a currency that can't, or can again, be granted.</summary>
    public event Action<string>? OnUnavailableVC;
    public event Action<string>? OnAvailableVC;

    /// <summary>The collectables that must not appear on the board now, according to the currencies' features.</summary>
    public IReadOnlyCollection<string> InactiveCollectables =>
        [.. vcHandlers.Values.SelectMany(handler => handler.GetInactiveCollectables() ?? [])];

    public void AddProvider(string itemClass, IBundleItemProvider provider) => providers.Add(itemClass, provider);

    public void AddBundleItemHandler(string id, IBundleItemHandler handler) => bundleItemHandlers.Add(id, handler);

    public void AddVcHandler(IVirtualCurrencyHandler handler) => AddVcHandler(handler.CurrencyItemId, handler);

    public void AddVcHandler(string currencyId, IVirtualCurrencyHandler handler)
    {
        vcHandlers.Add(currencyId, handler);
        handler.OnUnavailable += Unavailable;
        handler.OnAvailable += Available;
    }

    /// <summary>Replaces the items with the server's list.</summary>
    public void Init(IReadOnlyList<CatalogRecord> records)
    {
        Items = [];
        itemsById = [];

        foreach (CatalogRecord record in records)
        {
            var item = new CatalogItem(this, record);
            Items.Add(item);
            itemsById.TryAdd(record.ItemId, item);
        }

        for (int i = 0; i < Items.Count; i++)
            Items[i].LinkBundledItems(records[i].Bundle?.BundledItems ?? []);
    }

    /// <summary>
    /// Creates the bundle items of all catalog items. With <paramref name="classes"/>, only of those that bundle an item of one of these classes.
    /// </summary>
    public void InitializeBundleItems(IReadOnlyCollection<string>? classes = null)
    {
        foreach (CatalogItem item in Items)
            item.InitializeBundleItems(classes);
    }

    public CatalogItem? Find(string? itemId) => itemId == null ? null : itemsById.GetValueOrDefault(itemId);

    /// <summary>Returns the item as it is granted: a ticket or a gift becomes the content of a new item. Null for an unknown id.</summary>
    public CatalogItem? FindPrize(string? itemId) => Find(itemId) == null ? null : new CatalogItem(this, itemId, currencies: null);

    /// <summary>Creates an item with the contents and the currencies of a bundle from the server.</summary>
    public CatalogItem NewCatalogItemFromBundle(PrizeBundle bundle) =>
        new(this, bundle.bundle_id, bundle.virtual_currencies);

    public List<CatalogItem> ExtractItemsFromBundle(CatalogItem prize) =>
        [.. prize.BundleItems.Select(item => Find(item.ItemId)).OfType<CatalogItem>()];

    public List<Dictionary<string, object?>> GetCurrencyDynamicImages(string currencyId) =>
        vcHandlers.GetValueOrDefault(currencyId)?.Images ?? [];

    /// <summary>The currencies stay known, as views that wait for the server may still show prizes.</summary>
    public void Dispose()
    {
        foreach (IVirtualCurrencyHandler handler in vcHandlers.Values)
        {
            handler.OnUnavailable -= Unavailable;
            handler.OnAvailable -= Available;
        }
    }

    internal IVirtualCurrencyHandler? GetVcHandler(string code) => vcHandlers.GetValueOrDefault(code);

    private bool IsGrantingAvailable(IBundleItem item) => FindHandler(item)?.IsGrantingAvailable(item) != false;

    private IBundleItemHandler? FindHandler(IBundleItem item) =>
        (item.Id ?? item.ItemClass) is { } kind ? bundleItemHandlers.GetValueOrDefault(kind) : null;

    internal long Scale(string? multiplierId, int playerLevel, string code, long amount) =>
        vcMultipliersData.MultiplyAndRoundValue(multiplierId, playerLevel, code, amount);

    internal bool HasProvider(string? itemClass) => itemClass != null && providers.ContainsKey(itemClass);

    /// <summary>A broken entry is reported and left out, so that the player still gets the rest of the catalog.</summary>
    internal IBundleItem? MakeBundleItem(CatalogItem source)
    {
        if (source.ItemClass == null || !providers.TryGetValue(source.ItemClass, out IBundleItemProvider? provider))
            return null;

        try
        {
            return provider.GetBundleItem(source);
        }
        catch (Exception failure) when (failure is JsonException or FormatException)
        {
            Report($"The custom data of the catalog item \"{source.ItemId}\" can't be read", failure);
            return null;
        }
    }

    internal void Report(string what, Exception? failure = null) => host.Report(what, failure);

    private void Unavailable(string currencyId) => OnUnavailableVC?.Invoke(currencyId);

    private void Available(string currencyId) => OnAvailableVC?.Invoke(currencyId);
}
