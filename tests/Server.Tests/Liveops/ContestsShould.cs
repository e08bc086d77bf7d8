using System.Text;
using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>Sends invented requests and moves to duels, dice and rockets, as a cheating player could.</summary>
public class ContestsShould
{
    private const int CALLS = 400, LEVEL = 9;

    private static readonly string[] values =
    [
        "0", "-1", "1", "2", "5", "3.5", "1e40", "2147483648", "9223372036854775807", "-9223372036854775808", "\"1\"", "\"\"", "null", "true", "[]",
        "[1,2]", "{}", "{\"CN\":9e99}", "{\"GM\":\"all\"}", "\"duel_1_1\"", "\"duel_1_2\"", "\"Dice\"", "\"Rocket\"",
        "\"dice_event\"", "\"rocket_event\"",
    ];

    private static readonly string[] procedures =
    [
        "GetDuelState", "StartDuel", "AcknowledgeDuelResult", "RestoreDuelStreak", "DeclineRestoreDuelStreak", "CompleteDuelRest", "CreateMinigame",
        "RecreateMinigame", "CompleteLiveopsTutorial",
    ];

    private static readonly string[] fields =
        ["resolved_duel_id", "ticketId", "match_id", "match_type", "liveopsID", "bet", "rocketBet", "cashoutSeconds", "prizes", "cashoutAltitude"];

    /// <summary>Each invented call is refused or gains nothing of value, and doesn't affect other players.</summary>
    [Theory]
    [InlineData("Duel", "2027-01-07T13:00:00Z", 1)]
    [InlineData("Duel", "2027-01-07T13:00:00Z", 2)]
    [InlineData("Dice", "2027-01-13T08:00:00Z", 3)]
    [InlineData("Rocket", "2034-08-26T13:00:00Z", 4)]
    public async Task PayNothingForInventedCalls(string liveops, string day, int seed)
    {
        var luck = new Random(seed);
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(DateTimeOffset.Parse(day, System.Globalization.CultureInfo.InvariantCulture));
        TestPlayer cheat = await server.LogIn(), honest = await server.LogIn();
        string? match = null;
        foreach (TestPlayer player in (TestPlayer[])[cheat, honest])
        {
            await server.Change(player, record => record.Level = LEVEL);
            await player.Pull([liveops]);
            if (liveops != "Duel")
                match = await player.Call("CreateMinigame", new { ticketId = liveops.ToLowerInvariant() + "_event" });
        }

        // The player has no dice or rockets left, so every move from here on is invented.
        await server.Change(cheat, record => (record.Balances["DS"], record.Balances["RO"]) = (0, 0));
        (string own, string other) = (await Bank(cheat), await Bank(honest));
        for (int i = 0; i < CALLS; i += 8)
        {
            (int Status, JsonElement Body)[] answers = await Task.WhenAll(
                Enumerable.Range(0, 8).Select(_ => cheat.TryCall(Any(procedures), MakeUp())));
            Assert.All(answers, answer => Assert.True(answer.Status < 500, answer.Body.ToString()));
            for (int operation = 0; match != null && operation < 6; operation++)
                await Tell(operation, MakeUp());
            if (luck.Next(10) == 0)
                server.Clock.Advance(TimeSpan.FromMinutes(luck.Next(12)));
        }

        Assert.Equal((own, other), (await Bank(cheat), await Bank(honest)));

        T Any<T>(T[] from) => from[luck.Next(from.Length)];

        string MakeUp() => luck.Next(12) == 0 ? Any(values)
            : $"{{{string.Join(',', fields.Where(_ => luck.Next(2) == 0).Select(field => $"\"{field}\":{Any([.. values, $"\"{match}\""])}"))}}}";

        // Sends the move to the honest player's match and to one of the cheat's own.
        async Task Tell(long operation, string text)
        {
            foreach (string wanted in (string[])[match!, await Own()])
            {
                try
                {
                    await server.Change(cheat, record => server.Get<Matches>().Handle(record, wanted, operation, Encoding.UTF8.GetBytes(text)));
                }
                catch (Refusal)
                {
                    // Most of these messages are rightly refused.
                }
            }
        }

        async Task<string> Own() =>
            (await cheat.TryCall("CreateMinigame", new { ticketId = liveops.ToLowerInvariant() + "_event" }))
                .Body.GetProperty("payload").GetString()!;

        // Steps are left out, because they regenerate with time.
        async Task<string> Bank(TestPlayer player) => string.Join(' ', (await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency"))
            .Where(balance => balance.Key != "ST")
            .Order(Comparer<KeyValuePair<string, long>>.Create((one, next) => string.CompareOrdinal(one.Key, next.Key))));
    }
}
