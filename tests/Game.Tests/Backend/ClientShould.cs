using System.Net;
using Kestrane.Stage;
using Kestrane.Tolvik;
using Nakama;
using Client = Kestrane.Tolvik.Client;

namespace Kestrane.Tests.Backend;

public sealed class ClientShould : IDisposable
{
    private readonly FaultyNetwork network = new();
    private readonly PlayedGame game;

    public ClientShould() => game = new PlayedGame(network.Wrap);

    private Client Client => game.Client;

    public void Dispose() => game.Dispose();

    [Fact]
    public void RepeatCallsUntilTheServerIsFoundAgain()
    {
        int lost = 0;
        Client.OnNetwrokConnectionUnreachable += () => lost++;
        game.Server.Stop();

        Task<DateTime> call = Client.GetServerTime();
        game.RunUntil(() => lost == 1, 40f);
        Retry();
        game.RunUntil(() => lost == 2);

        game.Server.Start();
        Retry();
        Assert.Equal(game.Host.Clock.Provider.GetUtcNow().UtcDateTime, game.Await(call), TimeSpan.FromSeconds(2));

        void Retry() => Client.netManager.RetryConnections().Forget("Trying again");
    }

    [Fact]
    public void BringTheCatalogOfTheHostedAccount() =>
        Assert.NotEmpty(game.Await(Client.GetCatalogItems("2.0.1")));

    [Fact]
    public void HaveTheServerActOnceHoweverOftenACallIsRepeated()
    {
        long before = Steps();
        int cut = 0;
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath.EndsWith("/ProcessTurn") && ++cut <= 5;

        // The fifth loss comes after a first run of attempts.
        Task<string> turn = Client.CallForText("ProcessTurn", new { transaction_id = "t", bet = 1 });
        game.Await(turn, 80f);

        string?[] keys = [.. network.Requests.Where(request => request.Path.EndsWith("/ProcessTurn")).Select(request => request.Key)];
        Assert.Equal(6, keys.Length);
        Assert.NotNull(keys[0]);
        Assert.Single(keys.Distinct());
        Assert.Equal(before - 1, Steps());

        long Steps() => game.Server.Look(game.Login.playfabResult.PlayerId, player => player.Balances["ST"]);
    }

    /// <summary>A few bytes can unpack to gigabytes.</summary>
    [Theory]
    [InlineData(1, null)]
    [InlineData(17, TolvikErrorCode.Unanswered)]
    public void RefuseAnswersThatWouldFillTheMemory(int megabytes, TolvikErrorCode? expected)
    {
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("/GetServerTime")
            ? FaultyNetwork.Reply(HttpStatusCode.OK, """{"payload":"now"}""" + new string(' ', megabytes * 1024 * 1024)) : null;
        Exception? failure = Record.Exception(() => Assert.Equal("now", game.Await(Client.AskForText("GetServerTime"), 90f)));
        Assert.Equal(expected, (failure as TolvikException)?.error);
    }

    [Theory]
    [InlineData(9, "not now", TolvikErrorCode.FailedPrecondition)]
    [InlineData(3, "InsufficientFunds", null)]
    public void TellTheCallerWhyTheServerRefuses(int code, string message, TolvikErrorCode? expected)
    {
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("/GetServerTime")
            ? FaultyNetwork.Reply(HttpStatusCode.BadRequest, $$"""{"code":{{code}},"message":"{{message}}"}""")
            : null;
        game.Events.Clear();

        Exception? failure = Record.Exception(() => game.Await(Client.GetServerTime()));

        Assert.Equal(message, failure?.Message);
        Assert.Equal(expected, (failure as TolvikException)?.error);
        Assert.Equal(expected == null, failure is ApiResponseException);
        IReadOnlyDictionary<string, string> report = game.Events[^1];
        Assert.Equal(["quality", "Get_Server_Time_failed", message], [report["table"], report["event"], report["error_message"]]);
    }

    [Fact]
    public void EndTheLoginOnceWhenTheServerNoLongerKnowsIt()
    {
        int revoked = 0;
        Client.OnSessionRevoked += () => revoked++;
        network.Answer = _ => FaultyNetwork.Reply(HttpStatusCode.Unauthorized, """{"code":16,"message":"Auth token invalid"}""");

        Task[] calls = [Client.GetServerTime(), Client.GetVirtualCurrency()];
        game.RunUntil(() => calls.All(call => call.IsFaulted), 5f);
        network.Requests.Clear();
        Assert.Throws<TolvikException>(() => game.Await(Client.GetServerTime()));

        Assert.Equal(1, revoked);
        Assert.Empty(network.Requests);
    }

    /// <summary>Otherwise, a start takes the player's account for lost, and begins an island of the device's own.</summary>
    [Fact]
    public void LogInAgainWhenAnotherDeviceHasDoneSoMeanwhile()
    {
        var elsewhere = new Nakama.Client("http", game.Server.Address.Host, game.Server.Address.Port, game.Server.Key);
        int asked = 0;
        network.WaitsFor = request => request.RequestUri!.AbsolutePath == "/v2/account" && asked++ == 0
            ? elsewhere.AuthenticateDeviceAsync(PlayedGame.DEVICE, vars: new Dictionary<string, string> { ["device_id"] = "elsewhere" })
            : Task.CompletedTask;

        using Client next = game.NewClient(network.Wrap);
        game.Await(next.AnonymousLogin(PlayedGame.DEVICE));
        Assert.Equal(2, asked);
    }

    [Fact]
    public void NotLogInForEverWhereNoLoginHolds()
    {
        network.Answer = request => request.RequestUri!.AbsolutePath == "/v2/account"
            ? FaultyNetwork.Reply(HttpStatusCode.Unauthorized, """{"code":16,"message":"Auth token invalid"}""") : null;
        using Client next = game.NewClient(network.Wrap);
        var failure = Assert.Throws<TolvikException>(() => game.Await(next.AnonymousLogin(PlayedGame.DEVICE), 60f));
        Assert.Equal(TolvikErrorCode.KeyRefused, failure.error);
    }

    /// <summary>With a clock that is behind the server's, a game doesn't know that its login has expired.</summary>
    [Fact]
    public void GoOnWhenTheLoginHasExpiredOnlyByTheServersClock()
    {
        bool isRenewed = false;
        Client.OnSessionRevoked += () => Assert.Fail("The player should stay logged in.");
        network.Answer = request =>
        {
            isRenewed |= request.RequestUri!.AbsolutePath == "/v2/account/session/refresh";
            return isRenewed ? null : FaultyNetwork.Reply(HttpStatusCode.Unauthorized, """{"code":16,"message":"Missing or invalid token"}""");
        };

        game.Await(Client.GetServerTime());
        Assert.True(isRenewed);
    }

    [Theory]
    [InlineData(1059, "no money", TolvikErrorCode.InsufficientFunds)]
    [InlineData(1021, "no receipt", TolvikErrorCode.InvalidReceipt)]
    [InlineData(1000, "something", TolvikErrorCode.Other)]
    public void TellTheCallerWhyTheHostedAccountRefuses(int number, string message, TolvikErrorCode expected)
    {
        network.Answer = request => request.RequestUri!.AbsolutePath == "/hosted/GetInventory"
            ? FaultyNetwork.Reply(HttpStatusCode.BadRequest, $$"""{"number":{{number}},"message":"{{message}}"}""")
            : null;

        var failure = Assert.Throws<TolvikException>(() => game.Await(Client.GetUserInventory()));

        Assert.Equal(expected, failure.error);
        Assert.Equal(message, failure.Message);
    }

    [Fact]
    public void AskTheHostedAccountAgainWhenItHangs()
    {
        int asked = 0;
        network.Hangs = request => request.RequestUri!.AbsolutePath == "/hosted/GetInventory" && ++asked == 1;
        game.MeetsSilence = true;
        DateTimeOffset start = game.Host.Clock.Provider.GetUtcNow();

        game.Await(Client.GetUserInventory());

        Assert.Equal(2, asked);
        Assert.InRange((game.Host.Clock.Provider.GetUtcNow() - start).TotalSeconds, 15d, 30d);
    }

    [Fact]
    public void ReportTheTimeOfACallToTheServer()
    {
        using var probe = new PingProbe(Client, game.Host);
        game.Run(3f);
        game.Server.Stop();
        game.Run(2f);

        string[] reports = [.. game.Events.Where(sent => sent["event"] == "PingUpdate").Select(sent => sent["ping_status"])];
        Assert.Equal(["success", "failed"], reports);
    }
}
