/*
 * Tests the daily calendar by moving the server's clock and calling the same procedures as the
 * game. Open asks for the calendar, which counts the day's visit, and GrantDailyReward then pays
 * the present of the day that was last opened. The calendar has two counters: the row, which
 * starts again after a missed day, and the month, which goes on. Bank and Worth give the balances
 * and the expected value of a present, so that the amounts come from the catalog and not from the
 * tests.
 */
using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Server.Tests;

public class CalendarShould
{
    /// <summary>Each case has the days with a visit, the open day of the row after each visit, and the open day of the month.</summary>
    [Fact]
    public async Task CountDaysInARowAndInAMonth()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("device");
        DateTimeOffset start = server.Clock.GetUtcNow();

        // The last number is the absence that the game is told of, which greets the player from three days on.
        foreach ((int day, int inRow, int inTotal, int away) in ((int, int, int, int)[])
            [(0, 1, 1, 1), (1, 2, 2, 1), (3, 1, 3, 1), (4, 2, 4, 1), (40, 1, 5, 3)])
        {
            // Days count from the start, not from the case before. Day 3 follows day 1, so a day
            // is missed: the row falls back to 1 while the month goes on to 3.
            server.Clock.SetUtcNow(start.AddDays(day));
            Assert.Equal((inRow, inTotal, away), await Open(player));
            await player.Call("GrantDailyReward");
            // Opening the calendar again on the same day counts no second visit, and after the
            // claim nothing is due.
            Assert.Equal((inRow, inTotal, 0), await Open(player));
        }
    }

    /// <summary>Only an absence of three days or more brings the welcome. It lasts until its row is over, or until a day is missed.</summary>
    [Fact]
    public async Task WelcomePlayersWhoWereAwayForDays()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("device");
        DateTimeOffset start = server.Clock.GetUtcNow();

        // Day 5 comes three days after day 2 and brings the welcome, but day 8 comes only two days
        // after day 6 and ends it. From day 20 the welcome runs its seven days, and day 27 is back
        // in the usual row.
        foreach ((int day, string bucket) in ((int, string)[])
            [(0, "w1"), (2, "w1"), (5, "back"), (6, "back"), (8, "w1"), (20, "back"), (21, "back"),
             (22, "back"), (23, "back"), (24, "back"), (25, "back"), (26, "back"), (27, "w1")])
        {
            server.Clock.SetUtcNow(start.AddDays(day));
            Dictionary<string, long> before = await Bank(player);
            JsonElement row = (await player.Call<JsonElement>("GetDailyRewards")).GetProperty("consecutive_days");
            // The day stands on both sides only so that a failure names its case.
            Assert.Equal((day, bucket), (day, row.GetProperty("bucket").GetString()));
            await player.Call("GrantDailyReward");
            // Day 5 is the third visit, so no gift of the month mixes with the welcome's first
            // present.
            if (day == 5)
                Assert.Equal(before["CN"] + Worth(server, ("back", 1), "CN"), (await Bank(player))["CN"]);
        }
    }

    [Fact]
    public async Task PayEachPresentOnceOverFourWeeks()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        DateTimeOffset start = server.Clock.GetUtcNow();
        Dictionary<string, long> before = await Bank(player);

        for (int day = 0; day < 28; day++)
        {
            server.Clock.SetUtcNow(start.AddDays(day));
            await Open(player);
            await player.Call("GrantDailyReward");
            // The second claim of a day must add nothing, or the sums below would be too high.
            await player.Call("GrantDailyReward");
        }

        // Four rows, with a wrapped gift at the end of each, and the gifts of days 7, 14, 21 and 28.
        Dictionary<string, long> after = await Bank(player);
        (string, int)[] presents =
        [
            .. Enumerable.Range(0, 28).Select(day => ("w1", day % 7 + 1)), ("m1", 7), ("m1", 14), ("m1", 21), ("e1", 28)
        ];
        // The expected sum covers 32 presents. In the rows, day % 7 + 1 turns days 0 to 6 into 1
        // to 7, and day 7 into 1 again.
        foreach (string code in (string[])["ST", "GM", "CN"])
            Assert.Equal(before[code] + presents.Sum(day => Worth(server, day, code)), after[code]);
        Assert.Equal(28, await server.Look(player, record => record.Counters["login_days"]));
    }

    [Fact]
    public async Task KeepThePresentThatIsOnTheScreenAtMidnight()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await Open(player);
        await player.Call("GrantDailyReward");
        server.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal((2, 2, 1), await Open(player));
        long coins = (await Bank(player))["CN"];

        server.Clock.Advance(TimeSpan.FromDays(1));
        // The calendar isn't opened between midnight and this claim, as that would move it on to
        // the third day. The claim therefore still pays the second, and the row goes on unbroken.
        await player.Call("GrantDailyReward");

        Assert.Equal(coins + Worth(server, ("w1", 2), "CN"), (await Bank(player))["CN"]);
        Assert.Equal((3, 3, 1), await Open(player));
    }

    /// <summary>Two rows of different lengths take turns, and the month ends with its last gift.</summary>
    [Fact]
    public async Task BeAsLongAsItsContent()
    {
        // The rows last 3 and 1 days, so spring returns on the fifth visit. The month ends at its
        // highest number, 5, so the sixth visit is its first again.
        const string OTHER = """
            { "calendar": [
                { "track": "consecutive_days", "bucket": "spring", "number": 3 },
                { "track": "consecutive_days", "bucket": "autumn", "number": 1, "grants": { "GM": 7 } },
                { "track": "total_days", "bucket": "sun", "number": 2 }, { "track": "total_days_end_month", "bucket": "moon", "number": 5 }
            ] }
            """;
        // The name may come with either kind of slash, depending on the platform.
        await using RunningServer server = await RunningServer.Start(
            changeContent: (name, text) => name.Replace('\\', '/') == "calendar/catalog.json" ? OTHER : text);
        TestPlayer player = await server.LogIn();
        long gems = (await Bank(player))["GM"];

        foreach ((string bucket, int inRow, int inTotal) in ((string, int, int)[])
            [("spring", 1, 1), ("spring", 2, 2), ("spring", 3, 3), ("autumn", 1, 4), ("spring", 1, 5), ("spring", 2, 1)])
        {
            Assert.Equal((inRow, inTotal, 1), await Open(player));
            Assert.Equal(bucket, (await player.Call<JsonElement>("GetDailyRewards"))
                .GetProperty("consecutive_days").GetProperty("bucket").GetString());
            await player.Call("GrantDailyReward");
            server.Clock.Advance(TimeSpan.FromDays(1));
        }

        // Only the single autumn day grants gems, and the six visits pass it once.
        Assert.Equal(gems + 7, (await Bank(player))["GM"]);
    }

    /// <summary>The game shows only one gift a day.</summary>
    [Fact]
    public async Task GiveOneGiftOnADayThatHasTwo()
    {
        // Moves the gift of day 28 to day 7, where m1 already has one.
        await using RunningServer server = await RunningServer.Start(changeContent: (_, text) =>
            text.Replace("\"bucket\": \"e1\", \"number\": 28", "\"bucket\": \"e1\", \"number\": 7", StringComparison.Ordinal));
        TestPlayer player = await server.LogIn();
        // Puts the player straight on the seventh visit of the month, with an unclaimed present,
        // instead of playing through the days before.
        await server.Change(player, record => record.Write("calendar", new { Date = DateOnly.MaxValue, InRow = 1, InTotal = 7, IsClaimed = false }));
        Dictionary<string, long> before = await Bank(player);

        await player.Call("GrantDailyReward");

        Dictionary<string, long> after = await Bank(player);
        // Energy must grow by the row's present and m1's gift together, while the gems must stay
        // as they were.
        Assert.Equal(before["ST"] + Worth(server, ("w1", 1), "ST") + Worth(server, ("m1", 7), "ST"), after["ST"]);
        Assert.Equal(before["GM"], after["GM"]);
    }

    /// <summary>The value of a day's present on the first island, including the content of a wrapped gift.</summary>
    private static long Worth(RunningServer server, (string Bucket, int Number) day, string code)
    {
        Catalog catalog = server.Get<Catalog>();
        CatalogItem present = catalog.Day(day.Bucket, day.Number)!;
        // The present counts with its own currencies, and each item in its bundle is replaced by
        // its content first. A currency that an item lacks counts as 0.
        return present.Bundle.BundledItems.Select(gift => catalog[Prizes.ContentOf(catalog[gift])]).Prepend(present)
            .Sum(item => PrizeScaling.Scale(
                server.Get<Prizes>().Multipliers, Prizes.BY_ISLAND, 1, code, item.Bundle.BundledVirtualCurrencies.GetValueOrDefault(code)));
    }

    /// <summary>
    /// Returns both counters and the days since the last login, which the two tracks must report
    /// alike.
    /// </summary>
    private static async Task<(int InRow, int InTotal, int Due)> Open(TestPlayer player)
    {
        JsonElement calendar = await player.Call<JsonElement>("GetDailyRewards");
        JsonElement row = calendar.GetProperty("consecutive_days"), total = calendar.GetProperty("total_days");
        int due = row.GetProperty("days_since_last_login").GetInt32();
        Assert.Equal(due, total.GetProperty("days_since_last_login").GetInt32());
        return (row.GetProperty("counter").GetInt32(), total.GetProperty("counter").GetInt32(), due);
    }

    private static Task<Dictionary<string, long>> Bank(TestPlayer player) => player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");
}
