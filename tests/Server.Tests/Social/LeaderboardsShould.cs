/*
 * Checks the boards that GetLeaderboards returns for a player: their order, their ranks and the
 * player's own row. Each test starts its own server and makes two players friends by letting both
 * send a request. Board and Row mirror the parts of the reply that are compared.
 */
namespace Kestrane.Server.Tests.Social;

public class LeaderboardsShould
{
    private static readonly string[] boards = ["friends", "global", "local"];

    [Fact]
    public async Task GiveEachPlayerARank()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn(), best = await server.LogIn(), stranger = await server.LogIn();
        await server.Change(player, record => record.Balances["XP"] = 12);
        // More than an int can hold. The score must arrive as int.MaxValue, 2,147,483,647, and not
        // wrap around.
        await server.Change(best, record => record.Balances["XP"] = 5_000_000_000);
        await best.Call("SendFriendRequest", new { userId = player.Id });
        await player.Call("SendFriendRequest", new { userId = best.Id });

        Dictionary<string, Board> all = await player.Call<Dictionary<string, Board>>("GetLeaderboards", new { leaderboards = boards, id = "XP" });
        Assert.Equal([(best.Id, 1, int.MaxValue), (player.Id, 2, 12)], all["friends"].Records.Select(row => (row.Owner_Id, row.Rank, row.Score)));
        // Ranks run 1, 2, 3 without gaps, even for equal scores, and a board shows at most 50
        // rows. A player who isn't among them still gets a row in User, with a rank from 51 to
        // 100.
        Assert.All(all.Values, board =>
        {
            Assert.Equal(Enumerable.Range(1, board.Records.Length), board.Records.Select(row => row.Rank));
            Assert.Equal(board.Records.Select(row => row.Score).OrderDescending(), board.Records.Select(row => row.Score));
            Assert.InRange(board.Records.Length, 2, 50);
            Assert.Equal(player.Id, board.User.Owner_Id);
            if (Array.Find(board.Records, row => row.Owner_Id == player.Id) is { } own)
                Assert.Equal(own.Rank, board.User.Rank);
            else
                Assert.InRange(board.User.Rank, 51, 100);
        });
        Assert.Contains(all["local"].Records, row => row.Owner_Id == stranger.Id);
        // An unknown board is refused, and so is an id other than XP, here the balance CN.
        Assert.Equal(400, (await player.Refused("GetLeaderboards", new { leaderboards = new[] { "secrets" }, id = "XP" })).Status);
        Assert.Equal(400, (await player.Refused("GetLeaderboards", new { leaderboards = boards, id = "CN" })).Status);
    }

    [Fact]
    public async Task ShowFriendsWithEquallyManyStarsTheSameOrder()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer one = await server.LogIn(), other = await server.LogIn();
        await one.Call("SendFriendRequest", new { userId = other.Id });
        await other.Call("SendFriendRequest", new { userId = one.Id });

        // Neither player's XP was changed, so their scores are equal and the server has to break
        // the tie alike for both viewers.
        Assert.Equal(await Rank(one), await Rank(other));

        static async Task<IEnumerable<string>> Rank(TestPlayer player) =>
            (await player.Call<Dictionary<string, Board>>("GetLeaderboards", new { leaderboards = boards, id = "XP" }))["friends"]
                .Records.Select(row => row.Owner_Id);
    }

    private sealed record Board(Row[] Records, Row User);

    private sealed record Row(string Owner_Id, int Rank, int Score);
}
