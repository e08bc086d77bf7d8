using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Liveops;

/// <summary>A cup runs from the second Thursday of a season to its Saturday, a race each Sunday.</summary>
public sealed class TournamentsShould
{
    private const string CUP = "2026-01-15T12:30:00Z", RACE = "2026-01-11T12:30:00Z";
    private const string CUP_TREASURE = "tournament_a_collectable", RACE_TREASURE = "tournament_b_collectable";

    [Fact]
    public void BringPlayersOntoABoardAndPayTheirPlace()
    {
        using PlayedBoard game = Open(CUP, CUP_TREASURE);
        TournamentManager cup = game.Managers.Features.Get<TournamentA>();
        game.RunUntil(() => Seen<GaePopup>(game) != null);
        game.AnswerNews();
        game.Build();
        Assert.Equal((10, false), (cup.Event!.TotalScore, cup.Event.WasPlayerJoined()));

        Win(game, cup, 30);
        game.StartBuilding();
        game.RunUntil(() => Seen<CupPopup>(game) != null);
        game.Run(1f);
        CupPopup board = Seen<CupPopup>(game)!;
        Assert.Equal("You", board.leaderboard.dockedItem.playerName.Text);
        Assert.InRange(int.Parse(board.leaderboard.dockedItem.rank.Text), 1, 20);
        game.Click(board.close!);
        game.RunToEndOfTurn();
        game.AssertEqualBooks();

        game.ComeBackAt("2026-01-17T12:00:00Z");
        game.AnswerNews();
        Assert.Contains(game.Events, sent => sent["event"] == "tourn_end_reward_collection");
        cup = game.Managers.Features.Get<TournamentA>();
        Assert.False(cup.HasCompletedTournament());
        game.AssertEqualBooks();
    }

    private static PlayedBoard Open(string at, string treasure) => new(player => player.Level = 10, at: at, content: new()
    {
        ["outcomes"] = $$"""{ "first": ["{{treasure}}", "{{treasure}}", "sog", "sog", "sog", "sog"] }""",
    });

    /// <summary>As if she had raided.</summary>
    private static void Win(PlayedBoard game, TournamentManager contest, int points)
    {
        game.Server.Change(game.Player.GetPlayFabId(), player => ((IRaidCounter)game.Server.Get<HarvestCup>()).Count(player, "attack", points / 10));
        contest.Event!.GrantRaceScore(points);
    }

    private static T? Seen<T>(PlayedBoard game) where T : PopUp =>
        game.Router.popUps.OpenPopups.OfType<T>().FirstOrDefault(popup => popup.SceneObject.IsActiveInScene);
}
