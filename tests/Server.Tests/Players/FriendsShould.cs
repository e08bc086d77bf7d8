namespace Kestrane.Server.Tests;

public class FriendsShould
{
    [Fact]
    public async Task NeedBothToWantIt()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer ada = await server.LogIn(), ben = await server.LogIn();

        // Whoever names a friend only asks for one, by whatever call.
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

    /// <summary>Two islands of five buildings, and one building on the third. Stars are what players compare.</summary>
    [Fact]
    public async Task HaveAsManyStarsAsTheyHaveBuilt()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();

        Assert.Equal(11, (await player.Call<Friend>("AddFriend", new { new_friend_id = "neighbour_05" })).Xp);
    }

    private static async Task<string[]> Friends(TestPlayer player) =>
        [.. (await player.Call<Friend[]>("GetFriends")).Select(friend => friend.Id)];

    private static async Task<string[]> Suggestions(TestPlayer player) =>
        [.. (await player.Call<Friend[]>("GetSuggestedFriends")).Select(friend => friend.Id)];

    private sealed record Friend(string Id, int Xp);
}
