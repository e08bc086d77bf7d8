using System.Text.Json;

namespace Kestrane.Server.Tests;

public class ProceduresShould
{
    private const string TURN = "Sample.Turn";

    [Fact]
    public async Task RunOnTheServersClock()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        server.Clock.SetUtcNow(new DateTimeOffset(2030, 1, 2, 3, 4, 5, 900, TimeSpan.Zero));

        Assert.Equal("2030-01-02T03:04:05Z", await player.Call("GetServerTime"));
    }

    [Fact]
    public async Task RunOncePerPlayerAndKey()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn("ada"), bo = await server.LogIn();
        await server.Change(ada, record => record.Balances.Add(SampleFeature.STEPS, 10));
        await server.Change(bo, record => record.Balances.Add(SampleFeature.STEPS, 10));
        var turn = new { Steps = 1, Coins = 5 };

        // At once, as when the game has given up on the first attempt too early.
        (int, string)[] answers = await Task.WhenAll(Enumerable.Range(0, 8).Select(async _ => Text(await ada.TryCall(TURN, turn, "key"))));
        Assert.Single(answers.Distinct());
        await server.Restart();
        Assert.Equal(answers[0], Text(await ada.TryCall(TURN, turn, "key")));
        await bo.TryCall(TURN, turn, "key");
        Assert.Equal((5, 5), (await Coins(ada), await Coins(bo)));

        server.Clock.Advance(TimeSpan.FromHours(23));
        await ada.TryCall(TURN, turn, "key");
        Assert.Equal(5, await Coins(ada));
        server.Clock.Advance(TimeSpan.FromHours(2));
        await server.LogIn("ada");
        await ada.TryCall(TURN, turn, "key");
        Assert.Equal(10, await Coins(ada));

        Task<long> Coins(TestPlayer player) => server.Look(player, record => record.Balances[SampleFeature.COINS]);
    }

    [Fact]
    public async Task RepeatARefusalButNotAFailure()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        var turn = new { Steps = 1, Coins = 5 };

        (int, string) refused = Text(await player.TryCall(TURN, turn, "key"));
        await server.Change(player, record => record.Balances.Add(SampleFeature.STEPS, 10));
        Assert.Equal(refused, Text(await player.TryCall(TURN, turn, "key")));

        Assert.Equal(500, (await player.TryCall("Sample.Break", null, "key")).Status);
        Assert.Equal(500, (await player.TryCall("Sample.Break", null, "key")).Status);
        Assert.Equal(2, server.Log.Lines.Count);
    }

    private static (int, string) Text((int Status, JsonElement Body) answer) => (answer.Status, answer.Body.GetRawText());
}
