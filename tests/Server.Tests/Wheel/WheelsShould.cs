/*
 * Checks that a wheel ticket pays once, by a turn or else at the next login, and that the page of
 * chances agrees with the loaded content. Each test starts a server of its own. The ticket tests
 * put the bundle straight into the player's record, and compare Worth before and after, so they
 * hold whichever slice the wheel stops at.
 */
using System.Globalization;

namespace Kestrane.Server.Tests.Wheel;

public class WheelsShould
{
    private static readonly object wheel = new { game_id = "wheel_basic" };

    [Fact]
    public async Task TurnOnceForEachTicket()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => server.Get<Prizes>().Give(record, "wheel_ticket_bundle"));
        long before = await Worth(server, player);

        await player.Call("GrantPromotionGameReward", wheel);

        Assert.True(await Worth(server, player) > before);
        // The bundle is good for a single turn, so the same call is refused now.
        await player.Refused("GrantPromotionGameReward", wheel);
    }

    [Fact]
    public async Task PayForUnturnedWheelsAtTheNextLogin()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("a device");
        await server.Change(player, record => server.Get<Prizes>().Give(record, "wheel_ticket_bundle"));
        long before = await Worth(server, player);

        player = await server.LogIn("a device");
        long after = await Worth(server, player);
        // The ticket was paid for at the login before, so this one must add nothing.
        await server.LogIn("a device");

        Assert.True(after > before);
        Assert.Equal(after, await Worth(server, player));
    }

    /// <summary>Players read the chances on the page odds.html, to which the game links. It has to be true for other content, too.</summary>
    [Fact]
    public async Task HaveTheChancesThatTheirPageNames()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (file, text) => Path.GetFileName(file) switch
        {
            "wheel.json" => text.Replace("\"chance\": 0.02", "\"chance\": 0.52", StringComparison.Ordinal),
            _ => text,
        });
        string page = await server.Http.GetStringAsync("pages/odds.html", TestContext.Current.CancellationToken);
        // With the changed content, a chance of 0.52 has to read 26% on the page, so the server
        // can't just print the chance times 100. Single throws if a slice gives more than one
        // thing.
        Assert.All(server.Get<Content>().Get<Dictionary<string, WheelPlan>>("wheel")["wheel_basic"].Slices, slice =>
            Assert.Matches($"<td>{slice.Gives.Values.Single().ToString("N0", CultureInfo.InvariantCulture)} [a-z ]+</td>"
                + $"<td>{(slice.Chance * 50).ToString("0.##", CultureInfo.InvariantCulture)}%</td>", page));
    }

    /// <summary>
    /// Adds up unlike currencies, which is enough to see whether anything was given.
    /// </summary>
    private static Task<long> Worth(RunningServer server, TestPlayer player) =>
        server.Look(player, record => record.Balances["CN"] + record.Balances["ST"] + record.Balances["GM"]);
}
