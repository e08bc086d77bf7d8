using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Finds the tokens of markets among the prizes of other features. Reports of prizes include its description as "mes_reward".</summary>
public sealed class MarketTokens : IFeature, IDisposable
{
    private const string SHOP = "shop";

    private readonly ShopManager shop;
    private readonly Player player;
    private readonly List<MesManager> markets = [];

    public MarketTokens(ShopManager shop, Player player)
    {
        (this.shop, this.player) = (shop, player);
        shop.OnShopItemGranted += ReportPurchase;
        shop.Reports.DescribeMarket = currency => markets.Find(market => market.CurrencyItemId == currency)?.DescribeProgress(coming: 0);
    }

    /// <summary>Returns the progress of the markets whose tokens are among the prizes, by currency; null without such tokens.</summary>
    public string? Describe(IReadOnlyDictionary<string, long> prizes)
    {
        var described = markets.Where(market => prizes.ContainsKey(market.CurrencyItemId))
            .Select(market => (market.CurrencyItemId, Progress: market.DescribeProgress(prizes[market.CurrencyItemId])))
            .Where(market => market.Progress != null).ToDictionary(market => market.CurrencyItemId, market => market.Progress);
        return described.Count == 0 ? null : Json.Write(described);
    }

    /// <summary>
    /// Describes the prizes like <see cref="Describe"/> when the player gets them, and lets the markets report the source of their tokens.
    /// </summary>
    /// <param name="source">The feature that gives the tokens, such as "Gae".</param>
    /// <param name="configuration">The id of the feature's current run, or of the item that was bought.</param>
    public string? Report(IReadOnlyDictionary<string, long> prizes, string source, string configuration)
    {
        string? described = Describe(prizes);
        foreach (MesManager market in markets.Where(market => prizes.ContainsKey(market.CurrencyItemId)))
            market.ReportTokens(prizes[market.CurrencyItemId], source, configuration);
        return described;
    }

    public void Dispose() => shop.OnShopItemGranted -= ReportPurchase;

    internal void Add(MesManager market) => markets.Add(market);

    private void ReportPurchase(SoldItem sold) =>
        Report(ShopManager.GetBundlePrize(shop.GetActiveBundle(sold.Item), sold.Item.VCMultipliersID, player.GetLevel()), SHOP, sold.Item.ID);
}
