using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Islands;

/// <summary>A new level's present that arrives late, because the game was closed or the server refused the level.</summary>
public sealed class LatePresentsShould
{
    /// <summary>
    /// The last game ended before the player had seen the present, or after the server had paid it. At the next start boosters run,
    /// characters are owned, packs are opened, and games can be played.
    /// </summary>
    [Theory]
    [InlineData(12, false)]
    [InlineData(12, true)]
    [InlineData(14, true)]
    [InlineData(17, false)]
    [InlineData(23, false)]
    [InlineData(23, true)]
    [InlineData(21, true)]
    [InlineData(22, true)]
    public void ComeCompleteAtTheNextStart(int level, bool isPaid)
    {
        using var game = new PlayedBoard(
            player => player.Level = level, at: "2026-02-04T19:00:00Z", events: [], content: new() { ["title-data"] = "{}" });
        game.AnswerNews();
        if (isPaid)
            game.Server.Change(game.Player.GetPlayFabId(), player => game.Server.Get<UnlockPrizes>().GrantUnlockPrize(player));
        game.Host.Preferences.SetInt("unlock_bar_level", level - 1);
        game.ComeBackAt("2026-02-05T07:00:00Z");
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        game.GoOn(() => game.Router.popUps.IsQuiet);
        game.Run(3f);
        game.AnswerNews();

        Assert.True(level switch
        {
            12 => game.Models.Characters.ById("rabbit")!.isOwned,
            14 => game.Host.Scenes.Find<GuessingCanvas>() != null,
            23 => seen.Contains("packPopup"),
            22 => true,
            _ => game.Host.Scenes.FindAll<BoosterPackItem>().Any(sticker => sticker.SceneObject.IsActive)
                || game.Router.Find<GaeBar>("gaeBar")!.GameBooster!.IsActive
        }, string.Join(", ", seen));
        Assert.Empty(game.Server.Look(game.Player.GetPlayFabId(), game.Server.Get<WaitingPrizes>().Get));
        Assert.Equal(level, game.Managers.Map.Unlocks.GetBarLevel());
        game.AssertEqualBooks();
    }

    /// <summary>The server refuses the new level while the player sees the present. Level and present both count after a retry.</summary>
    [Fact]
    public void WaitUntilTheServerHasTakenTheLevel()
    {
        var network = new FaultyNetwork { RefusedPath = "/v2/rpc/UpdateLevel" };
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (20, 10_000_000_000), at: "2026-02-04T19:00:00Z", events: [],
            content: new() { ["title-data"] = "{}" }, wrapTransport: network.Wrap);
        game.ExpectsErrors = true;
        game.AnswerNews();
        bool wasAnnounced = false;
        game.Router.popUps.OnPopupOpens += id => wasAnnounced |= id == "unlockFeaturePopup";
        NewIslandShould.GoToNextIsland(game, until: () => wasAnnounced && game.Router.popUps.FindShown()?.id != "unlockFeaturePopup");
        Assert.Equal(20, game.Managers.Map.Unlocks.GetBarLevel());

        network.RefusedPath = null;
        NewIslandShould.GoToNextIsland(game);
        Assert.Equal((21, 21), (game.Player.Level, game.Managers.Map.Unlocks.GetBarLevel()));
        Assert.Equal(2, game.Managers.Features.Get<SocialManager>().StealMultiplier);

        // The island rush gives its prize with the first bridge, and the counter waits for its coins.
        game.Build();
        game.AnswerNews();
        game.AssertEqualBooks();
    }
}
