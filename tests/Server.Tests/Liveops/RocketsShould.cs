using System.Text;
using System.Text.Json;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class RocketsShould
{
    private const long LAUNCH = 1, END = 2, QUIT = 4, CASHOUT = 5;
    private const string CURRENCY = "RO", SATURDAY = "2034-08-26T13:00:00Z";

    /// <summary>
    /// Leaving early and leaving late must pay the same on average: just under three tenths of the prizes that the event lists.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    [InlineData(10)]
    [InlineData(15)]
    public void PayTheSameOnAverageWheneverThePlayerLeaves(int second)
    {
        const int FLIGHTS = 10_000;
        const long MOST = 1_000_000;
        var course = new RocketCourse(new Dictionary<string, long> { ["CN"] = MOST }, 10, 5000.0, 2500.0, 1.2);
        var luck = new Random(second);
        double won = Enumerable.Range(0, FLIGHTS).Where(_ => course.DrawLastSecond(luck.NextDouble()) >= second)
            .Sum(_ => (double)course.PrizesAt(second, (_, amount) => amount)["CN"]);
        Assert.InRange(won / FLIGHTS / MOST, 0.25, 0.31);
    }

    /// <summary>The server decides what a flight pays, whatever second and bet the game reports.</summary>
    [Fact]
    public async Task NeverPayBeyondTheEndOfAFlight()
    {
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(DateTimeOffset.Parse(SATURDAY, System.Globalization.CultureInfo.InvariantCulture));
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Level = 8);
        JsonElement entry = (await player.Pull(["Rocket"]))["Rocket"];
        Assert.Equal(5, entry.GetProperty("virtual_currency").GetInt32());
        string match = await player.Call("CreateMinigame", new { version = "1", platform = "Android", ticketId = "rocket_event" });
        Assert.Equal(match, await player.Call("RecreateMinigame", new { match_id = match, match_type = "Rocket" }));

        // The first report names a second after the end of the flight, the next one its last second. A repeated report pays nothing.
        long coins = await Balance("CN");
        int last = await Launch(1);
        await Leave(last + 1);
        Assert.Equal((coins, 4L, 1), (await Balance("CN"), await Balance(CURRENCY), await Points()));
        last = await Launch(2);
        Pass(last);
        await Leave(last);
        long won = await Balance("CN") - coins;
        Assert.True(won > 0);
        int points = await Points();
        await Leave(last);
        await Leave(3);
        Assert.Equal((coins + won, points), (await Balance("CN"), await Points()));

        // Bets that don't exist are refused, and so are those that the player can't pay.
        await Assert.ThrowsAsync<Refusal>(() => Launch(-1));
        await Assert.ThrowsAsync<Refusal>(() => Launch(3));
        await Assert.ThrowsAsync<Refusal>(() => Launch(5));
        Assert.Equal(2, await Balance(CURRENCY));

        // The game is told the flight's last second at the start, but must not be paid for it before that second has come.
        long before = await Balance("CN");
        await Launch(1);
        await Leave(3);
        Assert.Equal(before, await Balance("CN"));
        await Launch(1);
        await Press(3);
        Pass(60);
        await Leave(3);
        Assert.Equal(before, await Balance("CN"));

        // A report that came in time counts, however late the flight is closed, since the line may have been down. A report that came later
        // counts as a flight that was cut off.
        List<long> prizes = [];
        foreach ((int pressed, int closed) in ((int, int)[])[(3, 600), (0, 60), (0, 600)])
        {
            await server.Change(player, record => record.Balances[CURRENCY] = 1);
            before = await Balance("CN");
            await Launch(1);
            await server.Change(player, record => record.Write(Rockets.FLIGHT, record.Read<Rockets.Flight>(Rockets.FLIGHT)! with { LastSecond = 9 }));
            Pass(9);
            if (pressed > 0)
                await Press(9);
            Pass(closed);
            await Leave(9);
            prizes.Add(await Balance("CN") - before);
        }

        Assert.Equal(prizes[0], prizes[1]);
        Assert.InRange(prizes[2], 1, prizes[0] - 1);
        await server.Change(player, record => record.Balances[CURRENCY] = 1);
        (coins, won, points) = (await Balance("CN"), 0, await Points());

        // A flight without any report is paid as if the player had left at once.
        await Launch(1);
        await Tell(QUIT, "{}");
        Assert.True(await Balance("CN") > coins + won);
        Assert.Equal(points + 3, await Points());

        Task<long> Balance(string code) => server.Look(player, record => record.Balances[code]);
        Task<int> Points() => server.Look(player, record => server.Get<Rockets>().PointsOf(record));
        async Task<int> Launch(int bet) => (await Tell(LAUNCH, $$"""{"rocketBet":{{bet}}}""")).GetProperty("secondsTillExplode").GetInt32();
        void Pass(int seconds) => server.Clock.Advance(TimeSpan.FromSeconds(seconds));
        Task<JsonElement> Press(int second) => Tell(CASHOUT, $$"""{"cashoutSeconds":{{second}}}""");
        Task<JsonElement> Leave(int second) => Tell(END, $$"""{"cashoutSeconds":{{second}},"prizes":{"CN":99999999},"cashoutAltitude":1E9}""");
        async Task<JsonElement> Tell(long operation, string data)
        {
            string request = data[..^1] + (data.Length > 2 ? "," : "") + $"\"messageId\":\"{Guid.NewGuid()}\"}}";
            string answer = "";
            await server.Change(player, record => answer =
                server.Get<Matches>().Handle(record, match, operation, Encoding.UTF8.GetBytes(request)).Data);
            return JsonSerializer.Deserialize<JsonElement>(answer);
        }
    }
}
