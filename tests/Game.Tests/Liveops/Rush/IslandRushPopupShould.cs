using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tests.Islands;

namespace Kestrane.Tests.Liveops.Rush;

public sealed class IslandRushPopupShould
{
    /// <summary>Five of thirteen steps have room.</summary>
    [Theory]
    [InlineData(0, false, 0)]
    [InlineData(4, false, 0)]
    [InlineData(5, false, 4)]
    [InlineData(5, true, 0)]
    [InlineData(8, false, 4)]
    [InlineData(9, false, 8)]
    [InlineData(9, true, 4)]
    [InlineData(13, false, 8)]
    public void ShowTheStepThatMatters(int reached, bool isArriving, int first) =>
        Assert.Equal(first, IslandRushPopup.FindFirst(reached, steps: 13, places: 5, isArriving));

    /// <summary>On the badge, from the start on. The next island is dearer.</summary>
    [Fact]
    public void TellWhenTheCoinsSufficeForTheIsland()
    {
        using var game = new PlayedBoard(player => (player.Level, player.Balances["CN"]) = (8, 0), at: "2026-02-04T19:00:00Z", events: []);
        game.AnswerNews();
        long price = game.Player.island!.GetRemainingCost();
        Badge mark = ((Sticker)game.Router.Find<Interactable>("islandRushBadge")!).badge!;
        Assert.False(mark.IsShown);

        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["CN"] = price);
        game.ComeBackAt("2026-02-05T07:00:00Z");
        mark = ((Sticker)game.Router.Find<Interactable>("islandRushBadge")!).badge!;
        Assert.True(mark.IsShown);

        NewIslandShould.GoToNextIsland(game);
        Assert.False(mark.IsShown);
    }
}
