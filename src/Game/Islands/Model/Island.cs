using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>
/// The island of the player's level, with its offered and bought buildings, and all actions on them. The price and reward of an action are
/// applied at once, before the server has answered.
/// </summary>
public sealed partial class Island
{
    private const string ISLAND_STORE_ID = "island_{0}";

    private readonly Client client;
    private readonly int level;
    private readonly string catalogVersion;
    private readonly TitleData titleData;
    private readonly Picture? defaultAvatar;
    private readonly Func<DateTime> serverTime;
    private readonly string? islandCollectionId;
    private IslandConfiguration config = new();

    public Island(
        Client client, int level, string catalogVersion, TitleData titleData, Picture? defaultAvatar, Func<DateTime> serverTime)
    {
        this.client = client;
        this.level = level;
        this.catalogVersion = catalogVersion;
        this.titleData = titleData;
        this.defaultAvatar = defaultAvatar;
        this.serverTime = serverTime;
        islandCollectionId = titleData.GetDeserializedValue<string>("island_collection_id");
    }

    public event Action<IslandPurchase>? OnIslandItemPurchased, OnIslandItemPurchaseFailed;
    public event Action<IReadOnlyDictionary<string, long>>? OnCurrencySubtract, OnCurrencyAdd;

    public IReadOnlyList<IslandItem> IslandItems { get; private set; } = [];

    /// <summary>The buildings that the player has bought.</summary>
    public IReadOnlyList<PlayerIslandItem> PlayerIslandItems => playerItems;

    public IEnumerable<PlayerIslandItem> CompletedItems => playerItems.Where(item => item is { Completed: true, Broken: false });

    /// <summary>The reward for finishing the island.</summary>
    public IReadOnlyDictionary<string, long> Rewards { get; private set; } = new Dictionary<string, long>();
    public int ShowBuildReminderUntilLevel => config.show_build_reminder_until_level;
    public double ShowBuildReminderCoinsMultiplier => config.show_build_reminder_coins_multiplier;

    /// <summary>The current discount on all coin prices: 0.3 for 30 %.</summary>
    public float Discount { get; set; }

    private List<PlayerIslandItem> playerItems = [];

    /// <summary>What buildings have cost that were bought since the island was loaded, by their ids. A discount may have ended since then.</summary>
    private readonly Dictionary<string, long> paidPrices = [];

    public async Task Fetch()
    {
        config = titleData.GetDeserializedValue<IslandConfiguration>("island")
            ?? throw new InvalidOperationException("The settings of the islands are missing.");

        IslandCatalogStore store = await client.GetServerStore(string.Format(null, ISLAND_STORE_ID, level), islandCollectionId);
        Rewards = store.Metadata.Rewards;
        IslandItems = IslandItem.FromServerConfItems(level, config, store.Items);
        await RefreshPlayerItems();
    }

    public async Task RefreshPlayerItems() =>
        playerItems = [.. (await client.GetPlayerIslandItems(level, catalogVersion)).Select(Create)];

    /// <summary>Adds finished buildings that the server doesn't know, as in the tutorial.</summary>
    public void PutUp(IReadOnlyCollection<string> ids)
    {
        foreach (IslandItem item in IslandItems.Where(item => ids.Contains(item.Id) && FindPlayerItem(item.Id) == null))
            AddPlayerItem(item, completed: true);
    }

    public IslandItem? FindItem(string id) => IslandItems.FirstOrDefault(item => item.Id == id);

    public PlayerIslandItem? FindPlayerItem(string id) => playerItems.Find(item => item.Id == id);

    public long GetPrice(IslandItem item) => Discounted(item.CoinPrice);

    /// <summary>What the player has paid for the building, or the usual price if that isn't known.</summary>
    public long GetPaidPrice(IslandItem item) => paidPrices.GetValueOrDefault(item.Id, item.CoinPrice);

    public long GetRepairPrice(IslandItem item) => Discounted(item.RepairPrice);

    /// <summary>Returns the coins for all missing and broken buildings, without a discount.</summary>
    public long GetRemainingCost() => IslandItems.Sum(item => FindPlayerItem(item.Id) switch
    {
        null => item.CoinPrice,
        { Broken: true } => item.RepairPrice,
        _ => 0
    });

    public Dictionary<string, int> GetIslandItemsStatus() =>
        IslandItems.ToDictionary(item => item.Id, item => (int)(FindPlayerItem(item.Id)?.GetStatus() ?? Status.UnBuilt));

    private long Discounted(long price) => Discount > 0f ? IslandPrices.Discounted(price, Discount) : price;

    private PlayerIslandItem Create(PlayerIslandItemRecord record) =>
        new(record, config.island_item_finish_now_price, defaultAvatar, client, catalogVersion, serverTime, FindPlayerItem(record.id));

    private PlayerIslandItem AddPlayerItem(IslandItem item, bool completed)
    {
        PlayerIslandItem building = Create(new PlayerIslandItemRecord
        {
            id = item.Id,
            build_start_time = serverTime(),
            completed = completed,
            boost_duration = item.BoostDuration,
            boost_speed = item.BoostSpeed,
            build_duration = item.BuildDuration,
            finishNowMinutePrice = item.FinishNowMinutePrice
        });
        playerItems.Add(building);
        return building;
    }

    private static Dictionary<string, long> Coins(long amount) => new() { [Currencies.COINS] = amount };
}
