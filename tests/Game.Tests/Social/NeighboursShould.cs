using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Social;

public class NeighboursShould
{
    /// <summary>A neighbour never becomes a friend without a request from the player.</summary>
    [Fact]
    public void AcceptFriendRequests()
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

    [Fact]
    public void BeAskedAgainAfterARequestThatWasLost()
    {
        var network = new FaultyNetwork { RefusedPath = "/v2/rpc/SendFriendRequest" };
        using var game = new PlayedBoard(at: "2026-01-10T11:30:00Z", wrapTransport: network.Wrap) { ExpectsErrors = true };
        game.CloseNews();
        game.Managers.Features.Get<FriendsManager>().Show(findsMore: true);
        FriendTabItem? row = null;
        game.RunUntil(() => (row = game.Host.Scenes.FindAll<FriendTabItem>().FirstOrDefault()) != null);
        game.Run(1f);

        BaseButton ask = row!.buttons.Find(button => button.id == "invite")!;
        game.Click(ask.clickButton!);
        Assert.False(ask.SceneObject.IsActiveInScene);
        game.RunUntil(() => ask.SceneObject.IsActiveInScene);

        network.RefusedPath = null;
        string? asked = row.Id;
        game.Click(ask.clickButton!);
        game.RunUntil(() => row.Id != asked);
    }
}
