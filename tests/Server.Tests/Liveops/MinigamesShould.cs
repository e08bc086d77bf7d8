namespace Kestrane.Server.Tests;

public class MinigamesShould
{
    [Fact]
    public async Task BeOpenedByTheirOwnHosts()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();

        Assert.Equal("hoopla-1", await player.Call("CreateMinigame", new { version = "1", platform = "Android", ticketId = "hoopla_event" }));
        Assert.Equal("hoopla-2", await player.Call("RecreateMinigame", new { match_id = "hoopla-1", match_type = "Hoopla" }));
        Assert.Equal(404, (await player.Refused("CreateMinigame", new { ticketId = "unknown_event" })).Status);
    }

    internal sealed class Hoopla : IMinigameHost
    {
        public string? Open(PlayerSession player, string ticket) => ticket == "hoopla_event" ? "hoopla-1" : null;

        public string? Reopen(PlayerSession player, string match, string type) => (match, type) == ("hoopla-1", "Hoopla") ? "hoopla-2" : null;

        public object? Join(PlayerSession player, string match) => null;

        public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => null;
    }
}
