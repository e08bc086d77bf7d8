using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Analytics;

public sealed class PlayerMilestonesShould : IDisposable
{
    private readonly PlayedGame game = new();
    private readonly Vendor vendor = new();
    private readonly Player player;
    private readonly PlayerMilestones milestones;

    public PlayerMilestonesShould()
    {
        player = new Player(
            game.Client, new TitleData(), new FacebookSignIn(new NoSocialLogin(), game.Host), new NoProtectedStore(), null, game.Host);
        game.Await(player.AnonymousLogin(PlayedGame.DEVICE));
        milestones = new PlayerMilestones(
            new CompositeMarketingProvider(vendor.AsPlatform(), game.Host), player, new Tolvik.Game(new TitleData(), game.Host.Preferences));
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(5, 3, "Level Up, Reach Level 3, Reach Level 3 in 8H")]
    [InlineData(25, 3, "Level Up, Reach Level 3")]
    [InlineData(5, 351, "Level Up")]
    [InlineData(5, 400, "Level Up, Reach Level 400")]
    public void BeReportedForLevels(int hours, int level, string expected)
    {
        game.Sleep(hours * 3600f);
        player.OnLevelChanged.Add(milestones.TellLevel);

        // The test doesn't need the server to accept the level.
        _ = game.Await(Record.ExceptionAsync(() => player.SetLevel(level)).AsTask());

        Assert.Equal(expected.Split(", "), vendor.Heard("attribution"));
        Assert.Equal([$"level_start level={level}", $"Reach_Level_{level}"], vendor.Heard("counted"));
    }

    [Theory]
    [InlineData(2, 0, 0, 499, "First Time Purchase, First Time Purchase in 12H, 3$ IAP Rev x in first 60 d")]
    [InlineData(13, 2, 1000, 1500, "Made 3 purchases, Purchase in 24H, 18$ IAP Rev x in first 60 d")]
    [InlineData(61 * 24, 1, 1000, 1500, "Second Time Purchase")]
    [InlineData(48, 6, 1900, 99, "")]
    public void BeReportedForPurchases(int hours, int earlier, int paidBefore, int price, string expected)
    {
        game.Sleep(hours * 3600f);
        (player.statistics["Purchases"], player.statistics["total_purchase_60"]) = (earlier, paidBefore);

        milestones.TellPurchase(new SoldItem(NewItem(price), "order 1", "RM-STORE"));

        string[] heard = [.. vendor.Heard("attribution")];
        Assert.StartsWith("purchase order 1 Value=", heard[0]);
        Assert.Equal($"In App Purchase Revenue={price} payment_method=RM-STORE", heard[1]);
        Assert.Equal(expected, string.Join(", ", heard[2..]));
    }

    /// <summary>The device's store knows nothing of these purchases, so the services get all details.</summary>
    [Fact]
    public void BeReportedForPurchasesInTheWebShop()
    {
        player.statistics["total_purchase_dtc"] = 1000;
        milestones.TellPurchase(new SoldItem(NewItem(1500), "order 1", "RM-BRUMEDO"));

        Assert.Equal(
            ["__iap__", "iap_apple_dtc", "$18 IAP DTC Rev", "In App Purchase Revenue=1500 payment_method=RM-BRUMEDO"],
            vendor.Heard("attribution").Take(4).Select(line =>
                line.Contains("_dtc", StringComparison.Ordinal) || line.StartsWith("__", StringComparison.Ordinal) ? line.Split(' ')[0] : line));
        Assert.Contains(vendor.Heard("counted"), line =>
            line.StartsWith("D2C_purchase ", StringComparison.Ordinal) && line.EndsWith("source=out_of_store", StringComparison.Ordinal));
    }

    [Fact]
    public void LeaveOutPurchasesThatCostNoMoney()
    {
        milestones.TellPurchase(new SoldItem(NewItem(499), TransactionId: null, "VC"));
        Assert.Empty(vendor.Told);
    }

    private ShopItem NewItem(int price) => new(new ServerStoreItem
    {
        id = "gems",
        start_time = "2020-01-01T00:00:00Z",
        end_time = "2099-01-01T00:00:00Z",
        playfab_store_item = new() { ItemId = "gems_1", StoreId = "store", VirtualCurrencyPrices = new() { [Currencies.REAL_MONEY] = price } }
    }, catalogItem: null, game.Host);
}
