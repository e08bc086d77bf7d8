using System.Net;
using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using Notification = Kestrane.Ombrix.Notification;
using Notifications = Kestrane.Ombrix.Notifications;

namespace Kestrane.Tests.Raids;

public class IncomingRaidsShould
{
    private static readonly Raider mina = new("neighbour_01", "Mina <b>", "fox"), otto = new("neighbour_02", "Otto", "bear");

    [Fact]
    public void BeCountedAtOnceAndShownOneAfterTheOther()
    {
        using PlayedBoard board = Settle();
        Come(board, (hardships, player, now) =>
        {
            hardships.Rob(player, mina, now);
            hardships.Attack(player, otto, hardships.Weakest(player)!, now);
            hardships.Attack(player, otto, hardships.Weakest(player)!, now);
        });

        Notification steal = WaitForToast(board);
        Assert.IsType<StealNotification>(steal);
        Assert.Equal("<color=#FFD65C>" + Label.Escape("Mina <b>") + "</color>.\nStole 21,000 from you.", steal.text.Text);
        board.RunUntil(() => board.Player.island!.CompletedItems.Select(item => item.Id).SequenceEqual(["island_10_item_2"]));
        Assert.True(steal.IsShown);

        board.RunUntil(() => !steal.IsShown);
        Assert.Equal("you blocked <color=#FFD65C>Otto</color>'s attack", WaitForToast(board).text.Text);
        board.RunUntil(() => Toasts(board).notificationDictionary.TrueForAll(row => !row.notification.IsShown));
        Assert.Equal("<color=#FFD65C>Otto</color> Attacked your island.", WaitForToast(board).text.Text);
        Assert.Equal(["True", "False"], board.Events.Where(sent => sent["event"] == "Attacked_notifaction").Select(sent => sent["blocked"]));
        board.AssertEqualBooks();
    }

    /// <summary>
    /// The player has won a shield since the raid. The game, which hasn't heard of the raid, had no room for the shield and gave a step
    /// instead.
    /// </summary>
    [Fact]
    public void LeaveEqualBooksWhenTheNewsOfThemComesLate()
    {
        using PlayedBoard board = Settle(shields: 3);
        Come(board, (hardships, player, now) =>
        {
            hardships.Attack(player, otto, hardships.Weakest(player)!, now.AddSeconds(-15));
            player.Balances.Add("SH", 1);
        });
        board.Player.GiveSteps(1);
        WaitForToast(board);
        board.Run(30f);
        board.AssertEqualBooks();
    }

    /// <summary>A message over a popup would be in the way, and one behind it couldn't be seen.</summary>
    [Fact]
    public void WaitUntilNoPopupIsOpen()
    {
        using PlayedBoard board = Settle();
        board.Router.popUps.Open("settingsPopup").Forget("Opening a popup");
        board.Run(1f);
        Come(board, (hardships, player, now) => hardships.Rob(player, mina, now));
        board.RunUntilTold(() => board.Player.GetCoins() == board.ServerBank["CN"]);
        board.Run(5f);
        Assert.DoesNotContain(Toasts(board).notificationDictionary, row => row.notification.IsShown);
        board.AssertEqualBooks();

        board.Router.popUps.Close("settingsPopup");
        WaitForToast(board);
    }

    /// <summary>The cards of a set lie over the page of their tab, and would cover the message.</summary>
    [Fact]
    public void WaitUntilTheSetOfCardsIsClosed()
    {
        using PlayedBoard board = Settle();
        CardsView set = board.Router.SceneObject.GetAllBelow<CollectionPage>().Single().cardsView;
        set.Show();
        Come(board, (hardships, player, now) => hardships.Rob(player, mina, now));
        board.RunUntil(() => board.Player.GetCoins() < 1_000_000);
        board.Run(2f);
        Assert.DoesNotContain(Toasts(board).notificationDictionary, row => row.notification.IsShown);

        set.Hide();
        WaitForToast(board);
    }

    /// <summary>The coins fall there too, where the player is about to spend them.</summary>
    [Fact]
    public void BeToldOnTheIsland()
    {
        using PlayedBoard board = Settle(shields: 0);
        board.Click(board.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        board.Run(1f);
        Come(board, (hardships, player, now) => hardships.Rob(player, mina, now));
        Notification theft = WaitForToast(board);
        board.Run(0.5f);
        board.Click(theft.answer);
        board.RunUntil(() => !theft.IsShown);
        Assert.Equal(mina.Id, board.Managers.Features.Get<Revenge>().OpponentId);

        Come(board, (hardships, player, now) => hardships.Attack(player, otto, hardships.Weakest(player)!, now));
        Notification attack = WaitForToast(board);
        board.Run(0.5f);
        board.Click(attack.answer);
        board.RunUntil(() => board.Router.islandPage.itemPopUp.currentSelectedItem is { isBroken: true });
    }

    [Fact]
    public void LeadToTheBrokenBuilding()
    {
        using PlayedBoard board = Settle(shields: 0);
        Come(board, (hardships, player, now) => hardships.Attack(player, otto, hardships.Weakest(player)!, now));
        Notification toast = WaitForToast(board);
        board.Run(0.5f);
        board.Click(toast.answer);
        board.RunUntil(() => board.Router.menuTabs.GetCurrentTab()!.id == MenuTabConstants.ISLAND_TAB_NAME);
        Assert.Single(board.Router.islandPage.currentIsland!.Items, item => item.isBroken);

        // The building's panel shows who has broken it.
        NamePlate attacker = board.Router.islandPage.itemPopUp.attacker;
        board.RunUntil(() => attacker.SceneObject.IsActiveInScene);
        board.Run(0.5f);
        Assert.Equal("Otto", attacker.name.Text);
        board.Click(attacker.face);
        board.RunUntil(() => board.Router.popUps.OpenPopups is [AvatarPopup { SceneObject.IsActiveInScene: true }]);
        board.Run(0.5f);
        board.PressBack();
        board.RunUntil(() => board.Router.popUps.OpenPopups.Count == 0);

        // So does the building itself.
        board.Run(0.5f);
        board.Click(board.Router.islandPage.currentIsland!.Items.Single(item => item.isBroken).attacker);
        board.RunUntil(() => board.Router.popUps.OpenPopups is [AvatarPopup { SceneObject.IsActiveInScene: true }]);
    }

    [Fact]
    public void BePaidBackWithTheNextRaid()
    {
        using var board = new RaidingBoard();
        board.Server.Change(board.Player.GetPlayFabId(), player => player.Balances["CN"] += 100_000);
        board.Player.GiveCoins(100_000);
        Come(board, (hardships, player, now) => hardships.Rob(player, otto, now));
        Notification toast = WaitForToast(board);
        board.Run(0.5f);
        board.Click(toast.answer);
        board.RunUntil(() => !toast.IsShown);
        board.Run(1f);

        StealMiniGame steal = board.GoStealing();
        Assert.Equal("Otto", steal.avatarCard.name.Text);
        board.OpenChests(steal);
        board.GoHome(steal);
        Assert.Equal(board.ServerBank["CN"], board.Player.GetCoins());
    }

    /// <summary>The game stays connected all day, and restarts when the player returns.</summary>
    [Fact]
    public void BeShownAfterADayWithTheGameLeftOpen()
    {
        using PlayedBoard board = Settle(shields: 0);
        board.Server.Change(board.Player.GetPlayFabId(), player =>
            player.Store.Execute("UPDATE players SET created = created - 864000 WHERE id = ?1", player.Id));
        board.Build();
        board.ComeBackAt(board.Host.Clock.Provider.GetUtcNow().AddDays(1).ToString("O"));

        Assert.Equal(2, board.Server.Look(board.Player.GetPlayFabId(), player => Hardships.Of(player).Count));
        board.AssertEqualBooks();
    }

    /// <summary>A popup opens for broken buildings only.</summary>
    [Fact]
    public void BeSummedUpInOneLineAfterAnAbsence()
    {
        using var board = new PlayedBoard(player =>
        {
            DateTimeOffset morning = HeadlessGame.Today.GetUtcNow();
            player.LastSeen = morning.AddHours(-9);
            player.Write("hardships", new List<Blow>
            {
                new(OutcomeIds.STEAL, morning.AddHours(-20), mina.Id, IsByPlayer: false, Coins: 7_000),
                new(OutcomeIds.STEAL, morning.AddHours(-6), mina.Id, IsByPlayer: false, Coins: 21_000),
                new(OutcomeIds.ATTACK, morning.AddHours(-3), otto.Id, IsByPlayer: false),
            });
        });
        Notification toast = WaitForToast(board);
        Assert.Equal("21K coins stolen\n1 attack stopped", toast.text.Text);
        board.Run(0.5f);
        board.Click(toast.answer);
        board.RunUntil(() => board.Router.popUps.OpenPopups is [Ombrix.News { SceneObject.IsActiveInScene: true }]);
    }

    /// <summary>The connection was cut during the raid, and the game read its balances before the news of the raid came.</summary>
    [Fact]
    public void CountOnceWhenTheBankIsReadBeforeTheNewsComes()
    {
        using PlayedBoard board = Settle(wrapTransport: new FaultyNetwork().Wrap);
        board.Cable!.Cut();
        Come(board, (hardships, player, now) => hardships.Rob(player, mina, now));
        board.Router.TakeOverBalances(board.Player).Forget("Reading the bank");
        WaitForToast(board);
        board.Run(1f);
        board.AssertEqualBooks();
    }

    /// <summary>
    /// The raid comes after the game has read its balances, but before it can receive news. Older news may still be waiting on the server
    /// then.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CountWhenTheyComeWhileTheGameStarts(bool isPastKept)
    {
        var network = new FaultyNetwork();
        using PlayedBoard board = Settle(shields: 0, wrapTransport: network.Wrap);
        int reads = 0;
        network.LosesAnswer = request =>
        {
            if (request.RequestUri!.AbsolutePath.EndsWith("GetPlayerIslandItems", StringComparison.Ordinal) && ++reads == 1)
            {
                Come(board, (hardships, player, now) =>
                {
                    hardships.Rob(player, mina, now);
                    hardships.Attack(player, otto, hardships.Weakest(player)!, now);
                });
                network.RefusedPath = null;
            }
            return false;
        };
        if (isPastKept)
            network.RefusedPath = "/v2/notification";
        board.ComeBackAt(board.Host.Clock.Provider.GetUtcNow().AddHours(3).ToString("O"));
        board.Run(30f);
        board.AssertEqualBooks();
        Assert.Single(board.Player.island!.CompletedItems);
    }

    /// <summary>The balances that the game reads at its start already include all earlier raids.</summary>
    [Fact]
    public void IgnoreNewsFromBeforeTheStart()
    {
        using var board = new PlayedBoard(player =>
        {
            player.Level = 10;
            player.Balances["CN"] = 1_000_000;
            player.Store.Execute(
                "INSERT INTO notifications (player, subject, content, code, created) VALUES (?1, '', '{\"name\":\"Mina\",\"amount\":5}', 1, 0)",
                player.Id);
        });
        board.Run(5f);
        board.AssertEqualBooks();
        Assert.Equal(0, CountWaiting(board));
    }

    /// <summary>
    /// The server refuses to delete the news at first. The player must still see it only once, and the game must delete it later.
    /// </summary>
    [Fact]
    public void BeDeletedFromTheServerAfterAFailure()
    {
        var network = new FaultyNetwork();
        using PlayedBoard board = Settle(wrapTransport: network.Wrap);
        network.Answer = request => request.Method == HttpMethod.Delete ? FaultyNetwork.Reply(HttpStatusCode.NotFound) : null;
        Come(board, (hardships, player, now) => hardships.Rob(player, mina, now));
        Notification toast = WaitForToast(board);
        board.RunUntil(() => !toast.IsShown);
        Assert.Equal(1, CountWaiting(board));

        network.Answer = _ => null;
        board.Cable!.Cut();
        board.RunUntil(() => CountWaiting(board) == 0);
        board.Run(5f);
        Assert.DoesNotContain(Toasts(board).notificationDictionary, row => row.notification.IsShown);
        board.AssertEqualBooks();
    }

    [Fact]
    public void BeShownWhereTheNetworkAllowsNoWebSocket()
    {
        using PlayedBoard board = Settle(wrapTransport: transport => transport);
        board.Cable!.RefusesSockets = true;
        board.Cable.Cut();
        board.Run(1f);
        Come(board, (hardships, player, now) => hardships.Rob(player, mina, now));
        WaitForToast(board);

        // So soon after the start, the game may ask for the bank instead of counting the raid itself.
        board.Run(1f);
        board.AssertEqualBooks();
    }

    private static PlayedBoard Settle(int shields = 1, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) => new(player =>
    {
        player.Level = 10;
        player.Balances["CN"] = 1_000_000;
        player.Balances["SH"] = shields;
        player.Write("island", "island_10", new Dictionary<string, Building>
        {
            ["island_10_item_1"] = new(DateTimeOffset.UnixEpoch, IsBuilt: true),
            ["island_10_item_2"] = new(DateTimeOffset.UnixEpoch, IsBuilt: true),
        });
    }, wrapTransport: wrapTransport, hasCable: wrapTransport != null);

    private static long CountWaiting(PlayedBoard board) => board.Server.Look(
        board.Player.GetPlayFabId(), player => player.Store.Value<long>("SELECT count(*) FROM notifications WHERE player = ?1", player.Id));

    private static void Come(PlayedBoard board, Action<Hardships, PlayerSession, DateTimeOffset> raid) =>
        board.Server.Change(board.Player.GetPlayFabId(), player =>
            raid(board.Server.Get<Hardships>(), player, board.Host.Clock.Provider.GetUtcNow()));

    private static Notifications Toasts(PlayedBoard board) => board.Router.Find<Notifications>("raidToasts")!;

    private static Notification WaitForToast(PlayedBoard board)
    {
        Notification? shown = null;
        board.RunUntil(() => (shown = Toasts(board).notificationDictionary.Find(row => row.notification.IsShown).notification) != null);
        return shown!;
    }
}
