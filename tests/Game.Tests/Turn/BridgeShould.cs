using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Turn;

public sealed class BridgeShould
{
    private const float PIECE = 1f / 6f;

    /// <summary>Seconds by which presses miss the moment that the player has meant, as a standard deviation.</summary>
    private const double WAVER = 0.06;

    /// <summary>The moments in a second at which those presses are looked at.</summary>
    private const int FRAMES = 300;

    /// <summary>The distance from the pillar's middle at which bridges begin.</summary>
    private const float START = 0.75f;

    /// <summary>Half of the pillar's width.</summary>
    private const float HOLD = 0.7f;

    /// <summary>The distance from the pillar's middle to the bridge's end, and the grade that it earns.</summary>
    private static readonly (float Offset, SuccessLevel Level)[] cases =
    [
        (-5 * PIECE, SuccessLevel.Fail), (-4 * PIECE, SuccessLevel.Good), (-2 * PIECE, SuccessLevel.Good), (-PIECE, SuccessLevel.Great),
        (0f, SuccessLevel.Perfect), (PIECE, SuccessLevel.Great), (2 * PIECE, SuccessLevel.Good), (4 * PIECE, SuccessLevel.Good),
        (5 * PIECE, SuccessLevel.Fail)
    ];

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(120)]
    public void BeGradedByTheDistanceOfTheirEnd(int framesPerSecond)
    {
        using var game = new PlayedSampleBoard();
        game.Host.Clock.Scale = 60f / framesPerSecond;
        var met = new HashSet<(float Gap, float Offset)>();
        for (int i = 0; met.Count < 4 * cases.Length; i++)
        {
            Assert.True(i < 400, "Some of the gaps haven't come up in 400 turns.");
            float gap = game.Gap;
            (float Offset, SuccessLevel Level) next = cases.Where(one => !met.Contains((gap, one.Offset))).Append((0f, SuccessLevel.Perfect)).First();
            met.Add((gap, next.Offset));
            game.Build(gap - START + next.Offset);
            Assert.Equal((gap, next.Offset, next.Level), (gap, next.Offset, game.Turns.Levels[^1]));
        }
    }

    /// <summary>The four ways between pillars need different moments, and nobody may do without looking.</summary>
    [Fact]
    public void BePerfectMostlyForWhoeverLooks()
    {
        using var game = new PlayedSampleBoard();

        // For each way, the moments at which a release gives a perfect bridge, and those at which it holds.
        Dictionary<float, (List<double> Perfect, List<double> Holding)> ways = [];
        for (int i = 0; ways.Count < 4; i++)
        {
            Assert.True(i < 40, "Some of the gaps haven't come up in 40 turns.");
            float gap = game.Gap;
            if (!ways.ContainsKey(gap))
                ways[gap] = FindMoments(game, gap - START);
            else
                game.BuildPerfect();
        }

        double looking = ways.Values.Average(way => GetChance(way.Perfect, way.Perfect.Average()));
        double[] blind = [.. Enumerable.Range(0, 200).Select(i => ways.Values.Average(way => GetChance(way.Perfect, i * 0.01)))];
        double holding = ways.Values.Average(way => GetChance(way.Holding, Array.IndexOf(blind, blind.Max()) * 0.01));
        Assert.True(looking > 0.5 && blind.Max() < 0.2 && holding > 0.9, $"Looking {looking}, blind {blind.Max()}, holding {holding}");

        static double GetChance(List<double> moments, double meant) => moments.Sum(moment =>
            1.0 / FRAMES / (WAVER * Math.Sqrt(2 * Math.PI)) * Math.Exp(-Math.Pow((moment - meant) / WAVER, 2) / 2));
    }

    [Fact]
    public void AppearWithinTwoFramesOfThePress()
    {
        using var game = new PlayedSampleBoard();
        game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        game.RunFrame();
        game.RunFrame();
        Assert.NotEmpty(game.Host.Scenes.FindAll<Wood>());
    }

    /// <summary>Whatever the frame rate, the bridge's tip must be where its last piece ends.</summary>
    [Fact]
    public void EndWithItsLastPiece()
    {
        using var game = new PlayedSampleBoard();
        for (int i = 0; i < 6; i++)
        {
            game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
            game.Run(0.13f + i * 0.07f);
            game.Board.ReleaseBridge();
            game.RunUntil(() => game.Turns.Levels.Count > i);
            RoadObjectScript bridge = game.Host.Scenes.FindAll<RoadObjectScript>()[^1];
            float length = bridge.GetRoadEdgePosition().X - START, pieces = (length - PIECE / 2f) / PIECE;
            Assert.Equal(MathF.Round(pieces), pieces, 0.001f);
            game.RunToEndOfTurn();
        }
    }

    [Fact]
    public void FallBehindThePillarWhenTheButtonIsHeldToTheEnd()
    {
        using var game = new PlayedSampleBoard();
        game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        game.RunToEndOfTurn();
        Assert.Equal([SuccessLevel.Fail], game.Turns.Levels);
    }

    /// <summary>The character must look towards the player whether the bridge leads to the left or to the right.</summary>
    [Fact]
    public void ShowTheFaceOfTheFallingCharacter()
    {
        using var game = new PlayedSampleBoard();
        PlayerController player = game.Board.playerController;
        Figure figure = player.SceneObject.GetAllBelow<Figure>().Single();
        Vector3 toCamera = Vector3.Normalize(new Vector3(1f, 0f, -1f));
        bool isFalling = false;
        player.OnFallDown.Add(() => isFalling = true);
        for (HashSet<bool> directions = []; directions.Count < 2; game.BuildPerfect())
        {
            directions.Add(player.rotatables.Angles.Y < 45f);
            game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
            game.Board.ReleaseBridge();
            game.RunUntil(() => isFalling);
            game.Run(0.35f);
            Assert.InRange(Vector3.Dot(Vector3.Transform(Vector3.UnitZ, figure.body.Rotation), toCamera), 0.95f, 1.01f);
            game.RunToEndOfTurn();
            isFalling = false;
        }
    }

    [Fact]
    public void LeaveNothingBehindWhenItFallsApart()
    {
        using var game = new PlayedSampleBoard();
        game.Build(1.25f);
        game.Build(1.25f);
        game.Run(1f);
        Assert.Empty(game.Host.Scenes.FindAll<piecesExploder>(includeHidden: true));
        Assert.Empty(game.Host.Scenes.FindAll<Wood>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void StayBehindTheCharacterHoweverOftenTheNextOneFails(bool isLesson)
    {
        using var game = new PlayedSampleBoard();
        game.BuildPerfect();
        int pieces = game.Host.Scenes.FindAll<Wood>().Count;
        Assert.NotEqual(0, pieces);

        game.Board.SetBabyStep(isLesson);
        for (int i = 0; i < 6; i++)
        {
            game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
            game.Run(0.2f);
            game.Board.ReleaseBridge();
            game.RunToEndOfTurn();
            Assert.Equal(pieces, game.Host.Scenes.FindAll<Wood>().Count);
        }
    }

    /// <summary>The character's own pillar is nearer to the bridge's end than the next one, but must not count as reached.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.15f)]
    public void WinNothingWithATap(float seconds)
    {
        using var game = new PlayedSampleBoard();
        for (HashSet<float> gaps = []; gaps.Count < 4; game.BuildPerfect())
        {
            gaps.Add(game.Gap);
            game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
            game.Run(seconds);
            game.Board.ReleaseBridge();
            game.RunToEndOfTurn();
            Assert.Equal((SuccessLevel.Fail, (0, null)), (game.Turns.Levels[^1], game.Turns.Reported[^1]));
        }
    }

    [Fact]
    public void StopAtOnceWhenTheButtonIsReleasedDuringAPause()
    {
        using var game = new PlayedSampleBoard();
        game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        game.Run(0.1f);
        game.Board.Pause();
        game.Board.ReleaseBridge();
        game.Run(0.1f);
        game.Board.Resume();
        game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        game.RunToEndOfTurn();
        game.Run(1f);
        Assert.False(game.Board.IsTurnInProgress);
        Assert.Equal([(0, null)], game.Turns.Reported);
    }

    [Fact]
    public void CostNothingWhenTheFirstLessonsFindItTooShort()
    {
        using var game = new PlayedSampleBoard();
        game.Board.SetBabyStep(true);
        int ready = 0, waiting = 0;
        game.Board.OnBridgeReady += () => ready++;
        game.Board.OnRoadOnMaxLength += () => waiting++;

        game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        game.Run(0.5f);
        game.Board.ReleaseBridge();
        game.RunToEndOfTurn();
        Assert.Equal((1, 0, 0), (ready, waiting, game.Turns.Reported.Count));

        // The bridge stops growing at its full length, which is exactly right here.
        game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        game.Run(3f);
        Assert.True(waiting > 30);
        game.Board.ReleaseBridge();
        game.RunToEndOfTurn();
        Assert.Equal(SuccessLevel.Perfect, game.Turns.Levels[^1]);
    }

    /// <summary>Watches a bridge that is held to the end: at each moment, its tip is where it would lie after a release.</summary>
    private static (List<double> Perfect, List<double> Holding) FindMoments(PlayedSampleBoard game, float way)
    {
        List<double> perfect = [], holding = [];
        game.Host.Clock.Scale = 60f / FRAMES;
        double start = game.Host.Clock.GameTime;
        game.Board.StartBridge(isAutoBet: false, isBuildPerfect: false, 1f);
        game.RunFrame();
        RoadObjectScript? bridge = null;
        while ((bridge ??= game.Host.Scenes.FindAll<RoadObjectScript>().SingleOrDefault(road => road.Length > 0f)) is not { Length: 0f })
        {
            float miss = bridge == null ? way : Math.Abs(Vector3.Distance(bridge.Transform.Position, bridge.GetRoadEdgePosition()) - way);
            if (miss <= game.Board.perfectDistance)
                perfect.Add(game.Host.Clock.GameTime - start);
            if (miss <= HOLD)
                holding.Add(game.Host.Clock.GameTime - start);
            game.RunFrame();
        }

        game.Host.Clock.Scale = 1f;
        game.RunToEndOfTurn();
        game.BuildPerfect();
        return (perfect, holding);
    }
}
