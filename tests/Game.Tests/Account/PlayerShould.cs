using System.Globalization;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Account;

public sealed class PlayerShould : Devices
{
    private readonly MovedTime serverTime;

    public PlayerShould() : this(new MovedTime())
    {
    }

    private PlayerShould(MovedTime clock) : base(clock) => serverTime = clock;

    [Fact]
    public void AnnounceEachChangeOfTheBank()
    {
        using Installation game = Open();
        game.Enter();
        Player player = game.Player;
        long coins = player.GetCoins();
        var heard = new List<string>();
        player.OnAddingVC += () => heard.Add("adding");
        player.OnCoinsChanged.Add(() => heard.Add($"coins {player.GetCoins() - coins}"));
        player.OnVcUpdated += (code, change) => heard.Add($"{code} {change}");

        player.AddVirtualCurrency(new Dictionary<string, long> { ["CN"] = 100 });
        player.ReduceVirtualCurrency(new Dictionary<string, long> { ["CN"] = coins + 120, ["SV"] = 1 });
        Assert.Equal(["adding", "coins 100", "CN 100", $"coins {-coins - 20}", $"CN {-coins - 120}", "SV -1"], heard);
        Assert.Equal(-20, player.GetCoins());

        // Currencies before the unknown one are added, and those after it aren't.
        Assert.Throws<KeyNotFoundException>(() =>
            player.AddVirtualCurrency(new Dictionary<string, long> { ["CN"] = 20, ["??"] = 1, ["GM"] = 1000 }));
        Assert.Equal(0, player.GetCoins());
        Assert.True(player.GetGems() < 1000);
    }

    [Theory]
    [InlineData(2, "RM-BRUMEDO", "1 5 5 5 5")]
    [InlineData(30, "RM", "1 5 0 5 0")]
    [InlineData(61 * 24, "RM-BRUMEDO", "1 5 0 0 5")]
    public void CountPurchasesByTheAgeOfTheAccount(int hours, string paymentMethod, string expected)
    {
        serverTime.Advance(TimeSpan.FromHours(-hours));
        using Installation game = Open();
        game.Enter();

        game.Player.OnPurchaseShop(new("RM", 5), paymentMethod);
        string[] names = ["Purchases", "total_purchase", "total_purchase_1", "total_purchase_60", "total_purchase_dtc"];
        Assert.Equal(expected, string.Join(' ', names.Select(game.Player.GetStatisticForAnalytics)));
    }

    [Theory]
    [InlineData(49, -1, false)]
    [InlineData(50, -1, true)]
    [InlineData(50, 0, false)]
    public void ReportTheStepsOfADayOnALaterOne(int spent, int day, bool isReported)
    {
        var network = new FaultyNetwork();
        using Installation game = Open(wrapTransport: network.Wrap);
        game.Enter();
        string date = game.Host.Clock.Provider.GetUtcNow().AddDays(day).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        game.Host.Preferences.SetText("spendDate", date);

        using (var today = new DailySpendManager(game.Client, game.Player, game.Host))
        {
            game.Host.Preferences.SetInt("Spend${CURRENCY}", spent);
            today.Init();
            game.Player.ReduceVirtualCurrency(new Dictionary<string, long> { ["ST"] = 3 });
            game.Player.GiveSteps(2);

            // A prize that the player has yet to see isn't spent.
            game.Player.HoldBack(new Dictionary<string, long> { ["ST"] = 1 });
        }

        game.RunUntilIdle();
        Assert.Equal(isReported, network.Requests.Any(request => request.Path == "/v2/rpc/DailyStepsSpent"));
        Assert.Equal(day == 0 ? spent + 3 : 3, game.Host.Preferences.GetInt("Spend${CURRENCY}"));
    }

    [Fact]
    public void HaveItsActionsCountedWhateverTheListenersDo()
    {
        using Installation game = Open();
        game.Enter();
        game.ExpectsErrors = true;
        using var observer = new PlayerActionObserver(game.Player, game.Host);
        var counted = new List<PlayerActionData>();
        observer.OnPlayerAction += counted.Add;
        observer.OnPlayerAction += _ => throw new InvalidOperationException("a broken mission");

        game.Player.ReduceVirtualCurrency(new Dictionary<string, long> { ["CN"] = 30 });
        observer.SetFilter([PlayerActionType.PURCHASE]);
        observer.DispatchAction(new PlayerActionData(PlayerActionType.BET, 3));
        observer.DispatchAction(new PlayerActionData(PlayerActionType.PURCHASE, 1));

        Assert.Equal(
            [new PlayerActionData(PlayerActionType.SPEND, 30, VcItem: "CN"), new PlayerActionData(PlayerActionType.PURCHASE, 1)], counted);
    }

    [Fact]
    public void BeGreetedByTheTimeOfDay()
    {
        using Installation game = Open();
        game.Enter();
        string word = game.Host.Clock.Provider.GetLocalNow().Hour switch
        {
            < 5 => "night",
            < 12 => "morning",
            < 18 => "afternoon",
            _ => "evening"
        };

        game.Login.DisplayGreeting(game.TitleData);
        game.Run(1f);
        Assert.Contains(word, game.Login.greetingMessageHandler.greetingMessage.Text);
    }

    [Fact]
    public void PayForANewNameOnlyWhenItIsTaken()
    {
        using Installation game = Open();
        game.Enter();
        Server.Change(game.Player.GetPlayFabId(), player => player.Balances["GM"] = 130);
        game.Do(game.Player.LoadVirtualCurrencies);
        game.Player.LoadAvailableAvatars();
        string avatar = game.Player.AvatarKeys[^1];

        var refusal = Assert.Throws<TolvikException>(() => game.Do(() => game.Player.UpdateAvatarAndNickname(avatar, "<b>", false, "GM", 100)));
        Assert.Equal(TolvikErrorCode.Other, refusal.error);
        Assert.Equal(130, game.Player.GetGems());

        game.Do(() => game.Player.UpdateAvatarAndNickname(avatar, "Ada", false, "GM", 100));
        Assert.Equal(("Ada", 30L), (game.Player.DisplayName, game.Player.GetGems()));
        game.Do(game.Player.LoadNakamaPlayer);
        Assert.Equal(("Ada", avatar), (game.Player.DisplayName, game.Player.AvatarSource));
    }
}
