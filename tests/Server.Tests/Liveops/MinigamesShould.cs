/*
 * Checks how matches of the event minigames are created, reopened and joined. One test uses the
 * nested host with fixed answers; the other two walk a single server's clock through the table of
 * games, pulling the events at each date before they ask for a match. Creating goes through the
 * game's own call, while joining goes directly to the match service.
 */
namespace Kestrane.Server.Tests;

public class MinigamesShould
{
    /// <summary>
    /// Each ticket stands with a day on which its event runs. The days ascend, so a test that walks
    /// through them moves its clock forward from game to game.
    /// </summary>
    private static readonly (string Ticket, string At)[] games =
    [
        ("trail_event", "2034-08-08"), ("pinata_event", "2034-08-12"), ("dice_event", "2034-08-15"), ("fc_board", "2034-08-19"),
        ("partners_event", "2034-08-22"), ("rocket_event", "2034-08-26"), ("ha_board", "2034-08-29"), ("jack_in_the_box_event", "2034-09-02"),
        ("hidden_chest_event", "2034-09-09"),
    ];

    [Fact]
    public async Task OpenOnlyThroughTheHostOfTheirEvent()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();

        Assert.Equal("hoopla-1", await player.Call("CreateMinigame", new { version = "1", platform = "Android", ticketId = "hoopla_event" }));
        Assert.Equal("hoopla-2", await player.Call("RecreateMinigame", new { match_id = "hoopla-1", match_type = "Hoopla" }));
        // The nested host answers null to this ticket; when no host opens a match, the call ends
        // in 404.
        Assert.Equal(404, (await player.Refused("CreateMinigame", new { ticketId = "unknown_event" })).Status);
    }

    /// <summary>Joining a match shows who else is in it, so only its owner may join.</summary>
    [Fact]
    public async Task BelongToASinglePlayer()
    {
        await using RunningServer server = await RunningServer.Start();
        string[] events = [.. server.Get<TimedEvents>().All.Select(known => known.Id)];
        TestPlayer[] players = [await server.LogIn(), await server.LogIn()];
        foreach (TestPlayer player in players)
            await server.Change(player, record => record.Level = 20);

        foreach ((string ticket, string at) in games)
        {
            server.Clock.SetUtcNow(At(at));
            foreach (TestPlayer player in players)
                await player.Pull(events);
            string match = await players[0].Call("CreateMinigame", new { ticketId = ticket });
            // The owner joins first, which proves that the match can be joined at all before the
            // other player is turned away.
            await server.Look(players[0], record => server.Get<Matches>().Join(record, match));

            // The second player gets a match of their own, so the refusal below is about whose
            // match it is and not about having none.
            await players[1].Call("CreateMinigame", new { ticketId = ticket });
            await Assert.ThrowsAsync<Refusal>(() => server.Look(players[1], record => server.Get<Matches>().Join(record, match)));
        }
    }

    /// <summary>The way to an event's scene takes seconds, in which the event may end.</summary>
    [Fact]
    public async Task OpenForThoseWhoHaveLeftForThemBeforeTheEnd()
    {
        await using RunningServer server = await RunningServer.Start();
        string[] events = [.. server.Get<TimedEvents>().All.Select(known => known.Id)];
        EventCalendar calendar = server.Get<EventCalendar>();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Level = 20);
        foreach ((string ticket, string at) in games)
        {
            server.Clock.SetUtcNow(At(at));
            await player.Pull(events);
            // This is the very moment at which the event in the adventure slot ends. Single also
            // fails the test if that slot has no run, or more than one, at the chosen date.
            server.Clock.SetUtcNow(calendar.Running(server.Clock.GetUtcNow()).Single(run => run.Slot == calendar.Slots["adventure"]).ActiveEnd);
            string match = await player.Call("CreateMinigame", new { ticketId = ticket });
            await server.Look(player, record => server.Get<Matches>().Join(record, match));
        }
    }

    private static DateTimeOffset At(string day) => DateTimeOffset.Parse($"{day}T15:00:00Z", System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>
    /// Knows one ticket and one match, so an answer of hoopla-1 or hoopla-2 proves that the server
    /// has asked this host. Null stands for a ticket or match that isn't its own.
    /// </summary>
    internal sealed class Hoopla : IMinigameHost
    {
        public string? Open(PlayerSession player, string ticket) => ticket == "hoopla_event" ? "hoopla-1" : null;

        public string? Reopen(PlayerSession player, string match, string type) => (match, type) == ("hoopla-1", "Hoopla") ? "hoopla-2" : null;

        public object? Join(PlayerSession player, string match) => null;

        public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => null;
    }
}
