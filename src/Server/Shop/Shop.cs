using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Sells the goods in the files "store.json". The server itself checks prices, limits and the order of sections.</summary>
internal sealed class Shop(
    Content content, Prizes prizes, EventPrizes eventPrizes, PointBars bars, Actions actions, TimedEvents events, Members members,
    ServerOptions options, TimeProvider clock) : IMarketStall
{
    private const string SOLD = "shop", RECEIPTS = "receipts";

    /// <summary>The ids of the factors by which prices in coins grow.</summary>
    internal const string SHOP_MULTIPLIER = "shop_coins_price_multiplier", OFFER_MULTIPLIER = "promotion_coins_price_multiplier";

    /// <summary>How long an offer can be bought after its end, for players who pressed the button at the last moment.</summary>
    private static readonly TimeSpan grace = TimeSpan.FromMinutes(1);

    /// <summary>Goods that are earned by a task, and those that decide whether they are open. Each turn asks for them.</summary>
    private List<Goods>? besideTasks;

    public IReadOnlyList<Goods> All { get; private set; } = content.GetEach("store", written => new Goods(written, options.TakesTrialMoney));

    /// <summary>Removes goods whose content can't be given.</summary>
    public void LeaveOut(IReadOnlyCollection<Goods> broken) => (All, besideTasks) = ([.. All.Except(broken)], null);

    [Procedure("FetchStoreItems")]
    public List<JsonObject> FetchItems(PlayerSession player) => Describe(player, _ => true);

    [Procedure("FetchStoreItemIds")]
    public List<string> FetchIds(PlayerSession player) => [.. Look(player, clock.GetUtcNow()).Select(sale => sale.Terms.Id)];

    [Procedure("FetchStoreItemsByIds")]
    public List<JsonObject> FetchItemsByIds(PlayerSession player, IdsRequest request) =>
        Describe(player, sale => request.ItemIds.Contains(sale.Terms.Id));

    [Procedure("UpdateItemViews")]
    public void CountView(PlayerSession player, ViewRequest request)
    {
        if (Look(player, clock.GetUtcNow()).Find(sale => sale.Terms.Id == request.Id) is { } seen)
            player.Write(SOLD, request.Id, seen.Sold with { Views = seen.Sold.Views + 1 });
    }

    /// <summary>Sells goods for game currency, once for each transaction id.</summary>
    [Procedure("PurchaseWithVC")]
    public void Purchase(PlayerSession player, PurchaseRequest request) => Transactions.Once(player, request.TransactionId, () =>
    {
        List<Sale> sales = Find(player, request);
        Sale sale = sales.Find(each => each.Terms.Id == request.Id) ?? throw Refusal.NotNow($"\"{request.Id}\" isn't for sale now");
        SaleRules.Check(player, sale, sales, clock.GetUtcNow());
        if (sale.Terms.IsForMoney)
            throw Refusal.NotNow($"\"{request.Id}\" is sold for money");
        // Goods that are earned by a task are free, even if they have a price.
        if (sale.Terms is { Price.Count: > 0, Is_Task: false })
            Pay(player, sale.Terms);

        Hand(player, sale, sales);
    });

    /// <summary>
    /// Gives goods that were paid for with money, and the loyalty program's points for the payment. Each receipt counts once, even after the
    /// end of the sale. If the player can't use the goods any more, they get the backup.
    /// </summary>
    [Procedure("GrantStorePurchase")]
    public Granted Redeem(PlayerSession player, ReceiptRequest request)
    {
        if (!options.TakesTrialMoney)
            throw Procedures.NotFound();

        return Transactions.OnceForEver(player, RECEIPTS, request.TransactionId, () => Redeem(player, request.Id, request.IsFromWebShop));
    }

    private Granted Redeem(PlayerSession player, string id, bool isFromWebShop)
    {
        Terms terms = All.FirstOrDefault(goods => goods.Terms.Id == id && goods.Terms.IsForMoney)?.Terms
            ?? throw Refusal.NotFound($"\"{id}\" isn't sold for money");
        bool isBackup = false;
        actions.Tell(player, new Purchased(id));
        try
        {
            player.Store.Undoable(() =>
            {
                List<Sale> sales = Look(player, clock.GetUtcNow());
                if (sales.Find(each => each.Terms.Id == id) is { } sale)
                    Hand(player, sale, sales);
                else
                    Give(player, terms);
                return true;
            });
        }
        catch (Refusal) when (!terms.backup_prize_bundle.IsEmpty())
        {
            eventPrizes.Pay(player, terms.backup_prize_bundle, terms.VcMultipliers_Id);
            isBackup = true;
        }

        CountPurchase(player, terms.Money, isFromWebShop);
        LoyaltyFile.Points points = members.Reward(player, terms.Money);
        return new Granted(new LoyaltyPoints(points.Loyalty, points.Redeem), isBackup);
    }

    /// <summary>Returns how often the player has bought the goods, in all sales together.</summary>
    public static int CountSold(PlayerSession player, string id) => player.Read<Sold>(SOLD, id) is { } sold ? sold.Earlier + sold.Usages : 0;

    /// <summary>Counts actions for sections that are earned by a task.</summary>
    public void CountTasks(PlayerSession player, IReadOnlyList<PlayerActionData> actions)
    {
        List<Sale> sales = Look(player, clock.GetUtcNow(), besideTasks ??= FindBesideTasks());
        foreach (Sale sale in sales.Where(sale => SaleRules.CanProgress(player, sale, sales)))
        {
            ActionBasedMission task = sale.Goods.CreateTask(sale.Sold.Score);
            if (actions.Count(task.TryUpdateScore) > 0)
                player.Write(SOLD, sale.Terms.Id, sale.Sold with { Score = task.Score });
        }
    }

    /// <summary>
    /// Whether goods are sold for this currency. An offer counts until all its sections are sold out, even those with another price.
    /// </summary>
    public bool Sells(PlayerSession player, string currency)
    {
        List<Sale> sales = Look(player, clock.GetUtcNow(), isOpening: true);
        return sales.Exists(sale => sale.Terms.Price.ContainsKey(currency) && !OfferSections.IsSoldOut(SaleRules.FindOffer(sale, sales)));
    }

    /// <summary>Finds the sales by the start that the game names, because goods can still be bought shortly after the end of their sale.</summary>
    private List<Sale> Find(PlayerSession player, PurchaseRequest request)
    {
        DateTimeOffset now = clock.GetUtcNow();
        List<Sale> sales = Look(player, now);
        return sales.Exists(sale => sale.Terms.Id == request.Id && (request.Start == default || sale.Start == request.Start))
            ? sales : Look(player, now - grace);
    }

    /// <summary>
    /// Counts the player's purchases and the money spent, in all and in the first days and months. Reports and offers use these numbers.
    /// </summary>
    private void CountPurchase(PlayerSession player, long price, bool isFromWebShop)
    {
        TimeSpan age = clock.GetUtcNow() - player.Created;
        player.Statistics.Add("Purchases", 1);
        player.Statistics.Add("total_purchase", price);
        if (isFromWebShop)
            player.Statistics.Add("total_purchase_dtc", price);
        if (age < TimeSpan.FromHours(24))
            player.Statistics.Add("total_purchase_1", price);
        if (age < TimeSpan.FromDays(60))
            player.Statistics.Add("total_purchase_60", price);
    }

    /// <param name="isOpening">Whether to include goods that will be sold as soon as their event begins.</param>
    private List<Sale> Look(PlayerSession player, DateTimeOffset at, bool isOpening = false) => Look(player, at, All, isOpening);

    private List<Sale> Look(PlayerSession player, DateTimeOffset at, IReadOnlyList<Goods> wanted, bool isOpening = false)
    {
        var sales = new List<Sale>();
        var runs = wanted.Select(goods => goods.Terms.Event).OfType<string>().Distinct()
            .ToDictionary(id => id, id => events.All.First(known => known.Id == id).FindSale(player, at));
        foreach (Goods goods in wanted)
        {
            if (FindTime(goods.Terms, runs, at, isOpening) is not var (start, end) || at < start || at >= end)
                continue;

            // A player who has bought in the next sale can't return to this one, unless the machine's clock was ahead then.
            Sold known = player.See<Sold>(SOLD, goods.Terms.Id) ?? new Sold(start);
            if (known.Start <= start || known.Start > start.AddDays(1))
                sales.Add(new Sale(goods, start, end, known.Start == start ? known : new Sold(start, Earlier: known.Earlier + known.Usages)));
        }

        return sales;
    }

    private List<Goods> FindBesideTasks()
    {
        List<Goods> found = All.Where(goods => goods.Terms.Is_Task).ToList();
        while (All.Except(found).FirstOrDefault(goods => found.Exists(known => IsBeside(known.Terms, goods.Terms))) is { } next)
            found.Add(next);
        return [.. All.Where(found.Contains)];

        static bool IsBeside(Terms one, Terms other) =>
            (one.Multi_Offer_Id.Length > 0 && one.Multi_Offer_Id == other.Multi_Offer_Id)
            || (one.Chain_Id.Length > 0 && one.Chain_Id == other.Chain_Id);
    }

    private static (DateTimeOffset Start, DateTimeOffset End)? FindTime(
        Terms terms, Dictionary<string, EventRun?> runs, DateTimeOffset at, bool isOpening)
    {
        if (terms.Event != null)
            return runs[terms.Event] is { } run ? (run.Start, run.End) : isOpening ? (at, at.AddDays(1)) : null;

        DateTimeOffset day = new(at.UtcDateTime.Date, TimeSpan.Zero);
        if (terms.Weekdays.Count > 0 && !terms.Weekdays.Contains($"{day.DayOfWeek}"))
            return null;
        return terms.Is_Daily ? (day, day.AddDays(1)) : (terms.Start_Time, terms.End_Time);
    }

    private List<JsonObject> Describe(PlayerSession player, Func<Sale, bool> isWanted)
    {
        List<Sale> sales = Look(player, clock.GetUtcNow());
        return [.. sales.Where(isWanted).Select(sale => Describe(sale, SaleRules.FindOffer(sale, sales)))];
    }

    private JsonObject Describe(Sale sale, List<Sale> offer)
    {
        (Terms terms, Sold sold, DateTimeOffset now) = (sale.Terms, sale.Sold, clock.GetUtcNow());
        JsonObject record = sale.Goods.Copy();
        (string code, long amount) = terms.Price.FirstOrDefault(new KeyValuePair<string, long>(Currencies.GEMS, 0));
        record["playfab_store_item"] = new JsonObject
        {
            ["StoreId"] = $"{terms.Id}_default",
            ["ItemId"] = terms.Id,
            ["CustomData"] = sale.Goods.CustomData.DeepClone(),
            ["VirtualCurrencyPrices"] = new JsonObject { [code] = amount },
        };
        record["start_time"] = ServerTime.Text(sale.Start);
        record["end_time"] = ServerTime.Text(sale.End);
        record["seconds_remaining"] = SecondsUntil(sale.End);
        if (terms.Is_Daily)
            record["daily_end_time"] = ServerTime.Text(sale.End);
        record["usages"] = sold.Usages;
        record["views"] = sold.Views;
        record["seconds_remaining_cooldown"] = Math.Max(0, SecondsUntil(sold.RestsUntil));
        record["in_cooldown"] = now < sold.RestsUntil;
        record["cache_version"] = 1;
        record["current_score"] = Points(offer);
        if (terms.Is_Task)
            record["task_progress"] = new JsonObject { ["score"] = sold.Score };
        return record;

        int SecondsUntil(DateTimeOffset date) => (int)Math.Clamp((date - now).TotalSeconds, int.MinValue, int.MaxValue);
    }

    private void Hand(PlayerSession player, Sale sale, List<Sale> sales)
    {
        PrizeBundle goods = eventPrizes.For(player).GetValidPrizeBundle(sale.Terms);
        bool isPaidForNothing = goods.IsEmpty() && sale.Terms is { Is_Task: false, NeedsPrize: true } && sale.Terms.Price.Values.FirstOrDefault() > 0;
        if (isPaidForNothing || !prizes.IsOfUse(player, goods))
            throw Refusal.NotNow($"\"{sale.Terms.Id}\" is of no use to the player now");

        player.Write(SOLD, sale.Terms.Id, Count(sale));
        Give(player, sale.Terms);
        if (sale.Terms.Score_Reward > 0)
            AddPoints(player, sale, SaleRules.FindOffer(sale, sales));
    }

    private void Pay(PlayerSession player, Terms terms)
    {
        (string code, long amount) = PriceOf(terms, prizes.For(player), player.Level);
        actions.Take(player, code, amount);
    }

    /// <summary>Returns the price at a level. Only prices in coins grow.</summary>
    public static (string Code, long Amount) PriceOf(Terms terms, VCMultipliersConfig multipliers, int level)
    {
        (string code, long amount) = terms.Price.First();
        string table = terms.IsOfStore ? SHOP_MULTIPLIER : OFFER_MULTIPLIER;
        return (code, code == Currencies.COINS ? amount * PrizeScaling.PriceFactor(multipliers, table, level) : amount);
    }

    private void Give(PlayerSession player, Terms terms) => eventPrizes.Pay(player, terms, terms.VcMultipliers_Id);

    /// <summary>Adds the points of the purchase to the offer's bar, and pays the prizes. The game does the same and doesn't report it.</summary>
    private void AddPoints(PlayerSession player, Sale sale, List<Sale> offer)
    {
        if (OfferPopups.FindBar(offer)?.Terms is not { } terms)
            return;

        GaeBaseServerData bar = new() { missions = terms.Missions, vcmultipliers_id = terms.VcMultipliers_Id };
        if (!bar.IsFull(Points(offer)))
            bars.Add(player, bar, Points(offer), sale.Terms.Score_Reward);
    }

    private static int Points(List<Sale> offer) => offer.Sum(section => section.Usages * section.Terms.Score_Reward);

    private Sold Count(Sale sale)
    {
        Limits limits = sale.Terms.Limits;
        Sold sold = sale.Sold with { Usages = sale.Sold.Usages + 1 };
        return limits.Usages_Before_Cooldown > 0 && sold.Usages % limits.Usages_Before_Cooldown == 0
            ? sold with { RestsUntil = clock.GetUtcNow().AddSeconds(limits.Cooldown) }
            : sold;
    }

    internal sealed record IdsRequest(List<string> ItemIds);

    internal sealed record ViewRequest([property: JsonPropertyName("item_id")] string Id);

    internal sealed record ReceiptRequest(
        [property: JsonPropertyName("item_id")] string Id, string TransactionId,
        [property: JsonPropertyName("is_from_web_shop")] bool IsFromWebShop = false);

    internal sealed record Granted(
        [property: JsonPropertyName("loyalty_reward")] LoyaltyPoints Points,
        [property: JsonPropertyName("is_backup"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] bool IsBackup = false);

    internal sealed record LoyaltyPoints(
        [property: JsonPropertyName("loyalty_points")] long Loyalty, [property: JsonPropertyName("redeem_points")] long Redeem);

    internal sealed record PurchaseRequest(
        [property: JsonPropertyName("item_id")] string Id, string TransactionId,
        [property: JsonPropertyName("start_time")] DateTimeOffset Start = default);
}
