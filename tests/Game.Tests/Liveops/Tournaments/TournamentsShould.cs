using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using CatalogItem = Kestrane.Tolvik.CatalogItem;

namespace Kestrane.Tests.Liveops;

/// <summary>A cup runs from the second Thursday of a season to its Saturday, a race each Sunday.</summary>
public sealed class TournamentsShould
{
    private const string CUP_BEGINS = "2026-01-15T12:30:00Z", CUP_ENDS_SOON = "2026-01-17T10:58:30Z", RACE_RUNS = "2026-01-11T13:30:00Z";

    /// <summary>A contest without a name, whose only tier ends before its first place, so no place has a prize.</summary>
    private const string NO_PRIZES = """
        { "config": { "title": "", "tiers": [{ "start": 1, "end": 0, "prize_bundle": { "virtual_currencies": { "ST": 1 } } }] } }
        """;

    /// <summary>A prize that the test can't grant.</summary>
    private const string BROKEN_PRIZES = """
        { "config": { "tiers": [{ "start": 1, "end": 20, "prize_bundle": { "bundle_id": "pass_row_1", "virtual_currencies": { "ST": 1 } } }] } }
        """;

    /// <summary>Tiers that begin after a gap, and have items of the catalog as prizes.</summary>
    private const string OTHER_TIERS = """
        { "config": { "tiers": [{ "start": 3, "end": 4, "prize": "gift_1" }, { "start": 9, "end": 30, "prize": "steal_x2_30m_bundle" }] } }
        """;

    [Fact]
    public void BringPlayersOntoABoardAndPayTheirPlaceAtTheNextStart()
    {
        using PlayedBoard game = Open(CUP_BEGINS);
        TournamentManager cup = game.Managers.Features.Get<TournamentA>();
        game.RunUntil(() => Seen<GaePopup>(game) != null);
        game.AnswerNews();
        game.Build();
        Assert.Equal((10, false), (cup.Event!.TotalScore, cup.Event.WasPlayerJoined()));

        CupPopup board = Join<CupPopup>(game, cup);
        Assert.Equal("You", board.leaderboard.dockedItem.playerName.Text);
        Assert.InRange(int.Parse(board.leaderboard.dockedItem.rank.Text), 1, 20);
        Visit<AvatarPopup>(game, board.podium.places[0].face);
        Visit<GaePopup>(
            game, board.infoButton,
            info => Assert.Equal(["On pillars", "In raids"], info.gaeRewardsTable!.gaeRewardsTableItems.Select(group => group.heading.Text)));
        game.Click(board.close!);
        game.RunToEndOfTurn();
        game.AssertEqualBooks();

        // The first places win cards, and the result is shown before the album is loaded.
        game.Server.Change(game.Player.GetPlayFabId(), player => ((IRaidCounter)game.Server.Get<HarvestCup>()).Count(player, "attack", 5000));
        game.ComeBackAt("2026-01-17T12:00:00Z");
        game.AnswerNews();
        Assert.Equal(1, Count(game, "tourn_end_reward_collection"));
        game.AssertEqualBooks();
        game.ComeBackAt("2026-01-17T16:00:00Z");
        game.AnswerNews();
        Assert.Equal(1, Count(game, "tourn_result_popup_opened"));
    }

    /// <summary>
    /// The result is also shown for a place without a prize: at once to a player who watches the end, and to others when they press the badge.
    /// After it, the badge is free for the next contest.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData(NO_PRIZES)]
    [InlineData(OTHER_TIERS)]
    [InlineData(BROKEN_PRIZES)]
    public void ShowTheResultWhileThePlayerPlays(string? tiers)
    {
        bool hasPrizes = tiers != NO_PRIZES, isWatching = tiers == null;
        using PlayedBoard game = Open(CUP_ENDS_SOON, tiers);
        if (tiers == BROKEN_PRIZES)
        {
            game.ExpectsErrors = true;
            game.Managers.Prizes.AddOwner("PassMilestone", new BrokenOwner());
        }

        TournamentManager cup = game.Managers.Features.Get<TournamentA>();
        game.AnswerNews();
        game.Build();
        CupPopup ranking = Join<CupPopup>(game, cup);
        var badge = game.Router.Find<TournamentBadge>("tournamentABadge")!;

        // The player's place changes after the game has last asked for it.
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            Ranking known = game.Server.Get<HarvestCup>().Rank(player)!;
            ContestBoards.SetScore(player, long.Parse(known.Own.Board), known.All[9].Score);
        });

        // The popup closes by itself when the contest ends.
        if (!isWatching)
            game.Click(ranking.close!);
        game.RunUntil(() => badge.badge!.IsShown, 120f);
        game.RunToEndOfTurn();
        Assert.False(cup.IsAvailable());
        if (!isWatching)
        {
            game.RunUntil(() => HeadlessGame.CanClick(badge));
            game.Click(badge);
        }
        game.RunUntil(() => Seen<TournamentResultPopup>(game) != null);
        Assert.Equal("Harvest cup", Seen<TournamentResultPopup>(game)!.title.Text);
        TournamentResultPopup result = Seen<TournamentResultPopup>(game)!;
        Assert.Equal(hasPrizes, result.prizes.IsShowingPrizes);
        game.RunUntil(() => result.collect.SceneObject.IsActiveInScene);

        // All places can be looked up, not just the first three and the player's own.
        Visit<ContestTablePopup>(game, result.table, all =>
        {
            TournamentLeaderboardItem own = all.table.SceneObject.GetAllBelow<TournamentLeaderboardItem>().First(row => row.playerName.Text == "You");
            Assert.Equal(result.place.Text.Split(' ')[0], ContestPlaces.GetOrdinal(int.Parse(own.rank.Text)));
            Assert.Contains(own.score.Text, result.score.Text, StringComparison.Ordinal);
        });

        // A player who leaves the window meanwhile still gets the prize.
        game.Leave(5f);
        game.Run(3f);
        game.Click(result.collect);
        game.RunUntil(() => !badge.SceneObject.IsActive);
        game.AnswerNews();
        game.Run(1f);
        string[] opened = isWatching ? ["sammary"] : ["sammary", ""];
        Assert.Equal(
            opened, game.Events.Where(sent => sent["event"] == "tourn_popup_opened").Select(sent => sent["type"]).TakeLast(opened.Length));
        IReadOnlyDictionary<string, string> collected = game.Events.Single(sent => sent["event"] == "tourn_end_reward_collection");
        Assert.Contains("point_status", collected);
        Assert.Equal(result.place.Text.Split(' ')[0], ContestPlaces.GetOrdinal(int.Parse(collected["current_rank"])));
        Assert.Equal((false, false), (cup.HasCompletedTournament(), cup.IsConfigFetched));
        Assert.False(badge.rankCounter!.SceneObject.IsActive);
        game.AssertEqualBooks();
    }

    [Fact]
    public void PutThePlayerOnABoardAtOnceWhereNoPointsAreNeeded()
    {
        using PlayedBoard game = Open(CUP_BEGINS, """{ "config": { "minimum_entry_score": 0 } }""");
        game.RunUntil(() => Seen<CupPopup>(game) != null);
        Assert.Equal("20", Seen<CupPopup>(game)!.leaderboard.dockedItem.rank.Text);
        game.AnswerNews();
        game.Build();
        Assert.Equal(1, Count(game, "player_joined_bucket"));
    }

    /// <summary>The player can build the next bridge while the server still works out the rank on the badge.</summary>
    [Fact]
    public void LetThePlayerBuildWhileTheServerWorksOutTheRank()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(CUP_BEGINS, """{ "config": { "minimum_entry_score": 0 } }""", network: network);
        game.MeetsSilence = true;
        game.AnswerNews();
        network.Hangs = request => request.RequestUri!.AbsolutePath.EndsWith("GetTournamentLeaderboard", StringComparison.Ordinal);
        game.Build();
        game.Build();
        Assert.Equal(20, game.Managers.Features.Get<TournamentA>().Event!.TotalScore);
    }

    [Fact]
    public void AnswerAPressWhenTheServerCantTellTheRanking()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(CUP_BEGINS, """{ "config": { "minimum_entry_score": 0 } }""", network: network);
        game.AnswerNews();
        network.FailOver("GetTournamentLeaderboard", isCarriedOut: false, canSay: true);
        game.ExpectsErrors = true;
        game.Click(game.Router.Find<TournamentBadge>("tournamentABadge")!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "errorPopup", SceneObject.IsActiveInScene: true }], 60f);
        game.Run(1f);
        game.Click(game.Router.popUps.OpenPopups[0].close!);
        game.RunUntil(() => game.Router.popUps.OpenPopupsAmount == 0);

        network.Mend();
        game.Click(game.Router.Find<TournamentBadge>("tournamentABadge")!);
        game.RunUntil(() => Seen<CupPopup>(game) != null);
    }

    /// <summary>Restarting the game with the popup open must neither block the turn that has opened it nor count it as failed.</summary>
    [Fact]
    public void LetTheGameBeginAnewWhileTheBoardIsOpen()
    {
        using PlayedBoard game = Open(CUP_BEGINS);
        game.AnswerNews();
        game.Build();
        Join<CupPopup>(game, game.Managers.Features.Get<TournamentA>());

        game.Find<GameManager>().ReloadScene();
        game.RunUntil(() => !game.IsOnBoard);
        game.RunToBoard();
        game.AssertEqualBooks();
    }

    /// <summary>The server may have lost the result, for example after a restore.</summary>
    [Fact]
    public void GoOnWhenTheServerHasLostTheResult()
    {
        using PlayedBoard game = Open(CUP_ENDS_SOON);
        TournamentManager cup = game.Managers.Features.Get<TournamentA>();
        game.AnswerNews();
        game.Build();
        game.Click(Join<CupPopup>(game, cup).close!);
        game.RunToEndOfTurn();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Write<object>("contest", cup.LiveopsID, null));
        game.RunUntil(() => !cup.IsConfigFetched, 240f);
        game.Run(1f);
        Assert.False(game.Router.Find<TournamentBadge>("tournamentABadge")!.SceneObject.IsActive);
        game.Build();
    }

    [Fact]
    public void ShowARaceBehindItsPopup()
    {
        using PlayedBoard game = Open(RACE_RUNS);
        TournamentManager race = game.Managers.Features.Get<TournamentB>();
        game.AnswerNews();
        game.Build();
        RacePopup harbour = Join<RacePopup>(game, race);
        Assert.Equal((0f, 5), (game.Router.controls.Alpha, harbour.stage.boats.Count(boat => boat.SceneObject.IsActiveInScene)));
        Visit<AvatarPopup>(game, harbour.stage.boats[1].face);
        Visit<GaePopup>(game, harbour.infoButton);
        game.Click(harbour.close!);
        game.RunToEndOfTurn();
        Assert.Equal((1f, false), (game.Router.controls.Alpha, harbour.stage.SceneObject.IsActiveInScene));
        Assert.Equal(50, race.Event!.TotalScore);
        game.AssertEqualBooks();
    }

    /// <summary>The game shows no bar in a race, so none of its prizes may be paid.</summary>
    [Fact]
    public void PayNoBarPrizesDuringARace()
    {
        const string EASY = """{ "GaeBase": { "missions": [{ "goal": 10, "prize_bundle": { "virtual_currencies": { "GM": 3 } } }] } }""";
        using PlayedBoard game = Open(RACE_RUNS, race: EASY);
        game.AnswerNews();
        game.Build();
        game.Build();
        Assert.Equal(20, game.Managers.Features.Get<TournamentB>().Event!.TotalScore);
        game.AssertEqualBooks();
    }

    /// <summary>No other contest begins before the result is collected, so the game can't go on without it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AskForTheResultUntilTheServerAnswers(bool isAtStart)
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(CUP_ENDS_SOON, network: network);
        game.ExpectsErrors = true;
        game.AnswerNews();
        game.Build();
        game.Click(Join<CupPopup>(game, game.Managers.Features.Get<TournamentA>()).close!);
        game.RunToEndOfTurn();

        network.RefusedPath = "/v2/rpc/GetCompletedTournament";
        if (isAtStart)
        {
            game.ComeBackAt("2026-01-18T12:00:00Z");
            game.AnswerNews();
        }
        game.Run(isAtStart ? 5f : 240f);
        Assert.False(game.Managers.Features.Get<TournamentA>().HasCompletedTournament());

        // In an event's scene the popup would be out of place.
        SceneVisitShould.FairVisit visit = game.Managers.Features.Get<SceneVisitShould.Fair>().Visit;
        if (isAtStart)
        {
            game.Host.Assets.AddClasses(typeof(SceneVisitShould).Assembly);
            visit.Start().Forget("Visiting the fair");
            game.Run(3f);
        }

        network.RefusedPath = null;
        game.RunUntil(() => game.Managers.Features.Get<TournamentA>().HasCompletedTournament(), 60f);
        if (!isAtStart)
            return;

        game.Run(2f);
        Assert.Empty(game.Router.popUps.OpenPopups);
        game.PressBack();
        game.RunUntil(() => game.Router.popUps.FindShown<TournamentResultPopup>() != null);
        game.AnswerNews();
        Assert.Equal(1, Count(game, "tourn_result_popup_opened"));
    }

    /// <summary>A gift that is unwrapped at the same time has a box of its own.</summary>
    [Fact]
    public void PutThePrizeOfARaceIntoABox()
    {
        using PlayedBoard game = Open(RACE_RUNS);
        game.AnswerNews();
        game.Build();
        game.Click(Join<RacePopup>(game, game.Managers.Features.Get<TournamentB>()).close!);
        game.RunToEndOfTurn();
        game.ComeBackAt("2026-01-12T16:00:00Z");

        CatalogItem gift = game.Models.Catalog.Items.First(item => item.BundleItems.Exists(inner => inner is GiftBundle));
        int boxes = 0;
        TournamentResultPopup? result = null;
        Task? unwrapping = null;
        game.Router.popUps.OnPopupOpens += id =>
        {
            if (id == "dailyGiftPopup")
                boxes++;
            else if (id.EndsWith("Result", StringComparison.Ordinal))
            {
                result = game.Router.popUps.OpenPopups.OfType<TournamentResultPopup>().Single();
                unwrapping ??= game.Managers.Prizes.GrantPrizes(gift, "", RewardGainSource.Gae);
            }
        };
        game.AnswerNews();
        game.Await(unwrapping!);
        Assert.Equal(2, boxes);

        // The chest's prizes are shown only when it opens.
        Assert.False(result!.prizes.IsShowingPrizes);
    }

    [Fact]
    public void HaveALaneForEachBoatAndRoomForAnyPrize()
    {
        using PlayedBoard game = Open(RACE_RUNS, race: """
            { "config": { "bucket_capacity": 8, "tiers": [{ "start": 1, "end": 8, "prize_bundle": { "bundle_id": "guess_ticket_bundle" } }] } }
            """);
        game.AnswerNews();
        game.Build();
        RacePopup harbour = Join<RacePopup>(game, game.Managers.Features.Get<TournamentB>());
        RaceBoat[] boats = [.. harbour.stage.boats.Where(boat => boat.SceneObject.IsActiveInScene)];
        Assert.Equal((8, 8), (boats.Length, boats.Select(boat => MathF.Round(boat.Transform.LocalPosition.X, 2)).Distinct().Count()));
        Assert.Equal("You", boats[0].score.Text[..3]);
        game.Click(harbour.close!);
        game.RunToEndOfTurn();
        game.AssertEqualBooks();
    }

    /// <summary>In a list that is too short for the player's rank, their own row below it must not show the rank of the list's last row.</summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(3, 4)]
    [InlineData(12, 12)]
    public void ShowThePlayersPlaceAnywhereInTheRanking(int rank, int shown)
    {
        using var game = new HeadlessGame(typeof(CupPopup).Assembly);
        DynamicLeaderboard list = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new CupLayout()).leaderboard;
        list.MaxItemCount = 3;
        Dictionary<string, object?>[] rows = [.. Enumerable.Range(1, 3)
            .Select(place => Describe(place == rank && rank < 3 ? "player" : $"{place}", place))];
        game.Await(list.Render(rows, Describe("player", rank), images: null));
        Assert.Equal($"{shown}", list.dockedItem.rank.Text);

        static Dictionary<string, object?> Describe(string id, int rank) => new()
        {
            ["owner_id"] = id,
            ["username"] = id,
            ["rank"] = rank,
            ["score"] = 100 - rank,
            ["prizes"] = new Dictionary<string, object?>(),
        };
    }

    [Theory]
    [InlineData(3, "3rd")]
    [InlineData(11, "11th")]
    [InlineData(21, "21st")]
    [InlineData(22, "22nd")]
    [InlineData(112, "112th")]
    public void WriteRanksAsOrdinals(int rank, string ordinal) => Assert.Equal(ordinal, ContestPlaces.GetOrdinal(rank));

    [Theory]
    [InlineData(150, "st_changed", """{"st":"150","rank":"7"}""")]
    [InlineData(99, "st_changed", "{}")]
    [InlineData(150, "money", """{"ltv":"150","rank":"2"}""")]
    [InlineData(150, "unknown", "{}")]
    public void FindTheRankThatTheServerListsForAScore(long score, string statistic, string rank) =>
        Assert.Equal(rank, TournamentManager.GetRankScore(
        score,
        [
            new()
            {
                ["statistics_name"] = "st_changed",
                ["scores"] = new List<object?> { new Dictionary<string, object?> { ["start_value"] = 100L, ["end_value"] = -1L, ["score"] = 7L } },
            },
            new()
            {
                ["statistics_name"] = "money",
                ["scores"] = new List<object?> { new Dictionary<string, object?> { ["start_value"] = 0L, ["end_value"] = 150L, ["score"] = 2L } },
            },
        ],
        statistic));

    private static PlayedBoard Open(string at, string? cup = null, string? race = null, FaultyNetwork? network = null)
    {
        string treasure = at == RACE_RUNS ? "tournament_b_collectable" : "tournament_a_collectable";
        Dictionary<string, string> content =
            new() { ["outcomes"] = $$"""{ "first": ["{{treasure}}", "{{treasure}}", "sog", "sog", "sog", "sog"] }""" };
        if (cup != null)
            content["cup"] = cup;
        if (race != null)
            content["tournaments/race"] = race;

        // The server reports odd places at its start, and the contest has to work all the same.
        return new(player => player.Level = 10, at: at, content: content, events: ["TournamentA", "TournamentB"],
            addFeatures: [typeof(SceneVisitShould.Fair)], wrapTransport: network == null ? null : network.Wrap,
            expectsErrors: cup != null)
        { ExpectsErrors = false };
    }

    /// <summary>Joins the contest with points from raids and another treasure, and returns its popup.</summary>
    private static T Join<T>(PlayedBoard game, TournamentManager contest) where T : PopUp
    {
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            IRaidCounter counter = contest is TournamentA ? game.Server.Get<HarvestCup>() : game.Server.Get<HarbourRace>();
            counter.Count(player, "attack", 3);
        });
        contest.Event!.GrantRaceScore(30);
        game.StartBuilding();
        game.RunUntil(() => Seen<T>(game) != null);
        game.Run(1f);
        return Seen<T>(game)!;
    }

    /// <summary>Opens another popup from the contest's popup, and closes it again.</summary>
    private static void Visit<T>(PlayedBoard game, Component way, Action<T>? look = null) where T : PopUp
    {
        game.RunUntil(() => HeadlessGame.CanClick(way));
        game.Click(way);
        game.RunUntil(() => Seen<T>(game) != null);
        game.Run(1f);
        look?.Invoke(Seen<T>(game)!);
        game.Click(Seen<T>(game)!.close!);
        game.RunUntil(() => Seen<T>(game) == null);
    }

    private static int Count(PlayedBoard game, string report) => game.Events.Count(sent => sent["event"] == report);

    private static T? Seen<T>(PlayedBoard game) where T : PopUp => game.Router.popUps.FindShown<T>();

    private sealed class BrokenOwner : IBundleItemOwner
    {
        public Task Receive(IBundleItem item, PrizeOccasion occasion) => throw new InvalidOperationException("a broken feature");
    }
}
