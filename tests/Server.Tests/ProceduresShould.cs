using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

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

        // Sent together, as when the game has retried before the first attempt was answered.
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

    /// <summary>The game asks for an answer that it hasn't got. It may withdraw the call, which then does nothing, even if it comes later.</summary>
    [Theory]
    [InlineData(false, false, 5)]
    [InlineData(false, true, 0)]
    [InlineData(true, true, 5)]
    public async Task SayWhatCameOfACall(bool hasArrived, bool isWithdrawn, long coins)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances.Add(SampleFeature.STEPS, 10));
        var turn = new { Steps = 1, Coins = 5 };
        string answer = hasArrived ? (await player.TryCall(TURN, turn, "key")).Body.GetProperty("payload").GetString()! : "";

        var question = new { procedure = TURN, key = "key", is_withdrawn = isWithdrawn };
        for (int i = 0; i < 2; i++)
        {
            JsonElement end = await player.Call<JsonElement>("SettleCall", question);
            Assert.Equal((hasArrived ? 200 : 0, answer), (end.GetProperty("status").GetInt32(), end.GetProperty("text").GetString()));
        }

        Assert.Equal(coins == 0 ? 409 : 200, (await player.TryCall(TURN, turn, "key")).Status);
        Assert.Equal(coins, await server.Look(player, record => record.Balances[SampleFeature.COINS]));
    }

    /// <summary>The question and what it withdraws are then stored under the same key.</summary>
    [Fact]
    public async Task AnswerWhoeverWithdrawsTheQuestionItself()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        var question = new { procedure = "SettleCall", key = "key", is_withdrawn = true };
        Assert.Equal(200, (await player.TryCall("SettleCall", question, "key")).Status);
    }

    /// <summary>Stored answers expire, and calls of other players delete the expired ones.</summary>
    [Fact]
    public async Task LeaveNoAnswersOfPlayersWhoNeverReturn()
    {
        await using RunningServer server = await RunningServer.Start();
        for (int i = 0; i < 5; i++)
        {
            TestPlayer gone = await server.LogIn();
            await server.Change(gone, record => record.Balances.Add(SampleFeature.STEPS, 10));
            await gone.TryCall(TURN, new { Steps = 1, Coins = 5 }, "key");
        }

        server.Clock.Advance(TimeSpan.FromHours(25));
        for (int i = 0; i < 5; i++)
            await server.LogIn("ada");

        TestPlayer ada = await server.LogIn("ada");
        Assert.Equal(0, await server.Look(ada, record => record.Store.Value<long>("SELECT count(*) FROM replies")));
    }

    /// <summary>The clean-up may be slow for a player with a million stored answers, so logging in again and again must not repeat it.</summary>
    [Fact]
    public async Task LookForOldAnswersOnceAnHourHoweverManyLoginsThereAre()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer cheat = await server.LogIn("cheat");
        await server.Change(cheat, record => record.Store.Execute("INSERT INTO replies VALUES (?1, 'call', 'key', 0, 200, 0, '')", record.Id));
        foreach ((int minutes, long left) in ((int, long)[])[(0, 1), (50, 1), (61, 0)])
        {
            server.Clock.Advance(TimeSpan.FromMinutes(minutes));
            await server.LogIn("cheat");
            Assert.Equal(left, await server.Look(cheat, record => record.Store.Value<long>("SELECT count(*) FROM replies")));
        }
    }

    /// <summary>
    /// Unlimited stored answers, refusals included, could fill the disk. But an answer must not be dropped early, because a game that
    /// missed it asks again.
    /// </summary>
    [Fact]
    public async Task RefuseCallsBeyondADaysStorageAndForgetNoAnswer()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances.Add(SampleFeature.STEPS, 10));
        var turn = new { Steps = 1, Coins = 5 };
        (int Status, string) first = Text(await player.TryCall(TURN, turn, "first"));
        await server.Change(player, record => record.Store.Execute(
            "INSERT INTO replies VALUES (?1, 'call', 'key', ?2, 400, 3, ?3)",
            record.Id, server.Clock.GetUtcNow().ToUnixTimeSeconds(), new string('x', 17 * 1024 * 1024)));
        await server.Restart();

        Assert.Equal(429, (await player.TryCall(TURN, turn, "second")).Status);
        Assert.Equal((200, first), (first.Status, Text(await player.TryCall(TURN, turn, "first"))));
        server.Clock.Advance(TimeSpan.FromHours(25));
        Assert.Equal(200, (await player.TryCall(TURN, turn, "second")).Status);
    }

    /// <summary>
    /// Each of many players may store less than the limit for one. Together they could still fill the disk. The latest answers stay, and a call whose
    /// answer may be among the deleted ones isn't called undone.
    /// </summary>
    [Fact]
    public async Task ForgetTheOldestAnswersOfThoseWithMostWhenAllTogetherHaveTooMany()
    {
        const int OLD = 3600, NEW = 60;
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn(), greedy = await server.LogIn();
        foreach ((TestPlayer each, int count) in ((TestPlayer, int)[])[(player, 1), (greedy, 100)])
        {
            await server.Change(each, record => record.Balances.Add(SampleFeature.STEPS, 10));
            for (int i = 0; i < 2 * count; i++)
            {
                await server.Change(each, record => record.Store.Execute(
                    "INSERT INTO replies VALUES (?1, 'call', ?2, ?3, 400, 3, ?4)",
                    record.Id, $"{i}", server.Clock.GetUtcNow().ToUnixTimeSeconds() - (i < count ? OLD : NEW), new string('x', 15_000)));
            }
        }
        server.Get<StoredAnswers>().MostOfAll = 1_000_000;

        foreach (TestPlayer each in (TestPlayer[])[player, greedy])
            Assert.Equal(200, (await each.TryCall(TURN, new { Steps = 1, Coins = 5 }, "key")).Status);
        Assert.Equal((3, 101), (await Count(player), await Count(greedy)));
        Assert.Equal((200, 404, 200), (await Ask(player, OLD), await Ask(greedy, OLD), await Ask(greedy, NEW)));

        // Older games don't say when they sent a call.
        Assert.Equal(404, (await greedy.TryCall("SettleCall", new { procedure = TURN, key = "lost" })).Status);

        Task<long> Count(TestPlayer whose) =>
            server.Look(whose, record => record.Store.Value<long>("SELECT count(*) FROM replies WHERE player = ?1", record.Id));
        async Task<int> Ask(TestPlayer whose, int secondsAgo) =>
            (await whose.TryCall("SettleCall", new { procedure = TURN, key = "lost", seconds_ago = secondsAgo })).Status;
    }

    [Fact]
    public async Task RepeatARefusalButNotAFailure()
    {
        await using RunningServer server = await RunningServer.Start();
        server.ExpectsErrors = true;
        TestPlayer player = await server.LogIn();
        var turn = new { Steps = 1, Coins = 5 };

        (int, string) refused = Text(await player.TryCall(TURN, turn, "key"));
        await server.Change(player, record => record.Balances.Add(SampleFeature.STEPS, 10));
        Assert.Equal(refused, Text(await player.TryCall(TURN, turn, "key")));

        Assert.Equal(500, (await player.TryCall("Sample.Break", null, "key")).Status);
        Assert.Equal(500, (await player.TryCall("Sample.Break", null, "key")).Status);
        Assert.Equal(2, server.Log.Lines.Count);
    }

    /// <summary>
    /// The documents are in the form in which players' databases hold them. A transaction id in one of them has been processed, whatever
    /// else the call says.
    /// </summary>
    [Theory]
    [InlineData("transactions", "", """[{"Id":"old","Answer":["a card"]}]""",
        "GrantCardPack", """{"pack_id":"x","transaction_id":"old"}""", "a card")]
    [InlineData("turns", "", """[{"Id":"old","Reply":{"next_items":[],"bar":7},"Bet":2,"Steps":17}]""",
        "ProcessTurn", """{"transaction_id":"old","bet":2}""", "\"bar\":7")]
    [InlineData("receipts", "old", """{"loyalty_reward":{"loyalty_points":7,"redeem_points":8}}""", "GrantStorePurchase",
        """{"item_id":"x","TransactionId":"old"}""", "\"redeem_points\":8")]
    public async Task RecogniseTransactionsFromBeforeAnUpdate(
        string feature, string key, string stored, string procedure, string repeated, string answer)
    {
        await using RunningServer server = await RunningServer.Start(takesTrialMoney: true);
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Write(feature, key, JsonNode.Parse(stored)));

        Assert.Contains(answer, await player.Call(procedure, repeated));
        Assert.Equal(stored, await server.Look(player, record => record.Read<JsonNode>(feature, key)!.ToJsonString()));
    }

    /// <summary>A game with more features than this server doesn't start if one of these calls fails or returns no JSON.</summary>
    [Fact]
    public async Task AnswerTheCallsOfAGamesStart()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string[] questions =
        [
            "FetchAndActivateLiveopsEvents", "GetCompletedTournament", "GetCompletedSeasonPass", "GetMiniGame", "FetchAllBoostersByType",
            "FetchStoreItems", "FetchStoreItemIds", "GetCollection", "GetAllCardPackTypes", "GetNews", "GetInboxItems", "GetInviteData",
        ];

        foreach (string question in questions)
            JsonDocument.Parse(await player.Call(question)).Dispose();
    }

    /// <summary>Sends each request with one field at a time set to a value that the game never sends.</summary>
    [Fact]
    public async Task NeverFailOnUnexpectedRequests()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string[] hostile =
            ["null", "-1", "2147483647", "9223372036854775807", "\"\"", "\"\\u0000\"", $"\"{new string('x', 100_000)}\"", "[null]", "[{}]", "{}"];

        foreach (MethodInfo method in typeof(ServerHost).Assembly.GetTypes().SelectMany(type => type.GetMethods()))
        {
            if (method.GetCustomAttributes<ProcedureAttribute>().FirstOrDefault() is not { } procedure)
                continue;

            Dictionary<string, string> fields = method.GetParameters() is [_, var request] ? Fields(request.ParameterType) : [];
            foreach (string field in fields.Keys)
            {
                foreach (string value in hostile)
                {
                    string payload = string.Join(',', fields.Select(pair => $"\"{pair.Key}\":{(pair.Key == field ? value : pair.Value)}"));
                    Assert.InRange((await player.TryCall(procedure.Name, $"{{{payload}}}")).Status, 200, 499);
                }
            }
        }

        Assert.Empty(server.Log.Lines);
        Assert.InRange(await server.Look(player, record =>
            record.Store.Value<long>("SELECT max(length(key) + length(json)) FROM documents")), 1, 20_000);
    }

    /// <summary>The fields of a request, each with a valid value.</summary>
    private static Dictionary<string, string> Fields(Type request) => request.GetConstructors()[0].GetParameters().ToDictionary(
        field => request.GetProperty(field.Name!)!.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? field.Name!,
        field => field.ParameterType == typeof(string) ? "\"x\""
            : field.ParameterType == typeof(bool) ? "true"
            : field.ParameterType.IsPrimitive ? "1"
            : field.ParameterType.IsAssignableTo(typeof(IEnumerable)) ? "[]" : "{}");

    private static (int, string) Text((int Status, JsonElement Body) answer) => (answer.Status, answer.Body.GetRawText());
}
