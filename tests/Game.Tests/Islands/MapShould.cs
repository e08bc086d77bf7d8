using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;

namespace Kestrane.Tests.Islands;

public sealed class MapShould : IDisposable
{
    private readonly StartedServer server = new(new MovedTime());
    private readonly PlayedIsland game;

    public MapShould()
    {
        game = new PlayedIsland(server, server.Address.Port);
        game.Enter();
    }

    private IslandsMap Map => game.Router.islandsMap;
    private bool IsOpen => Map.stage.SceneObject.IsActiveInScene;

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    [Fact]
    public void ShowWhereThePlayerIsAndWhatComesNext()
    {
        Open();
        MapIslandItem[] islands = [.. game.Host.Scenes.FindAll<MapIslandItem>().OrderBy(island => island.content.Position.Z)];
        Assert.Equal("1. Meadow", GetName(islands[0]));
        Assert.Equal("2. Beach", GetName(islands[1]));
        Assert.Equal([false, true, true], islands.Take(3).Select(island => island.islandTab.IsLocked));
        Assert.Equal([true, false, false], islands.Take(3).Select(island => island.indicator.SceneObject.IsActive));

        // The prizes of the next islands are shown on the islands themselves.
        Assert.Equal([false, false, false, false], islands.Take(4).Select(island => island.unlockItemTab.SceneObject.IsActive));
    }

    [Fact]
    public void SayWhyAnIslandCantBeReachedYet()
    {
        // A double click on the map's button doesn't ask for the island that comes to lie there.
        game.Click(game.Page.islandMapButton);
        game.Run(0.1f);
        game.Tap();
        game.RunUntil(() => IsOpen);
        game.Run(0.6f);
        Assert.False(IsSaid());

        MapIslandItem next = game.Host.Scenes.FindAll<MapIslandItem>().OrderBy(island => island.content.Position.Z).ElementAt(1);
        game.Click(next);
        game.Run(0.2f);
        Assert.True(IsSaid());

        bool IsSaid() => game.Host.Scenes.FindAll<Label>().Any(label => label.Text == "Finish yours first!");
    }

    [Fact]
    public void ShowEachIslandInItsPlaceHoweverFarOneScrolls()
    {
        Open();
        for (int i = 0; i < 24; i++)
        {
            game.Drag(Map.infiniteScroll, new Vector2(0f, i < 16 ? -900f : 700f));
            game.Run(0.3f);
            foreach (MapIslandItem island in game.Host.Scenes.FindAll<MapIslandItem>())
            {
                int position = (int)MathF.Round(island.content.LocalPosition.Z / MapPath.STEP) - 1;
                Assert.StartsWith(position == 29 ? "Coming soon" : $"{position + 1}.", GetName(island));
            }
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void CloseWithItsButtonAndTheBackKey(bool isButton)
    {
        for (int i = 0; i < 2; i++)
        {
            Open();
            if (isButton)
            {
                // A double click on the cross closes it as well.
                game.Click(Map.quitBtn);
                game.Run(0.1f);
                game.Click(Map.quitBtn);
            }
            else
                game.PressBack();

            game.RunUntil(() => !Map.SceneObject.IsActive);
            Assert.False(IsOpen);
        }

        // The map has closed completely: the next press of the key closes the page's panel, and another one asks whether to leave.
        game.PressBack();
        Assert.Null(game.Page.itemPopUp.currentSelectedItem);
        game.Run(0.5f);
        game.PressBack();
        game.RunUntil(() => game.Router.popUps.OpenPopupsAmount == 1);
    }

    /// <summary>The key neither closes the map nor reaches what lies behind it.</summary>
    [Fact]
    public void KeepTheBackKeyOnTheWayToANewIsland()
    {
        game.Give(10_000_000);
        game.PressOnUntil(() => IsOpen && Map.fastForward.SceneObject.IsActiveInScene);
        game.PressBack();
        game.Run(0.5f);
        Assert.Equal((true, 0), (IsOpen, game.Router.popUps.OpenPopupsAmount));
        game.PressOnUntil(() => game.Player.Level == 2 && game.Page.itemPopUp.currentSelectedItem?.Id == "island_2_item_1");
    }

    /// <summary>The map's islands can't be loaded, as in a game that wasn't installed completely.</summary>
    [Fact]
    public void LeaveThePlayerWhereTheyWereWhenItCantOpen()
    {
        game.ExpectsErrors = true;
        ILayout<MapIslandItem> layout = Map.itemLayout;
        Map.itemLayout = new BrokenLayout();
        game.Click(game.Page.islandMapButton);
        game.Run(2f);
        Assert.False(Map.SceneObject.IsActive);

        // The player can leave a finished island even though the map is missing.
        game.Give(10_000_000);
        game.PressOnUntil(() => game.Player.Level == 2 && game.Page.itemPopUp.currentSelectedItem?.Id == "island_2_item_1");
        game.Run(1f);

        Map.itemLayout = layout;
        Open();
    }

    private void Open()
    {
        game.Click(game.Page.islandMapButton);
        game.RunUntil(() => IsOpen);
        game.Run(0.6f);
    }

    private static string GetName(MapIslandItem island) => island.islandTab.txt!.textEl.Text;

    private sealed class BrokenLayout : CanvasLayout<MapIslandItem>
    {
        protected override void Build(Rect root, MapIslandItem view) => throw new InvalidOperationException("There are no islands.");
    }
}
