using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Turn;

public sealed class OpenTurnShould
{
    private const string FAILURE = """500 {"code":13,"message":"Internal server error"}""";

    /// <summary>
    /// The server fails or answers nonsense to a call during the turn. The next turn must be able to begin, and both sides must have the
    /// same balances.
    /// </summary>
    [Theory]
    [InlineData("ProcessTurn", FAILURE, 0f)]
    [InlineData("ProcessTurn", FAILURE, -1.5f)]
    [InlineData("ProcessTurn", "503 <html>Service Unavailable</html>", 0f)]
    [InlineData("ProcessTurn", "200 <html></html>", 0f)]
    [InlineData("ProcessTurn", "200 ", -1.5f)]
    [InlineData("ProcessTurn", """200 {"payload":"[]"}""", 0f)]
    [InlineData("ProcessTurn", """200 {"payload":"null"}""", 0f)]
    [InlineData("ProcessTurn", """200 {"payload":"{\"next_items\":[null,{}],\"overrides\":[null]"""
        + """,\"bar_rewards\":{\"x\":null},\"gae_extra_reward\":{},\"season_pass\":{},\"steps\":-5}"}""", 0f)]
    [InlineData("GetFromBucket", FAILURE, 0f)]
    [InlineData("GetFromBucket", """200 {"payload":"{\"items\":[null,{}]}"}""", 0f)]
    [InlineData("", FAILURE, 0f)]
    [InlineData("", "200 <html></html>", -1.5f)]
    public void EndWhateverTheServerAnswers(string call, string answer, float excess)
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap) { ExpectsErrors = true };
        network.Answer = request => request.RequestUri!.AbsolutePath.StartsWith($"/v2/rpc/{call}", StringComparison.Ordinal)
            ? FaultyNetwork.Reply((HttpStatusCode)int.Parse(answer[..3]), answer[4..]) : null;

        game.StartBuilding(excess);
        AskAgainUntilItEnds(game);

        network.Answer = _ => null;
        game.Run(60f);
        game.AnswerNews();
        game.AssertEqualBooks();
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>However late that is, because the server has said that it hadn't counted the turn.</summary>
    [Theory]
    [InlineData("2026-01-06T18:00:00Z")]
    [InlineData("2026-01-10T10:00:00Z")]
    public void ReportATurnThatTheServerFailsOnAndCountItOnceAtTheNextStart(string back)
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap, at: "2026-01-06T10:00:00Z", events: []) { ExpectsErrors = true };
        network.Answer = request => request.RequestUri!.AbsolutePath == "/v2/rpc/ProcessTurn"
            ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError, FAILURE[4..]) : null;

        game.StartBuilding();
        AskAgainUntilItEnds(game);
        game.RunUntil(() => game.Router.popUps.OpenPopups.Any(popup => popup.id == TurnLostLayout.ID && popup.SceneObject.IsActive));
        Assert.Equal(0, CountTurns(game));

        network.Answer = _ => null;
        game.AnswerNews();
        game.Build();
        game.AssertEqualBooks();
        Assert.Equal(1, CountTurns(game));

        game.ComeBackAt(back);
        game.AssertEqualBooks();
        Assert.Equal(2, CountTurns(game));
    }

    /// <summary>A popup tells the player about the silent server. After it the turn ends, and the player can go on.</summary>
    /// <param name="isTaken">Whether the server has carried out the turn, so that only its answers are missing.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SayThatTheServerIsSilentAndEnd(bool isTaken)
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap, at: "2026-01-06T10:00:00Z", events: [])
        {
            ExpectsErrors = true,
            MeetsSilence = true,
        };
        int asked = 0;
        network.Hangs = request => request.RequestUri!.AbsolutePath == "/v2/rpc/SettleCall"
            || (request.RequestUri.AbsolutePath == "/v2/rpc/ProcessTurn" && (!isTaken || ++asked > 1));
        network.LosesAnswer = request => isTaken && request.RequestUri!.AbsolutePath == "/v2/rpc/ProcessTurn";

        game.StartBuilding();
        AskAgainUntilItEnds(game);
        game.RunUntil(() => game.Router.popUps.OpenPopups.Any(popup => popup.id == TurnLostLayout.ID && popup.SceneObject.IsActive));
        Assert.Equal(isTaken ? 1 : 0, CountTurns(game));

        (network.Hangs, network.LosesAnswer, game.MeetsSilence) = (_ => false, _ => false, false);
        game.AnswerNews();
        game.Build();
        game.AssertEqualBooks();
        game.ComeBackAt("2026-01-06T18:00:00Z");
        game.AssertEqualBooks();
        Assert.Equal(2, CountTurns(game));
    }

    /// <summary>The server fails over the question for the events' points. Turns take as long as ever, and the balances are settled.</summary>
    [Fact]
    public void NotWaitForTheEvents()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap, at: "2026-01-06T10:00:00Z", events: []) { ExpectsErrors = true };
        game.Build();
        double usual = TakeTurn(game);
        network.FailOver("FetchAndActivateLiveopsEvents", isCarriedOut: false, canSay: true);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["CN"] += 1_000);
        game.Managers.Turns.Settle();
        for (int turn = 0; turn < 4; turn++)
            Assert.InRange(TakeTurn(game), 0d, usual + 3d);

        Assert.Equal(game.ServerBank["CN"], game.Player.GetCoins());
    }

    private static double TakeTurn(PlayedBoard game)
    {
        game.RunUntil(() => HeadlessGame.CanClick(game.Router.buildButton), 90f);
        double start = game.Host.Clock.GameTime;
        game.StartBuilding();
        game.RunUntil(() => !game.Board.IsTurnInProgress && !game.Board.IsGrantingGaeInProgress, 200f);
        return game.Host.Clock.GameTime - start;
    }

    private static long CountTurns(PlayedBoard game) => game.Server.Look(game.Player.GetPlayFabId(), player => player.Statistics["steps"]);

    private static void AskAgainUntilItEnds(PlayedBoard game)
    {
        // The turn takes minutes of game time, and each frame waits a moment for the silent server.
        int usual = game.FramesPerSecond;
        game.FramesPerSecond = 10;
        game.RunUntil(() =>
        {
            if (game.Host.Scenes.Find<ConnectionLostPopup>() is { } lost && HeadlessGame.CanClick(lost.retry))
                game.Click(lost.retry);
            return !game.Board.IsTurnInProgress && !game.Board.IsGrantingGaeInProgress;
        }, 600f);
        game.FramesPerSecond = usual;
    }
}
