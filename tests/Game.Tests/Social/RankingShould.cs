using Kestrane.Ombrix;
using Kestrane.Tests.App;

namespace Kestrane.Tests.Social;

public sealed class RankingShould
{
    /// <summary>The player's row is repeated at the edge of the list while the one in the list is out of sight.</summary>
    [Theory]
    [InlineData(3, 2, false)]
    [InlineData(14, 13, true)]
    public void ShowThePlayerOnceAndEndWithTheLastPlace(int players, int place, bool isDocked)
    {
        using var game = new HeadlessGame(typeof(PopUp).Assembly);
        var popup = game.Open<LeaderboardPopUp>("leaderboardPopup");
        popup.Show();
        List<object?> records = [.. Enumerable.Range(1, players).Select(Rank)];
        popup.Render(Task.FromResult(new Dictionary<string, object?>
        {
            ["friends"] = new Dictionary<string, object?> { ["records"] = records, ["user"] = records[place - 1] },
        }), canConnectFacebook: false);
        game.Run(1f);

        Leaderboard board = ((LeaderboardTab)popup.leaderboard.GetCurrentTab()!)._leaderboard;
        Assert.Equal(players, board.items.Count(item => item.SceneObject.IsActive));
        Assert.Equal(isDocked, board.dockedItem!.SceneObject.IsActive);

        board.items[0].window!.ScrollTo(board.items[place - 1], 0.1f, Curve.Linear);
        game.Run(1f);
        Assert.False(board.dockedItem.SceneObject.IsActive);

        MenuTab friends = popup.leaderboard.GetCurrentTab()!;
        game.Click(popup.leaderboard.GetTab("global")!);
        game.Run(1f);
        game.Click(friends);
        game.Run(1f);
        Assert.Equal((isDocked, 1f), (board.dockedItem.SceneObject.IsActive, board.items[0].window!.Position.Y));
    }

    [Fact]
    public void OfferAnAccountOnlyToThoseWithoutOne()
    {
        using var game = new HeadlessGame(typeof(PopUp).Assembly);
        var popup = game.Open<LeaderboardPopUp>("leaderboardPopup");
        popup.Show();
        foreach (bool canConnect in (bool[])[true, false])
        {
            popup.Render(Task.FromResult(new Dictionary<string, object?>()), canConnect);
            game.Run(1f);
            Assert.Equal(canConnect, popup.leaderboard.FacebookButtons[0].SceneObject.IsActiveInScene);
        }
    }

    private static Dictionary<string, object?> Rank(int rank) =>
        new() { ["owner_id"] = $"player{rank}", ["rank"] = rank, ["username"] = $"Player {rank}", ["avatar"] = "fox", ["score"] = 100 - rank };
}
