/*
 * Plays the guessing game of the treasure events against a running server and checks that costs,
 * finds and prizes add up. The tests put the clock inside an event, raise a new player to level 8
 * and pull the event. Two of them open a match with CreateMinigame and pass moves straight to
 * Matches.Handle, which answers with a Choice that is a win or a loss. The third plays no match
 * and asks EventPrizes which of two prize bundles counts just before and just after the end of a
 * run.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class TreasureEventShould
{
    /// <summary>
    /// The game counts costs and finds on its own, also over visits that are cut off. Server and game have to reach the same
    /// balance, and leaving must not get the player a better place.
    /// </summary>
    [Theory]
    [InlineData("FortuneChase", "SV", "fc_board", 12, "2034-08-19T13:00:00Z")]
    [InlineData("ZezezeRovudiriz", "DM", "ha_board", 16, "2034-08-29T13:00:00Z")]
    public async Task PayTheSamePrizesAsTheGame(string id, string currency, string ticket, int levels, string at)
    {
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(DateTimeOffset.Parse(at, CultureInfo.InvariantCulture));
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Level = 8);
        Assert.Equal(5, (await player.Pull([id]))[id].GetProperty("virtual_currency").GetInt32());
        await server.Change(player, record => record.Balances[currency] = 1_000);

        // The fixed seed gives the same sequence of draws in each run; they decide before which
        // turns the visit is cut off.
        var random = new Random(3);
        string match = await Open();
        Choice next = await Ask(GuessingState.GetNextTurn);
        long tools = 1_000, gems = await Balance("GM"), found = 0;
        for (int level = 0, losses = 0; ;)
        {
            // About one turn in five is cut off while its choice is still open. Quitting has to
            // pay the gems found so far, and a new match has to offer the same choice type again.
            // The counter leaves out the open choice: cut off before the first guess, the balance
            // is still 1,000; after one loss and its retry it is 999.
            if (random.Next(5) == 0)
            {
                await Ask(GuessingState.Quit);
                Assert.Equal(gems + found, await Balance("GM"));
                match = await Open();
                Choice again = await Ask(GuessingState.GetNextTurn);
                Assert.Equal((next.choice_type, tools), (again.choice_type, await Balance(currency)));
            }

            tools--;
            if (!next.IsWin())
            {
                // The counter covers one level and starts again after a find, but not after an
                // interruption. So a level may bring at most eight losses, however often the
                // player leaves.
                Assert.True(++losses < 9);
                next = await Ask(GuessingState.RetryWithVC);
                continue;
            }

            // A find closes the level, so paying for another try must be refused. If the refusal
            // cost a tool, the next comparison of balances would fail.
            await Assert.ThrowsAsync<Refusal>(() => Ask(GuessingState.RetryWithVC));
            found += next.prize_bundle.virtual_currencies!.GetValueOrDefault("GM");
            if (++level == levels)
                break;
            (losses, next) = (0, await Ask(GuessingState.GetNextTurn));
        }

        // Winning the last level isn't enough: the event counts as complete once Quit arrives with
        // miniGameCompleted set to true.
        Assert.False(await player.Call<bool>("IsFortuneChaseComplete"));
        await Ask(GuessingState.Quit, isWon: true);
        Assert.True(await player.Call<bool>("IsFortuneChaseComplete"));
        Assert.Equal(tools, await Balance(currency));
        // Strictly more, because completing the event has to pay gems on top of those found in the
        // levels.
        Assert.True(await Balance("GM") > gems + found);
        Assert.Equal(404, (await player.Refused("CreateMinigame", new { ticketId = ticket })).Status);
        Assert.True((await player.Pull([id]))[id].GetProperty("is_complete").GetBoolean());

        Task<string> Open() => player.Call("CreateMinigame", new { version = "1", platform = "Android", ticketId = ticket });
        Task<long> Balance(string code) => server.Look(player, record => record.Balances[code]);
        // Reads the captured match variable, so after a visit is cut off the moves go to the newly
        // opened match. No two requests share a messageId.
        async Task<Choice> Ask(GuessingState move, bool isWon = false)
        {
            byte[] request = Encoding.UTF8.GetBytes(JsonSerializer.Serialize(new { miniGameCompleted = isWon, messageId = Guid.NewGuid() }));
            (_, string text) = await server.Look(player, record => server.Get<Matches>().Handle(record, match, (long)move, request));
            return JsonSerializer.Deserialize<Choice>(text, JsonSerializerOptions.Web)!;
        }
    }

    [Fact]
    public async Task LetNobodyGoHomeFromTheFirstLevelWithNothing()
    {
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(new(2034, 8, 19, 13, 0, 0, TimeSpan.Zero));
        for (int visitor = 0; visitor < 24; visitor++)
        {
            TestPlayer player = await server.LogIn();
            await server.Change(player, record => record.Level = 8);
            await player.Pull(["FortuneChase"]);
            string match = await player.Call("CreateMinigame", new { version = "1", platform = "Android", ticketId = "fc_board" });
            // The first pass asks for the level, the later ones pay for a retry until the treasure
            // is found. After a loss as well as after the find the balance must lie between 1 and
            // the 5 tools that a pull brings, so there is one left for the second level.
            for (GuessingState move = GuessingState.GetNextTurn; !await IsFound(player, match, move); move = GuessingState.RetryWithVC)
                Assert.InRange(await server.Look(player, record => record.Balances["SV"]), 1, 5);
            Assert.InRange(await server.Look(player, record => record.Balances["SV"]), 1, 5);
        }

        async Task<bool> IsFound(TestPlayer player, string match, GuessingState move)
        {
            byte[] request = Encoding.UTF8.GetBytes(JsonSerializer.Serialize(new { messageId = Guid.NewGuid() }));
            (_, string text) = await server.Look(player, record => server.Get<Matches>().Handle(record, match, (long)move, request));
            return JsonSerializer.Deserialize<Choice>(text, JsonSerializerOptions.Web)!.IsWin();
        }
    }

    /// <summary>A match may be finished up to an hour after the event. But the game skips whole prizes that contain dynamite.</summary>
    [Theory]
    [InlineData(-30, "DM")]
    [InlineData(30, "ST")]
    public async Task BeInPrizesUntilItsEnd(int minutes, string currency)
    {
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(new(2034, 8, 29, 13, 0, 0, TimeSpan.Zero));
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Level = 8);
        await player.Pull(["ZezezeRovudiriz"]);
        // Looked up while the event is running, because the next step may move the clock past its
        // end.
        EventRun run = server.Get<EventCalendar>().Running(server.Clock.GetUtcNow()).Single(run => run.Id == "ZezezeRovudiriz");
        server.Clock.SetUtcNow(run.End.AddMinutes(minutes));

        var stop = new Mission { prize_bundle = Prize("DM"), backup_prize_bundle = Prize("ST") };
        PrizeBundle given = await server.Look(player, record => server.Get<EventPrizes>().For(record).GetValidPrizeBundle(stop));
        // Half an hour before the end the main bundle counts, half an hour after it the backup.
        // The amount of 3 is the same in both, so the currency code tells them apart.
        Assert.Equal([currency], given.virtual_currencies!.Keys);

        static PrizeBundle Prize(string code) => new() { virtual_currencies = new() { [code] = 3 } };
    }
}
