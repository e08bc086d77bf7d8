using System.Globalization;
using System.Text.Json.Nodes;

namespace Kestrane.Server.Tests;

public sealed class PartnershipsShould : IAsyncLifetime
{
    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 20, 19, 0, 0, TimeSpan.Zero));
        player = await Builder("player");
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task NeedTwoFriendsWithRoomForOneMoreHouse()
    {
        TestPlayer friend = await Builder("friend"), stranger = await Builder("stranger");
        await Befriend(friend.Id);
        await player.Refused("SendPartnershipRequest", With(stranger));
        await friend.Refused("RespondToPartnershipRequest", With(player));

        await player.Call("SendPartnershipRequest", With(friend));
        await Befriend([.. server.Get<Neighbours>().All.Take(4).Select(neighbour => neighbour.Id)]);
        Assert.True(await IsAvailable());
        foreach (Neighbour neighbour in server.Get<Neighbours>().All.Take(4))
            await player.Call("SendPartnershipRequest", new { liveopsID = "Partners", partnerUserId = neighbour.Id });

        // The player has four partners by now, which is the limit.
        Assert.False(await IsAvailable());
        await friend.Refused("RespondToPartnershipRequest", With(player));
        Assert.Equal((4, 0), (await CountHouses(player), await CountHouses(friend)));

        Task<bool> IsAvailable() => server.Look(friend, record => JsonNode.Parse(
            server.Get<Partnerships>().EntriesOf(record).Single().Payload)!["isAvailable"]!.GetValue<bool>());
    }

    [Fact]
    public async Task BeginOnceHoweverOftenFriendsAsk()
    {
        TestPlayer friend = await Builder("friend");
        await Befriend(friend.Id);
        await player.Call("SendPartnershipRequest", With(friend));
        await friend.Call("SendPartnershipRequest", With(player));
        await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => friend.TryCall("RespondToPartnershipRequest", With(player))));
        Assert.Equal((1, 1), (await CountHouses(player), await CountHouses(friend)));
    }

    [Theory]
    [InlineData("""{ "liveopsID": "Partners" }""")]
    [InlineData("""{ "liveopsID": "Partners", "partnerUserId": 5, "acceptRequest": true }""")]
    [InlineData("""{ "liveopsID": null, "partnerUserId": null, "acceptRequest": true }""")]
    [InlineData("""{ "liveopsID": "Trail", "partnerUserId": "nobody", "acceptRequest": "perhaps" }""")]
    [InlineData("[]")]
    public async Task RefuseImpossibleRequests(string request)
    {
        foreach (string procedure in (string[])["SendPartnershipRequest", "RespondToPartnershipRequest"])
            Assert.InRange((await player.Refused(procedure, request)).Status, 400, 499);
    }

    /// <summary>A neighbour builds their part even if asked shortly before the end, but not once the event is over.</summary>
    [Theory]
    [InlineData("2027-01-20T19:00:00Z", true)]
    [InlineData("2027-01-23T08:00:00Z", true)]
    [InlineData("2027-01-23T11:10:00Z", false)]
    public async Task BringWoodUntilTheEnd(string asked, bool isBuilt)
    {
        string neighbour = server.Get<Neighbours>().All.First().Id;
        await Befriend(neighbour);
        server.Clock.SetUtcNow(DateTimeOffset.Parse(asked, CultureInfo.InvariantCulture));
        (int status, _) = await player.TryCall("SendPartnershipRequest", new { liveopsID = "Partners", partnerUserId = neighbour });
        Assert.Equal(isBuilt, status == 200);
        if (!isBuilt)
            return;

        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 23, 10, 55, 0, TimeSpan.Zero));
        Assert.Equal(100, await server.Look(player, record =>
        {
            BarnRaising barns = server.Get<BarnRaising>();
            (EventRun run, BarnRaising.Progress progress) = barns.Find(record)!.Value;
            return barns.ScoreOf(record, run, progress.Partners[0]);
        }));
    }

    /// <summary>A refused call must not cost or pay anything.</summary>
    [Theory]
    [InlineData(1, 5, true)]
    [InlineData(4, 5, false)]
    [InlineData(10, 5, false)]
    [InlineData(-1, 5, false)]
    [InlineData(1, 0, false)]
    public async Task TurnTheWheelForBetsThatArePaid(int bet, int spins, bool isPlayed)
    {
        string neighbour = server.Get<Neighbours>().All.First().Id;
        await Befriend(neighbour);
        await player.Call("SendPartnershipRequest", new { liveopsID = "Partners", partnerUserId = neighbour });
        string match = await player.Call("CreateMinigame", new { version = "1", platform = "Android", ticketId = "partners_event" });
        await server.Change(player, record => record.Balances["PS"] = spins);

        var request = new MatchRequest(1, new JsonObject { ["partnerUserId"] = neighbour, ["bet"] = bet });
        Task Spin() => server.Change(player, record => server.Get<PartnersMatches>().Handle(record, match, request));
        if (isPlayed)
            await Spin();
        else
            await Assert.ThrowsAsync<Refusal>(Spin);

        Assert.Equal(isPlayed ? spins - bet : spins, await server.Look(player, record => record.Balances["PS"]));
        Assert.Equal(isPlayed, await server.Look(player, record => server.Get<BarnRaising>().Find(record)!.Value.Progress.Partners[0].Score > 0));
    }

    private async Task<TestPlayer> Builder(string device)
    {
        TestPlayer builder = await server.LogIn(device);
        await server.Change(builder, record => record.Level = 8);
        await builder.Pull(["Partners"]);
        return builder;
    }

    private Task Befriend(params string[] friends) => server.Change(player, record =>
    {
        foreach (string id in friends)
        {
            if (server.Get<Neighbours>().Find(id) is { } neighbour)
                server.Get<Friendships>().Befriend(record, neighbour);
            else
                server.Get<Friendships>().Befriend(record, record.Players.Find(id)!);
        }
    });

    private Task<int> CountHouses(TestPlayer builder) =>
        server.Look(builder, record => server.Get<BarnRaising>().Find(record)!.Value.Progress.Partners.Count);

    private static object With(TestPlayer partner) => new { liveopsID = "Partners", partnerUserId = partner.Id, acceptRequest = true };
}
