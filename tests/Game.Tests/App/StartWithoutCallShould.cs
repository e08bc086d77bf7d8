using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.App;

public sealed class StartWithoutCallShould : IDisposable
{
    /// <summary>Without these there is nothing to play. The first one is how the game finds out whether the server is there.</summary>
    private static readonly string[] needed =
    [
        "/generate_204", "/hosted/LoginWithDevice", "/v2/account/authenticate/device", "/v2/account", "/hosted/GetTitleData",
        "/v2/rpc/GetStaticMetadata", "/v2/rpc/GetPlayerVirtualCurrency", "/v2/rpc/GetServerStore", "/v2/rpc/GetPlayerIslandItems",
        "/v2/rpc/GetFromBucket"
    ];

    private readonly StartedServer server = new(HeadlessGame.Today);

    /// <summary>The server fails for good over one call of the start after the other.</summary>
    [Fact]
    public void ComeToABoardThatCanBePlayed()
    {
        var network = new FaultyNetwork();
        Start(network);
        string[] calls = [.. network.Requests.Select(request => request.Path).Distinct()];
        Assert.Empty(needed.Except(calls));
        Assert.All(calls.Except(needed), call => Start(new FaultyNetwork
        {
            Answer = request => request.RequestUri!.AbsolutePath == call ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError) : null
        }));
    }

    [Fact]
    public void BringWhatWasLeftOutOnceItWorksAgain()
    {
        string[] failing = ["GetMetadataOverrides", "FetchStoreItems", "GetInventory"];
        var network = new FaultyNetwork
        {
            Answer = request => failing.Contains(request.RequestUri!.Segments[^1]) ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError) : null
        };
        using var game = new PlayedBoard(wrapTransport: network.Wrap, expectsErrors: true);
        Assert.False(HasAll());
        network.Answer = _ => null;
        game.RunUntil(HasAll, 90f);
        game.Build();
        game.AssertEqualBooks();

        bool HasAll() => game.Managers.Features.Get<ShopManager>().GetShop.FindShopItem("steps_50") != null
            && game.Models.Characters.OwnedCharacters.Count > 0
            && game.Models.VcMultipliers.GetVCMultiplierItemByPlayerLevel("by_island", 1).Count > 0;
    }

    public void Dispose() => server.Dispose();

    private void Start(FaultyNetwork network)
    {
        using var game = new StartedGame(server) { ExpectsErrors = true };
        game.Config.WrapTransport = network.Wrap;
        game.Start();
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        game.Click(game.Find<PlayButton>());
        game.RunUntil(() => game.Events.Any(sent => sent["event"] == "step"));
    }
}
