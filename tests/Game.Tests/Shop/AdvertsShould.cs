using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Analytics;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop;

public sealed class AdvertsShould : IDisposable
{
    private readonly Vendor vendor = new();
    private StartedServer server = null!;
    private StartedGame game = null!;

    private AdsManager Ads => game.Find<GameManager>().Managers!.Features.Get<AdsManager>();

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    [Theory]
    [InlineData("Rewarded", 1, 2, 4, 8)]
    [InlineData("Opportunistic", 2, 2, 9, 2, 9)]
    public void BeRequestedAgainAfterAPause(string type, params int[] pauses)
    {
        Start($$"""
            { "retry_delay_seconds": 2, "retry_break_delay_seconds": 9, "ad_rewarded_units_vrell": [{ "unit_id": "a", "unit_type": "{{type}}" }] }
            """);
        List<double> looks = [];
        vendor.OnLoad += () => looks.Add(game.Host.Clock.RealTime);
        vendor.Begin();
        game.Run(pauses.Sum() + 1f);

        Assert.Equal(pauses, looks.Zip(looks.Skip(1), (one, next) => (int)Math.Round(next - one)));
        Assert.False(Ads.HasAd);
        Assert.False(game.Await(Ads.WatchAd(PrizeSource.Island, "", "")));
        Assert.Empty(vendor.Heard("shows"));
    }

    /// <summary>An advert that isn't watched to its end counts as not seen.</summary>
    [Fact]
    public void ShowTheMostValuableOneAndReportWhatItHasEarned()
    {
        (vendor.Worth["poor"], vendor.Worth["rich"]) = (0.01, 0.03);
        Start("""
            { "ad_rewarded_units_vrell": [{ "unit_id": "poor" }, { "unit_id": "rich" }, { "unit_id": "none" }],
              "ad_promotions_config": [{ "promotion_id": "dear", "min_rev": 0.01, "max_rev": 0.03 },
                { "promotion_id": "rare", "min_rev": 0.01, "max_rev": 0.06 }] }
            """);
        Assert.False(Ads.AllowsPromotion("rare"));
        vendor.Begin();
        game.Run(1f);
        Assert.Equal(new PreloadAdStatus(0.03, 0.02, 3, 2), Ads.GetPreloadAdStatus());
        Assert.Equal((false, true, true), (Ads.AllowsPromotion("dear"), Ads.AllowsPromotion("rare"), Ads.AllowsPromotion("any other")));

        vendor.IsWatched = false;
        Assert.False(game.Await(Ads.WatchAd(PrizeSource.Store, "film", "")));
        Assert.DoesNotContain("Ad View", vendor.Heard("attribution"));
        vendor.IsWatched = true;
        Assert.True(game.Await(Ads.WatchAd(PrizeSource.Promotion, "film", "")));
        game.Run(0.1f);

        Assert.Equal(["rich Store", "rich Promotion_film"], vendor.Heard("shows"));
        Assert.Contains("Ad View", vendor.Heard("attribution"));
        Assert.Contains("revenue MAX 0.03 USD", vendor.Heard("attribution"));
        Assert.Contains(vendor.Heard("counted"), line =>
            line.StartsWith("ad_impression ad_platform=MAX ad_unit=rich country=DK", StringComparison.Ordinal));
        Assert.Contains("ad_view ad_network=a friend ad_unit=rich", vendor.Heard("ads"));
        Assert.Contains("ad_clicked ad_network=a friend ad_unit=rich", vendor.Heard("ads"));
        Assert.Contains("rewarded_ad_opportunity", vendor.Heard("ads"));
        IReadOnlyDictionary<string, string> closed = Assert.Single(game.Events, sent => sent["event"] == "ad_closed_and_was_rewarded");
        Assert.Equal(("Promotion", "film", "rich", "DK"), (closed["source"], closed["offer_id"], closed["adUnit"], closed["country"]));
    }

    [Fact]
    public void AllBeShownEvenIfTheyAreWorthTheSame()
    {
        (vendor.Worth["one"], vendor.Worth["other"]) = (0.02, 0.02);
        Start("""{ "ad_rewarded_units_vrell": [{ "unit_id": "one" }, { "unit_id": "other" }] }""");
        vendor.Begin();
        game.Run(1f);
        vendor.Worth.Clear();
        Assert.True(game.Await(Ads.WatchAd(PrizeSource.Store, "", "")));
        Assert.True(game.Await(Ads.WatchAd(PrizeSource.Store, "", "")));
        Assert.Equal(["one Store", "other Store"], vendor.Heard("shows"));
        Assert.False(Ads.HasAd);
    }

    private void Start(string config)
    {
        server = new StartedServer(
            HeadlessGame.Today, (_, text) => text.Replace("\"singular_enabled\": false", "\"singular_enabled\": true", StringComparison.Ordinal),
            new() { ["title-data"] = $$"""{ "text": {{Json.Write(new Dictionary<string, string> { ["ads_config"] = config })}} }""" });
        game = new StartedGame(server);
        game.Config.Platform = vendor.AsPlatform();
        game.Start();
        game.RunToBoard();
        game.Run(1f);
    }
}
