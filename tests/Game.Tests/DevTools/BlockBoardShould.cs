using Kestrane.Ombrix;
using Kestrane.Stage;
using Grid = Kestrane.Ombrix.Grid;

namespace Kestrane.Tests.DevTools;

public sealed class BlockBoardShould : IDisposable
{
    private const float SIZE = 100f;

    private readonly HeadlessGame game = new(typeof(Grid).Assembly);
    private readonly Grid board;
    private readonly List<string> heard = [];

    public BlockBoardShould()
    {
        Rect screen = game.Host.Scenes.Active.AddCanvas("Canvas");
        board = screen.Add<Grid>("Board");
        (board.screenCenter, board.tilesWidth, board.tileHeight) = (board.Transform, SIZE, SIZE);
        board.startFallDelays = [0f, 0.1f, 0.2f];
        board.tilesPoolManager = screen.Add<PoolableManager>("Tiles");
        foreach (char kind in "abcd")
            board.tilesPoolManager.poolAbles.Add($"{kind}", new BlockLayout());

        board.OnRoundStarted.Add(() => heard.Add("started"));
        board.OnGridReady += () => heard.Add("ready");
        board.OnTilesMatched += match => heard.Add($"{match.Count} blasted");
        board.OnHintUpdated += () => heard.Add("hints");
        board.OnNoMoreMatches += () => heard.Add("nothing left");
        board.OnRoundEnded.Add(() => heard.Add("ended"));
        board.Clickable(true);
    }

    /// <summary>Columns are written from the bottom up. The tiles after the slash fall later.</summary>
    [Theory]
    [InlineData("aab/cd bcd cdb", "bcd bcd cdb", "started, ready, 2 blasted, ready, hints")]
    [InlineData("aaa/cbc bcb cbc", "cbc bcb cbc", "started, ready, 3 blasted, nothing left, ended")]
    [InlineData("aba/c aca/ddd cbc", "aba aca cbc", "started, ready, missed, ready")]
    public void DropTilesIntoTheHoles(string columns, string after, string expected)
    {
        Start(columns, minimum: columns.Contains("ddd", StringComparison.Ordinal) ? 3 : 2);
        Tile lowest = Visible().First();
        lowest.OnNotMatched.Add(() => heard.Add("missed"));
        game.Click(lowest);
        game.Run(3f);

        Assert.Equal(after, Read());
        Assert.Equal(expected, string.Join(", ", heard));

        // Higher tiles are drawn on top.
        Assert.Equal(Visible().Select(tile => tile.Transform.Position.Y).Order(),
            Visible().OrderBy(tile => tile.Transform.SiblingIndex).Select(tile => tile.Transform.Position.Y));
    }

    [Fact]
    public void TakeNoClicksWhileTilesFall()
    {
        Start("aab/cd bcd cdb");
        Tile[] tiles = [.. Visible()];
        tiles[0].OnClick.Raise();
        tiles[1].OnClick.Raise();
        game.Run(3f);
        Assert.Single(heard, "2 blasted");
    }

    /// <summary>A cleared board must not keep tasks waiting for its old tiles, nor play them in the next round.</summary>
    [Fact]
    public void BeginAnewAtAnyMoment()
    {
        Task first = board.Render(Read("aab/cd bcd cdb"), 2, 0f);
        game.Run(0.15f);
        board.Clear();
        game.Run(1f);
        Assert.True(first.IsCompletedSuccessfully);
        Assert.Empty(Visible());

        Start("aab/cd bcd cdb");
        board.Clickable(false);
        Task choice = board.SelectTiles();
        game.Run(0.5f);
        Assert.False(choice.IsCompleted);
        Start("aaa/cbc bcb cbc");
        board.Clickable(true);
        game.Run(0.5f);
        Assert.True(choice.IsCompletedSuccessfully);
        Assert.Equal("aaa bcb cbc", Read());

        game.Await(board.SelectTiles("a"));
        game.Run(3f);
        Assert.Equal("ended", heard[^1]);
        Assert.True(board.SelectTiles().IsCompletedSuccessfully);
    }

    [Fact]
    public void ShowTheSameHintUntilItIsClosed()
    {
        Start("aab/cd bcd cdd");
        List<string> lit = [];
        foreach (Tile tile in Visible())
            tile.OnHint.Add(() => lit.Add(tile.Id));

        for (int i = 0; i < 20; i++)
            board.ActivateHint();
        Assert.Single(lit.Distinct());

        for (int i = 0; i < 100; i++)
        {
            board.CloseHint();
            board.ActivateHint();
        }
        Assert.Equal(["a", "d"], lit.Distinct().Order());
    }

    public void Dispose() => game.Dispose();

    private void Start(string columns, int minimum = 2)
    {
        game.Await(board.Render(Read(columns), minimum, SIZE));
        game.RunFrame();
    }

    private static Dictionary<int, Queue<string>> Read(string columns) => columns.Split(' ').Index().ToDictionary(
        column => column.Index, column => new Queue<string>(column.Item.Replace("/", "").Select(kind => $"{kind}")));

    /// <summary>The visible tiles, column by column from the bottom up.</summary>
    private IEnumerable<Tile> Visible() => game.Host.Scenes.FindAll<Tile>().Where(tile => tile.SceneObject.IsActive)
        .OrderBy(tile => MathF.Round(tile.Transform.Position.X)).ThenBy(tile => tile.Transform.Position.Y);

    private string Read() => string.Join(' ', Visible().GroupBy(tile => MathF.Round(tile.Transform.Position.X))
        .Select(column => string.Concat(column.Select(tile => tile.Id))));

    private sealed class BlockLayout : CanvasLayout<Tile>
    {
        protected override void Build(Rect root, Tile tile)
        {
            tile.speed = 2000f;
            Button button = root.Sized(SIZE, SIZE).Button().Fill();
            button.Image("coin").Fill().PictureId("");
            button.OnClick.Add(tile.OnClick.Raise);
        }
    }
}
