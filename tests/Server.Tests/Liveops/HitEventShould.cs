/*
 * Plays one match in each of three hit events against a running test server and checks what the
 * server counts, charges and pays. Hits go straight to the match handler, and the test then
 * compares the match's total score and the player's balances with what should have counted. All
 * steps share one player, one match and one clock, so each relies on the score and balance that
 * the step before has left.
 */
using System.Text;
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class HitEventShould
{
    private const long LAST_OPENED = 3, QUIT = 5, OPENED = 6;
    /// <summary>
    /// The most hits that a match counts in all. For Pinata 5 + 12 = 17 have counted when the last
    /// 500 arrive, so only 88 more are charged, and 1000 - 12 - 88 leaves 900.
    /// </summary>
    private const int ALL = 105;

    /// <summary>The server checks the hits that the game reports: without bats or after the end of the event they don't count.</summary>
    [Theory]
    [InlineData("Pinata", "PI", 5, "pinata_event", "2034-08-12T13:00:00Z", "pinata_bat_collectable")]
    [InlineData("HiddenChest", "PC", 40, "hidden_chest_event", "2034-09-09T13:00:00Z", "hidden_chest_axe_collectable")]
    [InlineData("JackInTheBox", "JB", 5, "jack_in_the_box_event", "2034-09-02T13:00:00Z", "jack_in_the_box_note_collectable")]
    public async Task PayOnlyForCountedHits(string id, string currency, int start, string ticket, string at, string treasure)
    {
        await using RunningServer server = await RunningServer.Start();
        server.Clock.SetUtcNow(DateTimeOffset.Parse(at, System.Globalization.CultureInfo.InvariantCulture));
        TestPlayer player = await server.LogIn();
        // The pull below has to replace these 99 with the event's own starting amount.
        await server.Change(player, record => (record.Level, record.Balances[currency]) = (8, 99));
        JsonElement entry = (await player.Pull([id]))[id];
        Assert.Equal(start, entry.GetProperty("virtual_currency").GetInt32());
        Assert.Equal(treasure, await server.Look(player, record => Event(record).OnPillars(record).Keys.SingleOrDefault()));

        string match = await player.Call("CreateMinigame", new { version = "1", platform = "Android", ticketId = ticket });
        Assert.Equal(0, await Join());
        long worth = await Worth();
        // Only as many of the 50 hits count as the player can pay for: 5 in Pinata, which empties
        // the balance.
        await Tell(OPENED, 50);
        Assert.Equal((start, 0L), (await Join(), await Balance(currency)));
        Assert.True(await Worth() > worth);

        // The game repeats a lost message together with the next one.
        await server.Change(player, record => record.Balances[currency] = 1000);
        worth = await Worth();
        await Tell(OPENED, 12);
        Assert.Equal(start + 12, await Join());
        Assert.True(await Worth() > worth);
        // A negative count on leaving must not cost the player the match: it reopens under the
        // same id.
        await Tell(QUIT, -3);
        Assert.Equal(match, await player.Call("RecreateMinigame", new { match_id = match, match_type = id }));

        // A player who is in the match when the event ends may finish it.
        server.Clock.SetUtcNow(EndOf(entry).AddMinutes(10));
        await Tell(LAST_OPENED, 500);
        Assert.Equal(1000 - (ALL - start), await Balance(currency));
        Assert.Equal(id == "Pinata" ? 1 : 0, await server.Look(player, record => record.Counters["complete_pinata"]));
        // The extra time is for the match already open; a new one is refused by now.
        Assert.Equal(404, (await player.Refused("CreateMinigame", new { ticketId = ticket })).Status);

        HitEvent Event(PlayerSession record) => server.Get<TimedEvents>().All.OfType<HitEvent>().Single(known => known.Id == id);
        Task<long> Worth() => server.Look(player, record => record.Balances["ST"] + record.Balances["CN"]);
        Task<long> Balance(string code) => server.Look(player, record => record.Balances[code]);
        async Task<int> Join() => JsonSerializer.Deserialize<JsonElement>(
            await server.Look(player, record => server.Get<Matches>().Join(record, match))).GetProperty("totalScore").GetInt32();
        // Each message carries a fresh messageId, so none looks like a repeat of another.
        Task Tell(long operation, int hits) => server.Look(player, record => server.Get<Matches>().Handle(
            record, match, operation, Encoding.UTF8.GetBytes($$"""{"hits":{{hits}},"messageId":"{{Guid.NewGuid()}}"}""")));
    }

    private static DateTimeOffset EndOf(JsonElement entry) =>
        entry.GetProperty("active_event").GetProperty("schedule").GetProperty("client_end_time").GetDateTimeOffset();
}
