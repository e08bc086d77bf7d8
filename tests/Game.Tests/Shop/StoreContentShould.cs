using System.Text.Json.Nodes;
using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop;

public sealed class StoreContentShould : IDisposable
{
    private readonly PlayedBoard game = new();

    public void Dispose() => game.Dispose();

    /// <summary>The game ignores a misspelt field, and can't sell a misspelt prize.</summary>
    [Fact]
    public void BeUnderstoodByTheGame()
    {
        string[] fields = [.. typeof(ServerStoreItem).GetProperties().Select(property => property.Name)];
        string[] limits = [.. typeof(ServerCustomData).GetProperties().Select(property => property.Name)];
        Tolvik.Catalog catalog = game.Models.Catalog;
        Assert.All(game.Server.Get<Server.Shop>().All, goods =>
        {
            JsonObject record = goods.Copy();
            Assert.Empty(record.Select(field => field.Key).Except(fields));
            Assert.Empty(goods.CustomData.Select(field => field.Key).Except(limits));
            Assert.Empty(goods.Terms.Price.Keys.Except(game.Player.virtualCurrency.Keys));

            Assert.All(goods.Terms.Weekdays, day => Assert.True(Enum.TryParse<DayOfWeek>(day, out _), day));

            ServerStoreItem item = Tolvik.Json.Read<ServerStoreItem>(record.ToJsonString())!;

            // A missing picture is logged as an error, which fails the test.
            foreach (Dictionary<string, object?> image in item.images!)
                game.Host.Assets.GetPicture((string)image["image_address"]!);

            if (goods.Terms.IsOfStore)
                Assert.Contains(catalog.Find(goods.Terms.Bundle_Id)?.Tags[0], (string?[])["daily", "steps", "coins", "gems", "cardPack", "board"]);
            else
                Assert.All([item.prize_bundle, item.backup_prize_bundle], Exists);
        });

        void Exists(PrizeBundle prize)
        {
            Assert.False(prize.IsEmpty());
            Assert.True(string.IsNullOrEmpty(prize.bundle_id) || catalog.Find(prize.bundle_id) != null, prize.bundle_id);
            Assert.Empty((prize.virtual_currencies ?? []).Keys.Except(game.Player.virtualCurrency.Keys));
        }
    }

    /// <summary>The server pays for an offer's bar, and warns of names that don't exist.</summary>
    [Fact]
    public void KnowThePopupsOfOffers()
    {
        Dictionary<string, PopUp> popups = game.Host.Assets.NamesOf<ILayout<CommercialPopup>>()
            .ToDictionary(name => name, name => game.Await(game.Router.popUps.FindAsync(name))!);
        Assert.Equal(popups.Where(popup => popup.Value is MultiOfferPopup).Select(popup => popup.Key).Order(), OfferPopups.OfSections.Order());
        Assert.Equal(popups.Where(popup => popup.Value is not MultiOfferPopup).Select(popup => popup.Key).Order(), OfferPopups.OfGoods.Order());
        Assert.All(popups, popup => Assert.Equal((popup.Value as MultiOfferPopup)?.gaeBar != null, OfferPopups.HasBar(popup.Key)));
    }

    /// <summary>An offer, an event or an invitation whose trigger never happens would never open.</summary>
    [Fact]
    public void NameNoTriggerThatNeverHappens() => Assert.Empty(game.Server.Get<Content>().IdleTriggers);

    /// <summary>
    /// On every level, coins for gems must be worth more than any that are free. The same holds for crates that cost gems beside crates
    /// with free coins.
    /// </summary>
    [Fact]
    public void SellMoreThanItGivesAway()
    {
        Server.Shop shop = game.Server.Get<Server.Shop>();
        var coins = (
            from goods in shop.All
            let terms = goods.Terms
            let item = terms.IsOfStore
                ? game.Server.Get<Server.Catalog>()[terms.Bundle_Id!].Bundle.BundledVirtualCurrencies : terms.prize_bundle.virtual_currencies
            select (goods.Terms, Line: (string?)goods.Copy()["multi_offer_id"], Amount: item?.GetValueOrDefault("CN") ?? 0)).ToArray();
        string?[] lines = [.. coins.Where(offer => IsFree(offer.Terms) && offer.Amount > 0).Select(offer => offer.Line)];
        for (int level = 1; level <= game.Server.Get<IslandStores>().MaxLevel; level++)
        {
            long most = coins.Where(offer => IsFree(offer.Terms) && offer.Terms.Level <= level).Select(Worth).DefaultIfEmpty().Max();
            Assert.All(
                coins.Where(offer => offer.Terms.Price.ContainsKey("GM") && offer.Terms.Level <= level
                    && (offer.Amount > 0 || lines.Contains(offer.Line))),
                offer => Assert.True(Worth(offer) > most, $"{offer.Terms.Id} is worth {Worth(offer)} on level {level}, but {most} are free."));

            long Worth((Terms Terms, string? Line, uint Amount) offer) =>
                PrizeScaling.Scale(game.Server.Get<Server.Prizes>().Multipliers, offer.Terms.VcMultipliers_Id, level, "CN", offer.Amount);
        }

        static bool IsFree(Terms terms) => terms.Price.Count == 0;
    }

    /// <summary>Offers of the same time must not have their badges at the same place of the board.</summary>
    [Fact]
    public void HaveRoomForTheirBadges()
    {
        var places =
            from goods in game.Server.Get<Server.Shop>().All
            let item = Tolvik.Json.Read<ServerStoreItem>(goods.Copy().ToJsonString())!
            where item is { has_badge: true, badge_tab: null }
            from day in goods.Terms.Weekdays.Count > 0 ? goods.Terms.Weekdays : [.. Enum.GetNames<DayOfWeek>()]
            group item.multi_offer_id ?? item.id by (day, item.badge_on_right);
        Assert.All(places, offers => Assert.Single(offers.Distinct()));
    }
}
