using System.Globalization;
using Kestrane.Rules;
using Kestrane.Tarnhold;

namespace Kestrane.Tolvik;

/// <summary>
/// All cards of the game, with the player's number of copies. They are loaded at the start and then updated here, in parallel with the server.
/// </summary>
public sealed partial class CardsCollection : IFeature, IBundleItemProvider
{
    public const string JOKER_SET = "Joker", JOKER_CARD = "joker_card";

    private const string COMPLETE_SETS = "complete_sets", PACK_TICKET = "PackTicket";

    /// <summary>Sets that belong to no album.</summary>
    public static readonly IReadOnlyList<string> SPECIAL_SET_IDS = [JOKER_SET];

    private static readonly string[] cardClasses = [Card.SEASONAL, Card.CONSUMABLE, Card.MID_CHASE];
    private static readonly string[] setClasses = ["SeasonalCardSet", "ConsumableCardSet", "MidChaseCardSet"];

    private readonly Client client;
    private readonly Catalog catalog;
    private readonly Player player;
    private readonly GameHost host;
    private readonly MissedPrizes missed;
    private readonly Trading trading;
    private readonly Dictionary<string, Card> cards = [];
    private readonly Dictionary<string, Set> sets = [];
    private Dictionary<string, List<Dictionary<string, object?>>> setsAssetsData = [];

    public CardsCollection(Client client, Catalog catalog, Player player, GameHost host, MissedPrizes missed)
    {
        (this.client, this.catalog, this.player, this.host, this.missed) = (client, catalog, player, host, missed);
        trading = new Trading(player);
        foreach (string itemClass in cardClasses)
            catalog.AddProvider(itemClass, this);
    }

    /// <summary>A pack was opened: its id, its source, its cards, the entry point, its name in analytics events, and its price.</summary>
    public event Action<string, string, IReadOnlyList<string>, string, string, IReadOnlyDictionary<string, long>?>? OnPackGranted;

    /// <summary>Sets were added that the player hasn't seen yet.</summary>
    public event Action<IReadOnlyList<Set>>? OnNewSets;

    /// <summary>Whether a friend has sent the card with this id, and the player hasn't taken it yet. The inbox knows.</summary>
    public Func<string, bool> IsInPost { get; set; } = _ => false;

    /// <summary>By id, in the album's order.</summary>
    public IReadOnlyDictionary<string, Set> Sets => sets;
    public IEnumerable<Card> Cards => cards.Values;
    public TradingConfig GetTradingConfig => trading.tradingConfig;

    /// <exception cref="KeyNotFoundException">There is no such card.</exception>
    public Card GetCardById(string id) => cards[id];
    public Set GetSetById(string id) => sets[id];
    public Card? FindCard(string? id) => id == null ? null : cards.GetValueOrDefault(id);
    public Card? GetConsumableCard(string cardId) => FindCard(cardId) is { IsConsumable: true } card ? card : null;
    public bool HasConsumableCard(string cardId) => GetConsumableCard(cardId) is { Count: > 0 };
    public bool IsMidChaseSet(string setId) => sets.GetValueOrDefault(setId)?.SetType == Set.TYPE_MID_CHASE;
    public bool IsTradeLimitReached() => trading.IsTradeLimitReached();
    public Trading.UserCountData GetUserCountData() => new(
        trading.TradeCount, trading.tradingConfig.trade_life_time_days, trading.tradingConfig.trade_limit_per_user);

    public IEnumerable<Set> GetSetsByItemClass(string itemClass) => sets.Values.Where(set => set.Cards.FirstOrDefault()?.Id == itemClass);

    public int GetNumberOfUniqueCollectedCards() => cards.Values.Count(card => card is { Id: Card.SEASONAL, Count: > 0 });
    public int GetTotalNumberOfCollectedCards() => cards.Values.Where(card => card.Id == Card.SEASONAL).Sum(card => card.Count);

    /// <summary>True when every set of the album is complete, also for an album without sets.</summary>
    public bool IsAllSetsCompleted() => sets.Values.All(
        set => set.SetType != Set.TYPE_SEASONAL || SPECIAL_SET_IDS.Contains(set.Id) || set.IsCompleted);

    IBundleItem? IBundleItemProvider.GetBundleItem(CatalogItem source) => FindCard(source.ItemId);

    /// <summary>
    /// Loads all sets from the server. Sets that are loaded already stay as they are. Sets that the server no longer sends are removed, so
    /// that the next album doesn't wait for their cards.
    /// </summary>
    public async Task Fetch()
    {
        CollectionData data = await client.FetchCollection();
        Dictionary<string, int> owned = await CountOwned();
        trading.Init(data.TradingConfig, data.TradeCountData);
        Forget(data.Sets.Keys);

        foreach (CollectionData.CardData card in data.Sets.Values.SelectMany(set => set.CardCollection).Where(card => !cards.ContainsKey(card.Id)))
        {
            PendingTrades trades = data.PendingTrades.GetValueOrDefault(card.Id) ?? new PendingTrades();
            trades.InitializeOtherPlayerInfo(player.friendsInfo);
            cards.Add(card.Id, new Card(card, owned.GetValueOrDefault(card.Id), trades, trading, client));
        }

        await LoadCardPackCustomData();
        BuildSets();
        catalog.InitializeBundleItems([.. cardClasses, PACK_TICKET]);
    }

    /// <summary>Replaces the numbers of copies with the server's, for example after a call without an answer.</summary>
    public async Task CountAnew()
    {
        Dictionary<string, int> owned = await CountOwned();
        foreach (Card card in cards.Values)
            card.Count = owned.GetValueOrDefault(card.ItemId);
        foreach (Set set in sets.Values)
            set.FindNewCards();
    }

    public void GrantCard(Card card, RewardGainSource source, string analyticsPackId)
    {
        card.Grant(source, analyticsPackId);
        GrantSetIfComplete(card, source);
    }

    /// <summary>Opens a pack that the player has won.</summary>
    /// <returns>The pack's cards under "card_list", the rarest last.</returns>
    public async Task<Dictionary<string, object?>> GrantPack(
        string id, string source, string entryPoint, IReadOnlyDictionary<string, long>? itemPrice)
    {
        string[] found = await client.GrantCardChest(id);
        string analyticsPackId = Texts.HashString(host.Clock.Provider.GetLocalNow().Ticks.ToString(CultureInfo.InvariantCulture));
        OnPackGranted?.Invoke(id, source, found, entryPoint, analyticsPackId, itemPrice);

        List<Card> granted = [];
        foreach (string cardId in found)
        {
            if (FindCard(cardId) is { } card)
            {
                GrantCard(card, RewardGainSource.Pack, analyticsPackId);
                granted.Add(card);
            }
            else
                host.Report($"A pack holds the unknown card {cardId}");
        }
        return new() { ["card_list"] = granted.OrderBy(card => card.Rarirty).Select(card => card.ToDictionary()).ToList() };
    }

    /// <summary>Exchanges a joker for another card.</summary>
    public async Task ConsumeCard(string consumableCardId, string cardIdToGiveAfterConsumption, string analyticsPackId)
    {
        Card wanted = GetCardById(cardIdToGiveAfterConsumption);
        await client.ConsumeCard(consumableCardId, cardIdToGiveAfterConsumption);
        GetCardById(consumableCardId).Count--;
        GrantCard(wanted, RewardGainSource.Joker, analyticsPackId);
    }

    public async Task GrantCardFromFriend(Card card, RewardGainSource source, string senderId)
    {
        await card.CollectCardFromFriend(senderId);
        GrantSetIfComplete(card, source);
    }

    /// <summary>Empties the album, because the player begins it again.</summary>
    public void ResetAlbumSets()
    {
        foreach (Set set in sets.Values.Where(set => set.SetType == Set.TYPE_SEASONAL && !SPECIAL_SET_IDS.Contains(set.Id)))
            set.ResetCards();
    }

    /// <summary>Reports the set as complete if the card was the last one missing. Only the first copy of a card counts.</summary>
    private void GrantSetIfComplete(Card card, RewardGainSource source)
    {
        if (card.Count == 1)
            sets.GetValueOrDefault(card.SetId)?.TakeNewCard();
        if (card.Count != 1 || SPECIAL_SET_IDS.Contains(card.SetId) || sets.GetValueOrDefault(card.SetId) is not { IsCompleted: true } set)
            return;

        set.Grant(source);
        if (set.SetType == Set.TYPE_SEASONAL)
            player.OnMissionUpdate.Invoke(COMPLETE_SETS, 1, sets.Values.Count(other => other.IsCompleted) - 1);
    }

    private void Forget(IReadOnlyCollection<string> running)
    {
        foreach (Set over in sets.Values.Where(set => !running.Contains(set.Id)).ToArray())
        {
            sets.Remove(over.Id);
            over.Cards.ForEach(card => cards.Remove(card.ItemId));
        }
    }

    private void BuildSets()
    {
        List<Set> found = [];
        foreach (IGrouping<string, Card> group in cards.Values.GroupBy(card => card.SetId).Where(group => !sets.ContainsKey(group.Key)))
        {
            if (catalog.Find(group.Key) is not { } item || !setClasses.Contains(item.ItemClass))
                continue;

            var set = new Set(group.Key, item.DisplayName ?? "", [.. group], item.ItemImageUrl ?? "", host.Preferences);
            set.FindNewCards();
            sets.Add(set.Id, set);
            found.Add(set);
        }
        if (found.Count > 0)
            OnNewSets.Raise(found);
    }

    /// <summary>The inventory may list a card twice; only the first entry counts. Jokers that come with a missed prize count only then.</summary>
    private async Task<Dictionary<string, int>> CountOwned()
    {
        Dictionary<string, int> owned = (await client.GetUserInventory())
            .Where(item => cardClasses.Contains(item.ItemClass))
            .GroupBy(item => item.ItemId).ToDictionary(items => items.Key, items => items.First().RemainingUses ?? 0);
        owned[JOKER_CARD] = owned.GetValueOrDefault(JOKER_CARD) - await missed.CountItems(JOKER_CARD);
        return owned;
    }

    /// <summary>Loads the contents of card packs, which the catalog doesn't contain.</summary>
    private async Task LoadCardPackCustomData()
    {
        foreach (TicketCustomData pack in await client.GetCardPacksData())
            catalog.Find(pack.ticket_id)?.SetCustomData(pack);
    }
}
