using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed class CatalogShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Client).Assembly) { ExpectsErrors = true };
    private readonly VCMultipliersData multipliers = new();
    private readonly Catalog catalog;
    private readonly Currency gems = new("GM");

    public CatalogShould()
    {
        catalog = new Catalog(multipliers, game.Host);
        catalog.AddVcHandler(new Currency("CN"));
        catalog.AddVcHandler(gems);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(100, 5, 3, 450)]
    [InlineData(7, 5, 1, 10)]
    [InlineData(100, 9, 3, 600)]
    [InlineData(1500, 9, 1, 3000)]
    [InlineData(1501, 9, 1, 3100)]
    public void ScaleThenRoundThenMultiplyByTheBet(uint amount, int level, int bet, long expected)
    {
        multipliers.Init(new VCMultipliersConfig
        {
            VCMultipliers = new() { ["m"] = new() { ["CN"] = new() { ["5"] = 1.5, ["-1"] = 2 } } },
            VCMultipliersRoundData = new() { ["m"] = new() { ["CN"] = [new(1000, -1, 100)] } }
        });
        Init(Item("prize", currencies: new() { ["CN"] = amount }));

        Assert.Equal(expected, catalog.Find("prize")!.GetVcsPrizes("m", level, bet)["CN"]);
    }

    [Fact]
    public void AddFurtherRewardsWithoutTheBet()
    {
        Init(Item("prize", currencies: new() { ["CN"] = 10 }), Item("more", currencies: new() { ["CN"] = 1, ["GM"] = 5 }));
        CatalogItem prize = catalog.Find("prize")!.Clone();
        prize.AdditionalRewards = catalog.Find("more");

        Dictionary<string, long> amounts = prize.GetVcsPrizes(null, 1, 3);

        Assert.Equal((31, 5), (amounts["CN"], amounts["GM"]));
    }

    [Fact]
    public void SkipBrokenItemsAndKeepTheRest()
    {
        Init(
            Item("pack", bundled: ["nowhere", "broken", "nameless", "ticket"]),
            Item("broken", "PackTicket", "{"),
            Item("nameless", "PackTicket", """{"PackId":"gold"}"""),
            Item("ticket", "PackTicket", """{"Id":"PackTicket","PackId":"gold"}"""));

        var ticket = Assert.IsType<CardPackTicket>(Assert.Single(catalog.Find("pack")!.BundleItems));

        Assert.Equal(("gold", "ticket", "PackTicket"), (ticket.PackId, ticket.ItemId, ticket.ItemClass));
        Assert.Equal(3, game.Errors.Count);
    }

    [Fact]
    public void ListSeveralOfAKind()
    {
        Init(
            Item("pack", currencies: new() { ["CN"] = 5 }, bundled: ["ticket", "ticket"]),
            Item("ticket", "PackTicket", """{"Id":"PackTicket","PackId":"gold"}"""));
        CatalogItem pack = catalog.Find("pack")!;

        // When the catalog is built again, as after a change of the card collection, the items aren't doubled.
        catalog.InitializeBundleItems(["PackTicket"]);

        Assert.Equal(2, Assert.IsType<List<object?>>(pack.ResolvePrizes(null, 1, 1)["PackTicket"]).Count);
        Dictionary<string, long> reported = catalog.ItemRewardsForAnalytics(pack, null, 1, 2);
        Assert.Equal((10, 2), (reported["CN"], reported["gold"]));
    }

    [Fact]
    public void GiveTheBackupWhenThePrizeIsUnavailableOrUnknown()
    {
        Init(Item("gems", currencies: new() { ["GM"] = 1 }), Item("coins", currencies: new() { ["CN"] = 1 }),
            Item("gift", bundled: ["wrapped"]), Item("wrapped", "Gift", """{"Id":"Gift","ItemId":"gems"}"""));
        Assert.Equal("gems", Valid("gems"));
        Assert.Equal("gift", Valid("gift"));

        string? lost = null;
        catalog.OnUnavailableVC += code => lost = code;
        gems.SetAvailable(false);

        Assert.Equal("GM", lost);
        Assert.Equal("coins", Valid("gems"));
        Assert.Equal("coins", Valid("gift"));
        Assert.Equal("coins", Valid("nowhere"));
        Assert.Equal("coins", catalog.GetValidPrize(new PrizeBundle { bundle_id = "nowhere" }, new PrizeBundle { bundle_id = "coins" }).ItemId);
        Assert.Null(Valid(""));

        string? Valid(string prize) => catalog.GetValidPrize(prize, "coins")?.ItemId;
    }

    /// <summary>While the game starts anew, a view may still wait for the server's answer.</summary>
    [Fact]
    public void KnowItsCurrenciesToTheLast()
    {
        Init(Item("prize", currencies: new() { ["CN"] = 10 }));
        catalog.Dispose();
        Assert.IsType<Dictionary<string, object?>>(catalog.Find("prize")!.ResolvePrizes(null, 1, 1)["CN"]);
    }

    [Fact]
    public void ListTheContentOfAGift()
    {
        Init(Item("gems", currencies: new() { ["GM"] = 3 }), Item("gift", bundled: ["wrapped"]),
            Item("wrapped", "Gift", """{"Id":"Gift","ItemId":"gems","image_url":"http://x/y.png"}"""));

        Dictionary<string, object?> prizes = catalog.ResolvePrizesWithGift(catalog.Find("gift")!, null, 1);

        var gift = (Dictionary<string, object?>)prizes["Gift"]!;
        var inside = (Dictionary<string, object?>)gift["prizes"]!;
        Assert.Equal(3L, ((Dictionary<string, object?>)inside["GM"]!)["text"]);
    }

    [Fact]
    public void BuildAnItemFromTheServersDescription()
    {
        Init(Item("pack", currencies: new() { ["CN"] = 5 }, bundled: ["ticket", "wrapped"]),
            Item("ticket", "PackTicket", """{"Id":"PackTicket","PackId":"gold"}"""),
            Item("wrapped", "Gift", """{"Id":"Gift","ItemId":"gems"}"""), Item("gems", currencies: new() { ["GM"] = 3 }));

        CatalogItem prize = catalog.NewCatalogItemFromBundle(
            new PrizeBundle { bundle_id = "pack", virtual_currencies = new() { ["GM"] = 2 } });

        Assert.Equal("pack", prize.ItemId);
        Assert.Equal([KeyValuePair.Create("CN", 5u), KeyValuePair.Create("GM", 2u)], prize.GetVirtualCurrencies());
        Assert.Equal(["PackTicket", "Gift"], prize.BundleItems.Select(item => item.Id));
        Assert.Equal("gems", prize.GetBundleItemByType("Gift")!.ItemId);
    }

    /// <summary>Without any treasures there would be no board, so a single unreadable one must not remove the others.</summary>
    [Fact]
    public void KeepTheTreasuresBesideThoseThatCantBeRead()
    {
        Init(Treasure("new", "PuzzleBundle"), Treasure("broken", "PackBundle", "[1]"), Treasure("sog", "PackBundle"));
        var titles = new TitleData();
        titles.Init(new() { [Collectables.MULTIPLIER_ID] = "{}" });
        var collectables = new Collectables(titles);

        collectables.FetchAll(catalog);

        Assert.Equal("sog", Assert.Single(collectables.GetCollectables()).Key);
        Assert.Equal(2, game.Errors.Count);

        static CatalogRecord Treasure(string id, string itemClass, string? customData = null) =>
            new() { ItemId = id, ItemClass = itemClass, CustomData = customData, Tags = [Collectables.Tag] };
    }

    private void Init(params CatalogRecord[] records)
    {
        catalog.Init(records);
        catalog.InitializeBundleItems();
    }

    private static CatalogRecord Item(string id, string? itemClass = null, string? customData = null,
        Dictionary<string, uint>? currencies = null, List<string>? bundled = null) => new()
        {
            ItemId = id,
            ItemClass = itemClass,
            CustomData = customData,
            Bundle = new CatalogRecordBundle { BundledItems = bundled ?? [], BundledVirtualCurrencies = currencies ?? [] }
        };

    private sealed class Currency(string code) : IVirtualCurrencyHandler
    {
        private bool isAvailable = true;

        public string CurrencyItemId => code;
        public List<Dictionary<string, object?>>? Images => [];

        public event Action<string>? OnUnavailable;
        public event Action<string>? OnAvailable;

        public bool IsAvailable() => isAvailable;
        public List<string>? GetInactiveCollectables() => null;

        public void SetAvailable(bool value)
        {
            isAvailable = value;
            (value ? OnAvailable : OnUnavailable)?.Invoke(code);
        }
    }
}
