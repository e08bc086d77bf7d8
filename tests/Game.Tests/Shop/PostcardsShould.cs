using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop;

public sealed class PostcardsShould
{
    /// <summary>The steps also come when the player has closed an earlier postcard without reading it.</summary>
    [Fact]
    public void BringStepsWhenTheyAreReadWithHardlyAnyLeft()
    {
        using var game = new PlayedBoard(player => player.Level = 3, steps: 5, at: "2026-01-07T19:00:00Z",
            content: new() { ["outcomes"] = """{ "first": ["empty_collectable"] }""" });
        game.CloseNews();
        Assert.False(FindBadge(game) is { SceneObject.IsActiveInScene: true });
        game.Build();
        game.CloseNews();
        long steps = game.Player.GetSteps();

        PostcardPopup card = Open(game);
        game.Click(card.close!);
        game.RunUntil(() => IsFree(game));
        Assert.Equal(steps, game.Player.GetSteps());

        card = Open(game);
        game.RunUntil(() => card.thanks.SceneObject.IsActiveInScene);
        game.Run(0.5f);
        game.Click(card.thanks);
        game.RunUntil(() => IsFree(game) && game.Player.GetSteps() > steps);
        game.Run(2f);
        Assert.False(FindBadge(game)!.SceneObject.IsActiveInScene);
        game.AssertEqualBooks();
    }

    [Fact]
    public void RepairABuildingOnceADay()
    {
        using var game = new PlayedBoard(player => player.Write("island", "island_1", new Dictionary<string, Building>
        {
            ["island_1_item_1"] = new(DateTimeOffset.UnixEpoch, IsBuilt: true, IsBroken: true),
        }));
        long coins = game.Player.GetCoins();
        game.Click(game.Router.menuTabs.GetTab("island")!);
        ItemPopUp panel = game.Router.islandPage.itemPopUp;
        game.RunUntil(() => panel.currentSelectedItem != null);
        Ombrix.IslandItem building = panel.currentSelectedItem!;
        game.Run(0.5f);

        game.Click(panel.postcardButton);
        PostcardPopup? card = null;
        game.RunUntil(() =>
            (card = game.Router.popUps.OpenPopups.OfType<PostcardPopup>().FirstOrDefault())?.thanks.SceneObject.IsActiveInScene == true);
        game.Run(0.5f);
        game.Click(card!.thanks);
        game.RunUntil(() => building.IsIntact);
        Assert.False(panel.postcardButton.SceneObject.IsActiveInScene);
        Assert.Equal(coins, game.Player.GetCoins());
        game.Run(2f);
        game.AssertEqualBooks();
    }

    [Fact]
    public void DisappearWhenTheBalancesHoldEnoughSteps()
    {
        using var game = new PlayedBoard(player => player.Level = 3, steps: 2, at: "2026-01-07T19:00:00Z");
        game.CloseNews();
        game.RunUntil(() => FindBadge(game) is { SceneObject.IsActiveInScene: true });
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["ST"] += 50);
        game.Await(game.Router.TakeOverBalances(game.Player));
        game.Run(1f);
        Assert.False(FindBadge(game)!.SceneObject.IsActiveInScene);
    }

    private static bool IsFree(PlayedBoard game) =>
        game.Managers.Features.Get<ShopManager>().IsIdle && game.Router.popUps.OpenPopups.Count == 0 && !game.Managers.UiEvents.IsBlocked;

    private static Sticker? FindBadge(PlayedBoard game) => game.Router.Find<StickerContainer>("gameAds")!.GetStickers().FirstOrDefault();

    private static PostcardPopup Open(PlayedBoard game)
    {
        game.RunUntil(() => IsFree(game) && FindBadge(game) is { SceneObject.IsActiveInScene: true });
        game.Run(2f);
        game.Click(FindBadge(game)!.clickButton!);
        game.RunUntil(() => game.Router.popUps.FindShown<PostcardPopup>() != null);
        game.Run(0.5f);
        return game.Router.popUps.OpenPopups.OfType<PostcardPopup>().Single();
    }
}
