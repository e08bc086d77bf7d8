using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>The game and the server each work out prizes on their own, and must also agree with other content than the one included.</summary>
public sealed class OtherContentShould
{
    /// <summary>
    /// Tries each currency and each item of the catalog, in weeks with different events, and for a player without any events.
    /// </summary>
    [Theory]
    [InlineData("2026-01-07T19:00:00Z", 8)]
    [InlineData("2026-01-10T11:30:00Z", 13)]
    [InlineData("2026-01-14T19:00:00Z", 20)]
    [InlineData("2026-01-14T19:00:00Z", 2)]
    public void ReplaceTheSamePrizesOnBothSides(string date, int level)
    {
        using var game = new PlayedBoard(player => player.Level = level, at: date);
        PrizeBundle backup = new() { virtual_currencies = new() { ["CN"] = 1 } };
        List<PrizeBundle> prizes =
        [
            .. game.ServerBank.Keys.Select(code => new PrizeBundle { virtual_currencies = new() { [code] = 1 } }),
            .. game.Models.Catalog.Items
                .Where(item => item.ItemClass != "DuelSaveYourStreak" && !item.BundleItems.Exists(inner => inner.Id == "DuelSaveYourStreak"))
                .Select(item => new PrizeBundle { bundle_id = item.ItemId }),
            new() { bundle_id = "unheard_of" },
        ];
        Assert.Equal(
            game.Server.Look(game.Player.GetPlayFabId(), player => Write(game.Server.Get<EventPrizes>().For(player))), Write(game.Models.Catalog));

        string Write(IPrizeCatalog catalog) => string.Join('\n', prizes.Where(
            prize => catalog.GetValidPrizeBundle(new BundleSet { prize_bundle = prize, backup_prize_bundle = backup }).ToString()
                == prize.ToString()));
    }

    /// <summary>A source without a value brings no points, and the turn ends like any other.</summary>
    [Theory]
    [InlineData("trail_collectable_small", "Trail", "2026-01-07T19:00:00Z")]
    [InlineData("dice_collectable_small", "Dice", "2026-01-14T19:00:00Z")]
    [InlineData("steps", "SeasonPass", "2026-01-08T13:00:00Z")]
    public void EndATurnWhoseTreasureIsWorthNoPoints(string source, string liveopsId, string date)
    {
        using var game = new PlayedBoard(
            player => player.Level = 13, at: date, events: [liveopsId],
            changeContent: (_, text) => text.Replace($$"""{ "id": "{{source}}", "value": 5 },""", "")
                .Replace($$"""{ "id": "{{source}}", "value": 2 },""", "")
                .Replace($$"""{ "id": "{{source}}", "value": 1 }""", "")
                .Replace($$"""{ "id": "{{source}}", "section": "board", "title": "A few" },""", "")
                .Replace($$"""{ "id": "{{source}}", "section": "board", "title": "Each step" }""", ""),
            content: new() { ["outcomes"] = $$"""{ "first": ["{{(source == "steps" ? "sog" : source)}}", "sog"] }""" });
        game.AnswerNews();
        game.Build();
        game.AnswerNews();
        game.Build();
        game.AssertEqualBooks();
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// The booster allows bets that the usual table lacks. A bet that was chosen stays after the booster's end, and must count on both
    /// sides.
    /// </summary>
    [Fact]
    public void CountABetThatIsLeftFromABooster()
    {
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 5;
                player.Write("booster", Server.Boosters.BETS, new Server.Boosters.Started(HeadlessGame.Today.GetUtcNow().AddMinutes(-29), 1_800));
            },
            device => device.SetInt(BetManager.BET_UNLOCKED_KEY, 1),
            content: new()
            {
                ["boosters/title-data"] = """
                    { "json": { "bet_mania": { "levelGroupBets": [{ "startLevel": 0, "possibleBets": [
                        { "betNumber": 1, "stepOpens": 0, "type": 0 }, { "betNumber": 4, "stepOpens": 0, "type": 1 }] }] } } }
                    """,
            });
        Bet Bet() => game.Models.Game.bet;
        while (Bet().value != 4)
        {
            game.Click(game.Router.betButton);
            game.Run(0.3f);
        }

        game.RunUntil(() => !Bet().GetPossibleBets(100).Contains(4), 120f);
        game.Run(3f);
        Assert.Equal(4, Bet().value);
        for (int turn = 0; turn < 3; turn++)
            game.Build();
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>The last value of a coin also holds on all later islands.</summary>
    [Fact]
    public void UseTheLastCoinValueOnAllLaterIslands()
    {
        using var game = new PlayedBoard(
            player => player.Level = 9,
            changeContent: (_, text) => Regex.Replace(text, "(\"coins_values_per_level\": {)[^}]*", "$1 \"1\": 100, \"4\": 300 "),
            content: new() { ["outcomes"] = """{ "first": ["sog", "sog"] }""" });
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>In this content the season's savings pay coins, not the usual gems, and their amount doesn't grow with the level.</summary>
    [Fact]
    public void PayASeasonsSavingsInTheContentsCurrency()
    {
        const string season = "seasonpass_20260107";
        using var game = new PlayedBoard(
            player =>
            {
                (player.Level, player.Balances["SB"]) = (13, 20);
                player.Write("season_pass", season, new PassSeason(
                    season, DateTimeOffset.Parse("2026-01-07T12:00:00Z"), DateTimeOffset.Parse("2026-02-03T11:00:00Z"), IsGold: true));
            },
            at: "2026-01-08T13:00:00Z", content: new()
            {
                ["pass/event"] = """{ "config": { "bank_currencies": { "SB": "CN" } } }""",
                ["calendar/catalog"] = """{ "calendar": [{ "track": "consecutive_days", "bucket": "w1", "number": 1, "grants": { "ST": 1 } }] }""",
            });
        game.AnswerNews();
        long coins = game.Player.GetCoins();
        game.ComeBackAt("2026-02-03T13:00:00Z");
        game.AnswerNews();
        game.Run(3f);
        Assert.Equal((coins + 20, 0), (game.ServerBank["CN"], game.ServerBank["SB"]));
        game.AssertEqualBooks();
    }
}
