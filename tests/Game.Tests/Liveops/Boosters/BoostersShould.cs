using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

public class BoostersShould
{
    /// <summary>Each of them comes with a prize, is told on the board, and goes when its time is up.</summary>
    [Fact]
    public void WorkFromThePrizeToTheEndOfTheirTime()
    {
        using var game = new PlayedBoard(player => player.Level = 5, steps: 100);
        int usualBets = Bets(game).Length;
        long usualPrice = Price(game);

        Win(game, "island_25_30m_bundle");
        Assert.Equal((long)(usualPrice * 0.75f), Price(game));
        Win(game, "bet_mania_30m_bundle");
        Assert.True(Bets(game).Length > usualBets);
        Win(game, "steal_x2_30m_bundle");
        Assert.Equal(2, game.Managers.Features.Get<SocialManager>().StealMultiplier);
        Assert.Equal(["IslandBoom", "StealCraze"], Stickers(game));

        // Again: it gets more time, and one countdown.
        game.Run(600f);
        Win(game, "steal_x2_30m_bundle");
        Assert.Equal(
            ["IslandBoom 0", "BetMania 0", "StealCraze 0", "StealCraze 1"],
            game.Events.Where(sent => sent["event"] == "booster_received").Select(sent => $"{sent["booster_type"]} {sent["is_booster_active"]}"));

        game.Run(1_300f);
        Assert.Equal((usualPrice, usualBets), (Price(game), Bets(game).Length));
        Assert.Equal(["StealCraze"], Stickers(game));
        game.Run(1_800f);
        Assert.Empty(Stickers(game));
        Assert.Equal(1, game.Managers.Features.Get<SocialManager>().StealMultiplier);
        Assert.Equal(3, game.Events.Count(sent => sent["event"] == "booster_timesup"));
        game.AssertEqualBooks();
    }

    private static void Win(PlayedBoard game, string item)
    {
        game.Server.GivePrize(game.Player.GetPlayFabId(), item, "");
        game.Await(game.Managers.Prizes.GrantPrizes(game.Models.Catalog.Find(item)!, "", RewardGainSource.Gae, source: "gae"));
    }

    private static int[] Bets(PlayedBoard game) => game.Models.Game.bet.GetPossibleBets(game.Player.GetSteps());

    private static long Price(PlayedBoard game) => game.Player.island!.GetPrice(game.Player.island.IslandItems[0]);

    private static IEnumerable<string> Stickers(PlayedBoard game) => game.Host.Scenes.FindAll<BoosterPackItem>()
        .Where(sticker => sticker.SceneObject.IsActive && !sticker.Id.Contains("Page")).Select(sticker => sticker.Id).Order();
}
