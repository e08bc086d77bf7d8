using System.Text.Json.Nodes;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Islands;

/// <summary>An island is built through the real screen, against the real server.</summary>
public sealed class IslandPageShould : IDisposable
{
    private readonly StartedServer server = new(TimeProvider.System);
    private readonly string folder = Directory.CreateTempSubdirectory("island-").FullName;

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void LeadFromTheFirstBuildingToTheNextIsland()
    {
        using PlayedIsland game = Open();
        game.Give(server, coins: 10_000_000);

        game.Buy();
        game.RunUntil(() => game.Page.currentIsland!.Items[0].IsIntact);
        game.AssertEqualBooks(server);

        game.Buy();
        game.Click(game.Page.buildAllButton.button);
        game.RunUntil(() => game.Page.continueBtn.SceneObject.IsActiveInScene);
        game.RunUntil(() => game.Router.popUps.OpenPopups.Any(popup => popup.id == "islandReward" && popup.SceneObject.IsActiveInScene));
        game.Run(1f);
        game.Click(((RewardClaimPopup)game.Router.popUps.OpenPopups[0]).claim);
        game.Run(2f);
        game.AssertEqualBooks(server);

        game.Click(game.Page.continueBtn);
        game.RunUntil(() => game.Player.Level == 2 && game.Page.currentIsland?.Items[0].Id == "island_2_item_1");
        game.Run(3f);
        game.AssertEqualBooks(server);
    }

    private PlayedIsland Open()
    {
        var game = new PlayedIsland(server, folder);
        game.Enter();
        return game;
    }
}
