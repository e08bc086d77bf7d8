namespace Kestrane.Server.Tests;

public class FriendsShould
{
    [Fact]
    public async Task BeginOnlyWhenBothAgree()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn();

        // Every call that names a friend only sends a request.
        Assert.Equal("", await ada.Call("AddFriend", new { new_friend_id = ben.Id }));
        await ada.Call("SendFriendRequest", new { userId = ben.Id });
        Assert.Empty(await Friends(ada));
        Assert.Empty(await Friends(ben));
        Assert.Equal(404, (await ada.Refused("RespondToFriendRequest", new { userId = ben.Id, acceptRequest = true })).Status);

        Friend accepted = await ben.Call<Friend>("RespondToFriendRequest", new { userId = ada.Id, acceptRequest = true });
        Assert.Equal(ada.Id, accepted.Id);
        Assert.Equal([ben.Id], await Friends(ada));
        Assert.Equal([ada.Id], await Friends(ben));

        await ada.Call("DeleteFriend", new { friend_to_delete = ben.Id });
        Assert.Empty(await Friends(ada));
        Assert.Empty(await Friends(ben));
    }

    [Fact]
    public async Task BeginWhenBothHaveAsked()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn();

        await ada.Call("SendFriendRequest", new { userId = ben.Id });
        await ben.Call("SendFriendRequest", new { userId = ada.Id });

        Assert.Equal([ben.Id], await Friends(ada));
    }

    [Fact]
    public async Task BeSuggestedUntilTheyAreAskedOrHidden()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn(), cleo = await server.LogIn();
        string[] before = await Suggestions(ada);

        await ada.Call("SendFriendRequest", new { userId = ben.Id });
        await ada.Call("BlacklistSuggestedUser", new { userId = cleo.Id });
        Assert.Equal(404, (await ada.Refused("BlacklistSuggestedUser", new { userId = "nobody" })).Status);

        Assert.Contains(ben.Id, before);
        Assert.Contains(cleo.Id, before);
        Assert.DoesNotContain(ada.Id, before);
        Assert.Empty((await Suggestions(ada)).Intersect([ada.Id, ben.Id, cleo.Id]));
    }

    /// <summary>A script that adds and removes a friend again and again must not fill the victim's notifications.</summary>
    [Fact]
    public async Task LeaveNoMoreThanOneNoteOfEachKind()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer victim = await server.LogIn(), pest = await server.LogIn();
        await server.Change(pest, record => record.ReadOnlyData["invite_sender_id"] = victim.Id);

        for (int i = 0; i < 30; i++)
        {
            await pest.Call("AddFriend", new { new_friend_id = victim.Id });
            await pest.Call("DeleteFriend", new { friend_to_delete = victim.Id });
        }
        int[] notes = await Notes(server, victim);
        Assert.Equal([8, 3, 7], notes);
    }

    [Fact]
    public async Task NotFloodAPlayerWithRepeatedRequests()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), pest = await server.LogIn();
        using RawSocket socket = await RawSocket.Connect(server, ada);
        for (int i = 0; i < 40; i++)
        {
            await pest.Call("SendFriendRequest", new { userId = ada.Id });
            await pest.Call("DeleteFriend", new { friend_to_delete = ada.Id });
        }

        // Notifications from other players still arrive.
        await (await server.LogIn()).Call("SendFriendRequest", new { userId = ada.Id });
        await socket.Send("""{"cid":"1","status_update":{"status":""}}""");
        var messages = new List<string>();
        while (messages.Count < 32)
            messages.Add(await socket.Receive());
        Assert.Equal(31, messages.Count(message => message.Contains("\"code\":7", StringComparison.Ordinal)));
        Assert.Contains("""{"cid":"1"}""", messages);
    }

    [Fact]
    public async Task ReachAnInboxThatInventedPlayersHaveFilled()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer victim = await server.LogIn(), friend = await server.LogIn(), late = await server.LogIn();
        await server.Change(friend, record => record.Balances["XP"] = 1);
        await friend.Call("SendFriendRequest", new { userId = victim.Id });
        for (int i = 0; i < 60; i++)
            await (await server.LogIn()).Call("SendFriendRequest", new { userId = victim.Id });
        await late.Call("SendFriendRequest", new { userId = victim.Id });
        Assert.Equal(50, (await Notes(server, victim)).Length);

        foreach (TestPlayer asking in new[] { friend, late })
            await victim.Call("RespondToFriendRequest", new { userId = asking.Id, acceptRequest = true });

        // When the inbox is full, requests from players with more buildings stay. The game knows this error message.
        for (int i = 0; i < 2; i++)
            await (await server.LogIn()).Call("SendFriendRequest", new { userId = victim.Id });
        await server.Get<Database>().Run(store => store.Execute("UPDATE amounts SET amount = 5, checksum = NULL WHERE code = 'XP'"));
        Assert.Equal("user inbox full", (await (await server.LogIn()).Refused("SendFriendRequest", new { userId = victim.Id })).Message);
    }

    /// <summary>With thousands of friends, most of them invented, each look at the list would keep the server busy.</summary>
    [Fact]
    public async Task BeLimitedInNumber()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer popular = await server.LogIn(), last = await server.LogIn(), late = await server.LogIn();
        TestPlayer waiting = await server.LogIn(), invited = await server.LogIn();
        await waiting.Call("SendFriendRequest", new { userId = popular.Id });
        await server.Change(popular, record =>
        {
            for (int i = 0; i < 499; i++)
                record.Write<DateTimeOffset?>("friends", $"friend {i}", server.Clock.GetUtcNow());
        });
        await last.Call("SendFriendRequest", new { userId = popular.Id });
        await popular.Call("SendFriendRequest", new { userId = last.Id });

        Assert.Equal("user inbox full", (await late.Refused("SendFriendRequest", new { userId = popular.Id })).Message);
        Assert.Equal("user inbox full", (await popular.Refused("SendFriendRequest", new { userId = late.Id })).Message);

        // Accepting an older request, or an invitation, doesn't get past the limit either.
        await server.Change(invited, record => record.ReadOnlyData["invite_sender_id"] = popular.Id);
        Assert.Equal("user inbox full", (await popular.Refused("RespondToFriendRequest", new { userId = waiting.Id, acceptRequest = true })).Message);
        Assert.Equal("user inbox full", (await invited.Refused("AddFriend", new { new_friend_id = popular.Id })).Message);
    }

    /// <summary>A neighbour answers a friend request within two minutes.</summary>
    [Fact]
    public async Task BeFoundAmongNeighbours()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string[] neighbours = [.. server.Get<Neighbours>().All.Select(neighbour => neighbour.Id)];
        foreach (string id in neighbours)
            Assert.Equal("", await player.Call("AddFriend", new { new_friend_id = id }));

        server.Clock.Advance(TimeSpan.FromSeconds(29));
        Assert.Empty(await Friends(player));
        server.Clock.Advance(TimeSpan.FromSeconds(91));
        Friend[] friends = await player.Call<Friend[]>("GetFriends");
        Assert.Equal(neighbours.Order(), friends.Select(friend => friend.Id).Order());
        Assert.All(friends, friend => Assert.True(friend.IsMadeUp));

        // Friends are compared by stars, one for each building on all islands so far.
        Assert.All(friends.Where(friend => friend.Id == "neighbour_05"), friend => Assert.Equal(13, friend.Xp));
    }

    [Fact]
    public async Task BeAskedForByNeighboursUntilThereAreEnough()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            record.Level = 10;
            server.Get<Actions>().Tell(record, new TurnPlayed(1, null, 0));
        });
        Assert.Empty(await Friends(player));
        Assert.Empty(await Waiting());

        // A player who never answers has at most three open requests from neighbours.
        for (int day = 0; day < 6; day++)
            await NextDay();
        string[] waiting = await Waiting();
        Assert.Equal(3, waiting.Length);

        for (int day = 0; day < 15; day++)
        {
            foreach (string id in await Waiting())
                await player.Call("RespondToFriendRequest", new { userId = id, acceptRequest = true });
            await NextDay();
        }
        Assert.Equal(12, (await Friends(player)).Length);
        Assert.Empty(await Waiting());

        async Task NextDay()
        {
            server.Clock.Advance(TimeSpan.FromDays(1));
            await server.Change(player, record => server.Get<Logins>().Start(record, false, []));
        }

        Task<string[]> Waiting() => server.Look(player, record => server.Get<Neighbours>().All
            .Select(neighbour => neighbour.Id).Where(id => server.Get<Friendships>().HasAsked(record, id)).ToArray());
    }

    private static async Task<int[]> Notes(RunningServer server, TestPlayer player) =>
        [.. (await server.Look(player, record => server.Get<Notifications>().List(record, 0, 1000))).Select(note => note.Code)];

    private static async Task<string[]> Friends(TestPlayer player) =>
        [.. (await player.Call<Friend[]>("GetFriends")).Select(friend => friend.Id)];

    private static async Task<string[]> Suggestions(TestPlayer player) =>
        [.. (await player.Call<Friend[]>("GetSuggestedFriends")).Select(friend => friend.Id)];

    private sealed record Friend(string Id, int Xp, bool IsMadeUp);
}
