/*
 * Checks that following a deeplink pays its present once to a player, that a token or destination
 * the server doesn't know brings an empty answer, and that a link is open only between its start
 * and end. The first two checks go through a running server and logged-in players. The last one
 * builds a link directly and hands it a fixed time, so no server is needed.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests;

public class LinksShould
{
    [Fact]
    public async Task GiveTheirPresentOnceToEachPlayer()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn();
        long before = await server.Look(ada, record => record.Balances["ST"]);

        Assert.True(await Follow(ada, "good-morning"));
        Assert.False(await Follow(ada, "good-morning"));
        Assert.Equal(before + 25, await server.Look(ada, record => record.Balances["ST"]));
        Assert.True(await Follow(ben, "good-morning"));
    }

    [Theory]
    [InlineData("good-evening", "reward")]
    [InlineData("good-morning", "widget")]
    public async Task BringNothingWhenTheServerDoesNotKnowThem(string token, string destination)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn();

        Assert.Equal("", await ada.Call("GrantDeeplinkReward", new { token, destination }));
    }

    [Theory]
    [InlineData(-2, -1, false)]
    [InlineData(-1, 1, true)]
    [InlineData(1, 2, false)]
    public void BeValidOnlyDuringTheirTime(int start, int end, bool isOpen)
    {
        DateTimeOffset now = DateTimeOffset.UnixEpoch.AddYears(50);
        // The offsets are days around now: -1 and 1 enclose it, while -2 and -1 are both past.
        Assert.Equal(isOpen, new LinksFile.Link("a", "b", "reward", "c", "", now.AddDays(start), now.AddDays(end)).IsOpen(now));
    }

    private static async Task<bool> Follow(TestPlayer player, string token) =>
        (await player.Call<JsonElement>("GrantDeeplinkReward", new { token, destination = "reward" })).GetProperty("is_available").GetBoolean();
}
