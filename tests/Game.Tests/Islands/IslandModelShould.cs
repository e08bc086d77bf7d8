using System.Text.Json.Nodes;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using Island = Kestrane.Tolvik.Island;
using IslandItem = Kestrane.Tolvik.IslandItem;

namespace Kestrane.Tests.Islands;

public sealed class IslandModelShould : Devices
{
    private readonly FaultyNetwork network = new();

    [Fact]
    public void KeepTheBankLikeTheServers()
    {
        using Installation game = Enter(coins: 1_000_000);
        Island island = game.Player.island!;
        IslandItem[] items = [.. island.IslandItems];
        Assert.Equal(5, items.Length);

        game.Do(() => island.PurchaseIslandItem(items[0], playerIsInTutorial: false));
        Check(game);
        PlayerIslandItem first = island.FindPlayerItem(items[0].Id)!;
        Assert.InRange(first.RemainingBuildTime, 1, items[0].BuildDuration);
        game.Do(() => island.FinishNowIslandItem(first, false));
        Check(game);

        Break(game, items[0].Id);
        game.Do(island.RefreshPlayerItems);
        first = island.FindPlayerItem(items[0].Id)!;
        Assert.Equal(Status.Broken, first.GetStatus());
        game.Do(() => island.RepairIslandItem(items[0], first));
        Check(game);

        Break(game, items[0].Id);
        game.Do(island.RefreshPlayerItems);
        Assert.Equal(items.Skip(1).Sum(item => item.CoinPrice) + items[0].RepairPrice, island.GetRemainingCost());
        IslandBulkBuildResult result = game.Do(() => island.PurchaseAllIslandItems(items, "a button"));
        Assert.Equal((IslandBulkBuildResultStatus.Ok, 4, 1), (result.Status, result.BuiltItems.Count, result.RepairedItems.Count));
        Check(game);
        Assert.All(island.GetIslandItemsStatus().Values, status => Assert.Equal((int)Status.Built, status));
    }

    [Fact]
    public void UndoAPurchaseThatTheServerRefuses()
    {
        using Installation game = Enter(coins: 10);
        Island island = game.Player.island!;
        game.Player.GiveCoins(1_000_000);
        Dictionary<string, long> before = new(game.Player.virtualCurrency);

        var refusal = Assert.Throws<TolvikException>(() => game.Do(() => island.PurchaseIslandItem(island.IslandItems[0], false)));
        Assert.Equal(TolvikErrorCode.InsufficientFunds, refusal.error);
        IslandBulkBuildResult result = game.Do(() => island.PurchaseAllIslandItems(island.IslandItems, ""));

        Assert.Equal((IslandBulkBuildResultStatus.Rejected, "InsufficientFunds"), (result.Status, result.RejectionCode));
        Assert.Equal(before, game.Player.virtualCurrency);
        Assert.Empty(island.PlayerIslandItems);
    }

    /// <summary>The server has sold all buildings, and the game fails over the second: the result names what the game has taken over.</summary>
    [Fact]
    public void SayHowFarItCameWithWhatTheServerHasSold()
    {
        using Installation game = Enter(coins: 1_000_000);
        Island island = game.Player.island!;
        var unknown = new IslandItem(1, new IslandConfiguration(), new IslandCatalogItem { Id = "x", VirtualCurrencyPrices = new() { ["CN"] = 1 } });
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("PurchaseAndBuildItems", StringComparison.Ordinal)
            ? FaultyNetwork.Reply(System.Net.HttpStatusCode.OK, """{"payload":"{\"status\":\"ok\"}"}""") : null;

        IslandBulkBuildResult result = game.Do(() => island.PurchaseAllIslandItems([island.IslandItems[0], unknown, island.IslandItems[1]], ""));
        Assert.Equal(IslandBulkBuildResultStatus.Ok, result.Status);
        Assert.Equal((true, false), (result.Has(island.IslandItems[0]), result.Has(island.IslandItems[1])));
    }

    [Fact]
    public void HaveABuildingToSeeForEachThatIsForSale()
    {
        using Installation game = Enter(coins: 0);
        var islands = new IslandsInfo();
        for (int level = 1; level < islands.LastLevel; level++)
        {
            IslandCatalogStore store = game.Do(() => game.Client.GetServerStore($"island_{level}", "main"));
            Ombrix.Island view = game.Do(() => game.Host.Scenes.Active.Add<IslandLoader>().LoadIsland<Ombrix.Island>(level, _ => true));
            Assert.Equal(store.Items.Select(item => item.Id[^1]), view.Items.Select(item => item.Id[^1]));
            view.Deactivate();
        }
    }

    [Fact]
    public void HaveTheNumberAndTheNamesOfTheServersContent()
    {
        using var game = new PlayedBoard(changeContent: (_, text) => text
            .Replace("\"maxLevel\": 30", "\"maxLevel\": 17")
            .Replace("\"name\": \"Meadow\"", "\"name\": \"Clover\""));
        Assert.Equal("1. Clover", game.Router.islandPage.islandNameText.Text);
        game.Click(game.Router.mainMenu.menuButton);
        game.Run(1f);
        Assert.Equal(("Clover", "1/17"), (game.Router.mainMenu.panel.levelName.Text, game.Router.mainMenu.panel.levelCountText.Text));
    }

    [Fact]
    public void HaveNamesOfTheirOwnWhereTheyBeginAgain()
    {
        var islands = new IslandsInfo();
        islands.Take(new(40, [.. Enumerable.Range(1, 25).Select(number => $"Isle {number}")]));
        Assert.Equal(["1. Isle 1", "21. Isle 21", "26. Isle 1"], ((int[])[1, 21, 26]).Select(islands.GetIslandNameWithNumber));
    }

    [Fact]
    public void BeginAgainAfterTheLastOne()
    {
        var islands = new IslandsInfo();
        int last = islands.Count - 1;
        Assert.All([(1, 1), (last, last), (last + 1, 1), (last + 9, 9), (2 * last, last)], ((int Level, int Expected) at) =>
        {
            Assert.Equal(at.Expected, islands.GetIslandInfoLevel(at.Level));
            Assert.Equal(at.Expected - 1, islands.FindById($"island_{at.Expected}"));
            Assert.StartsWith($"{at.Level}. {islands[at.Expected - 1].Name}", islands.GetIslandNameWithNumber(at.Level));
        });
    }

    private Installation Enter(long coins)
    {
        Installation game = Open(wrapTransport: network.Wrap);
        game.Enter();
        Server.Change(game.Player.GetNakamaId()!, player => player.Balances["CN"] = coins);
        game.Do(game.Player.LoadVirtualCurrencies);
        game.Do(game.Player.LoadLevel);
        return game;
    }

    private void Break(Installation game, string id) => Server.Change(game.Player.GetNakamaId()!, player =>
    {
        var buildings = player.Read<Dictionary<string, JsonObject>>("island", "island_1")!;
        buildings[id]["IsBroken"] = true;
        player.Write("island", "island_1", buildings);
    });

    private static void Check(Installation game) =>
        Assert.Equal(game.Do(game.Client.GetVirtualCurrency), game.Player.virtualCurrency);
}
