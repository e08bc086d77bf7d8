using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using CatalogItem = Kestrane.Tolvik.CatalogItem;

namespace Kestrane.Tests.Prizes;

public sealed class PrizeManagerShould : IDisposable
{
    private const string BY_LEVEL = "by_level";
    private const string LAST_DAY = "daily_w1_7";

    private readonly PlayedPrizes game = new();

    public void Dispose() => game.Dispose();

    /// <summary>The prize of a week's last day: currencies, and a gift with more of them.</summary>
    [Fact]
    public void PayCurrenciesAtOnceAndAGiftsContentWhenItIsUnwrapped()
    {
        long gems = game.Player.GetGems(), steps = game.Player.GetSteps();
        List<string> heard = Listen();
        Task granting = Grant(LAST_DAY);
        Assert.Equal(steps + game.Models.Catalog.Find(LAST_DAY)!.GetVirtualCurrencies()["ST"], game.Player.GetSteps());

        game.RunUntil(() => game.Host.Scenes.Find<GiftPopup>() is { claim.SceneObject.IsActiveInScene: true });
        Assert.Equal(gems, game.Player.GetGems());
        game.Run(0.5f);
        game.Click(game.Find<GiftPopup>().claim);
        game.Await(granting);

        Assert.Equal(gems + game.Models.Catalog.Find("gift_1_content")!.GetVirtualCurrencies()["GM"], game.Player.GetGems());
        Assert.Equal(
            [
                "started", "claimed CN ST", "arrived", "others started",
                "started", "claimed GM ST", "arrived", "others started", "others granted", "granted gift_1_content",
                "others granted", $"granted {LAST_DAY}"
            ],
            heard);
        game.CheckBooks();
    }

    /// <summary>The game reads its balances after the server has paid the prize, but before the player sees it.</summary>
    [Fact]
    public void CountAPrizeOnceThatTheBankAlreadyHolds()
    {
        Dictionary<string, long> bank = game.Player.virtualCurrency;
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances.Add("GM", 5));
        game.Await(game.Router.TakeOverBalances(game.Player));
        game.Await(game.Prizes.GrantVirtualCurrencies(new Dictionary<string, long> { ["GM"] = 5 }, new PrizeOccasion(RewardGainSource.Race)));
        game.Await(game.Prizes.CheckBank(bank));
        game.CheckBooks();
    }

    /// <summary>Shields don't fly to a counter as other currencies do.</summary>
    [Fact]
    public void ShowShieldsAtTheTopAtOnce()
    {
        long held = game.Player.GetShields();
        game.Await(game.Prizes.GrantVirtualCurrencies(new Dictionary<string, long> { ["SH"] = 1 }, new PrizeOccasion(RewardGainSource.Race)));
        Assert.Equal(held + 1, game.Router.topPanel.shields.shieldIndex);
    }

    [Fact]
    public void WaitForItemsToBeGrantedOneAfterTheOther()
    {
        var owner = new SlowOwner();
        game.Prizes.AddOwner("MiniGameTicket", owner);
        Task granting = game.Prizes.GrantPrizes(Bundle("ticket", "ticket", "unknown"), "", RewardGainSource.Race, source: "race");
        game.Run(1f);
        Assert.Equal(1, owner.Received);

        owner.Finish();
        game.Run(1f);
        Assert.False(granting.IsCompleted);
        Assert.Equal(2, owner.Received);

        owner.Finish();
        game.RunFrame();
        Assert.True(granting.IsCompletedSuccessfully);
    }

    [Fact]
    public void EndAGrantWhateverFailsInIt()
    {
        game.ExpectsErrors = true;
        var owner = new SlowOwner();
        game.Prizes.AddOwner("MiniGameTicket", owner);
        List<string> heard = Listen();

        Task broken = game.Prizes.GrantPrizes(Bundle("ticket"), "", RewardGainSource.Race);
        owner.Fail();
        Task empty = game.Prizes.GrantPrizes(Bundle("emptyGift"), "", RewardGainSource.Race);
        Task unseen = game.Prizes.GrantPrizes(Bundle("gift_1"), "", RewardGainSource.Race);
        game.RunUntil(() => game.Host.Scenes.Find<GiftPopup>() != null);
        game.Router.SceneObject.Destroy();
        game.Run(1f);
        Assert.True(broken.IsFaulted && empty.IsFaulted && unseen.IsCanceled);
        Assert.Equal(3, heard.Count(told => told == "granted prize"));
    }

    [Fact]
    public void GrantTheOtherPrizesWhenOneFails()
    {
        var owner = new SlowOwner();
        game.Prizes.AddOwner("MiniGameTicket", owner);
        Task granting = game.Prizes.GrantPrizes([Bundle("ticket"), Bundle("ticket")], "", RewardGainSource.Race);
        game.RunUntil(() => owner.Received == 1);
        owner.Fail();
        game.RunUntil(() => owner.Received == 2);
        owner.Finish();
        game.RunFrame();
        Assert.True(granting.IsFaulted);
    }

    /// <summary>The points are usually shown after everything else that was bought, but before a golden ticket.</summary>
    [Theory]
    [InlineData(false, "others started, others granted, points, granted prize")]
    [InlineData(true, "others started, points, others granted, granted prize")]
    public void ShowThePointsOfAPurchaseOnce(bool isEarly, string expected)
    {
        List<string> heard = Listen();
        game.Prizes.AddOwner("MiniGameTicket", new ImpatientOwner(isEarly));
        game.Await(game.Prizes.GrantPrizes(Bundle("ticket"), "", RewardGainSource.PackPromotion, grantLoyalty: () =>
        {
            heard.Add("points");
            return Task.CompletedTask;
        }));
        Assert.Equal("started, " + expected, string.Join(", ", heard));
    }

    [Fact]
    public void GrantEverythingThatWasSavedUpAtOnce()
    {
        var bank = new PrizeBank(new HashSet<string> { "GM" });
        bank.Add([Find("sog"), Find("gems"), Find("gift_1_content")], null, bet: 5);
        bank.Add(Find("sog"), null, bet: 2);
        Assert.Equal(["sog", "gift_1_content", "sog"], bank.GetCatalogItems().Select(item => item.ItemId));

        long coins = game.Player.GetCoins(), gems = game.Player.GetGems(), steps = game.Player.GetSteps();
        List<string> heard = Listen();
        game.Await(game.Prizes.GrantPrizes(bank, RewardGainSource.Dice));
        Assert.Equal((coins + 3 * 7, gems, steps + 30 * 5), (game.Player.GetCoins(), game.Player.GetGems(), game.Player.GetSteps()));
        Assert.Single(heard, "claimed CN ST");
    }

    private Task Grant(string itemId)
    {
        game.Server.GivePrize(game.Player.GetPlayFabId(), itemId, BY_LEVEL);
        return game.Prizes.GrantPrizes(Find(itemId), BY_LEVEL, RewardGainSource.DailyRewards);
    }

    private CatalogItem Find(string id) => game.Models.Catalog.Find(id)!;

    private CatalogItem Bundle(params string[] items)
    {
        string gift(string content) => $$"""{"Id":"Gift","ItemId":"{{content}}","image_url":"gift"}""";
        var catalog = new Tolvik.Catalog(new VCMultipliersData(), game.Host);
        catalog.Init(
        [
            new CatalogRecord { ItemId = "prize", Bundle = new CatalogRecordBundle { BundledItems = [.. items] } },
            new CatalogRecord { ItemId = "ticket", ItemClass = "MiniGameTicket", CustomData = """{"Id":"MiniGameTicket"}""" },
            new CatalogRecord { ItemId = "unknown", ItemClass = "PackTicket", CustomData = """{"Id":"PackTicket"}""" },
            new CatalogRecord { ItemId = "emptyGift", ItemClass = "Gift", CustomData = gift("nothing") },
            new CatalogRecord { ItemId = "gift_1", ItemClass = "Gift", CustomData = gift("gift_1_content") }
        ]);
        catalog.InitializeBundleItems();
        return catalog.Find("prize")!;
    }

    private List<string> Listen()
    {
        List<string> heard = [];
        game.Prizes.OnPrizesGrantStarted += () => heard.Add("started");
        game.Prizes.OnVcPrizesClaimed += (prizes, _) => heard.Add($"claimed {string.Join(' ', prizes.Keys.Order())}");
        game.Prizes.OnVcPrizesClaimedAfterEffects += _ => heard.Add("arrived");
        game.Prizes.OnNonVcPrizesGrantStarted += () => heard.Add("others started");
        game.Prizes.OnNonVcPrizesGranted += (_, _) => heard.Add("others granted");
        game.Prizes.OnPrizesGranted += (_, items) => heard.Add($"granted {string.Join(' ', items.Select(item => item.ItemId))}");
        return heard;
    }

    /// <summary>Grants its items only when the test lets it.</summary>
    private sealed class SlowOwner : IBundleItemOwner
    {
        private TaskCompletionSource current = new();

        public int Received { get; private set; }

        public void Finish() => current.SetResult();
        public void Fail() => current.SetException(new InvalidOperationException("a broken game"));

        public Task Receive(IBundleItem item, PrizeOccasion occasion)
        {
            Received++;
            current = new TaskCompletionSource();
            return current.Task;
        }
    }

    private sealed class ImpatientOwner(bool isEarly) : IBundleItemOwner
    {
        public Task Receive(IBundleItem item, PrizeOccasion occasion) => isEarly ? occasion.GrantLoyalty!() : Task.CompletedTask;
    }
}
