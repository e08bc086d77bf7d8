using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Social;

public class NeighboursShould
{
    /// <summary>A neighbour never becomes a friend without a request from the player.</summary>
    [Fact]
    public void SayYesToWhoeverAsksThem()
    {
        const string MINA = "neighbour_01";
        using var game = new PlayedBoard(at: "2026-01-10T11:30:00Z");
        game.CloseNews();
        game.Build();
        Assert.Empty(game.Player.friendsInfo);

        game.Await(game.Player.SendFriendRequest(MINA));
        game.Sleep(150f);
        game.Build();
        game.RunUntil(() => game.Host.Scenes.Find<FriendNotification>() is { IsShown: true });
        Assert.Equal([MINA], game.Player.friendsInfo.Keys);
    }
}
