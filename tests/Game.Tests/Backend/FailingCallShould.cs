using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

/// <summary>The server answers everything but one procedure, for which it has an error.</summary>
public sealed class FailingCallShould
{
    private readonly FaultyNetwork network = new();

    /// <summary>A call to the hosted account, questions, and one call of each kind.</summary>
    [Fact]
    public void LeaveTheBoardToThePlayer()
    {
        using var game = new PlayedBoard(wrapTransport: network.Wrap, expectsErrors: true);
        Client client = game.Managers.Features.Get<Tarnhold.EventFrame>().Client;
        Fail("");
        Task[] calls =
        [
            client.GetUserInventory(), client.GetServerTime(), client.CreateMatch("any", "Attack"), client.SendFriendRequest("any"),
            client.UpdateCharacter("any"), client.UpdateShopItemViews("any", 0), client.PurchaseWithVC("any", "", default, 0)
        ];

        game.RunUntil(() => calls.All(call => call.IsFaulted), 60f);
        Assert.False(game.Sees<ConnectionLostPopup>());
        Fail(null);
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == OnItsWayLayout.ID);
        game.Run(0.5f);
        game.Click(game.Router.popUps.FindShown()!.actionButton!);
        game.Run(0.5f);
        game.Build();
    }

    private void Fail(string? procedure) => network.Answer = request =>
        procedure != null && request.RequestUri!.AbsolutePath.Contains(procedure) && request.RequestUri.AbsolutePath != "/generate_204"
            ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError, """{"code":13,"message":"Internal server error","number":13}""") : null;
}
