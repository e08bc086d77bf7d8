namespace Kestrane.Ombrix;

/// <summary>
/// A square board of falling tiles. A click blasts the tiles of one kind that touch each other there, and more fall from above,
/// until nothing is left that could be blasted.
/// </summary>
public sealed class Grid : Component
{
    [SceneData] internal PoolableManager tilesPoolManager = null!;
    [SceneData] internal Transform screenCenter = null!;
    [SceneData] internal float tilesWidth = 2.8f, tileHeight = 2.6f;

    /// <summary>Seconds before a column falls, and the additional delay for each tile above the lowest.</summary>
    [SceneData] internal float minColStartFallTime = 0.13f, maxColStartFallTime = 0.13f, rowAddFallTime = 0.03f;

    /// <summary>The delay of each column, for the first tiles of a round.</summary>
    [SceneData] internal List<float> startFallDelays = [];

    private Cell[,] cells = new Cell[0, 0];
    private Dictionary<int, Queue<string>> data = [];
    private List<HintCells> allHintCells = [];
    private HintCells? activeHintCell;
    private int size, minTilesForMatch, round;
    private float newTileOffsetPos;
    private bool isGridReady, clickable;

    public event Action<Cell>? OnCellClicked;
    public event Action<IReadOnlyList<Cell>>? OnFoundMatchStarted, OnTilesMatched, OnFoundMatchEnded;

    /// <summary>No group of tiles is left; the board accepts clicks again; the groups that can be blasted have changed.</summary>
    public event Action? OnNoMoreMatches, OnGridReady, OnHintUpdated;

    public SceneEvent OnRoundStarted { get; } = new();
    public SceneEvent OnRoundEnded { get; } = new();

    /// <summary>Starts a round. Completes when its first tiles have landed.</summary>
    /// <param name="data">The kinds of each column's tiles from the bottom up, including those that fall later.</param>
    /// <param name="newTileOffsetPos">How far above the next free place new tiles start to fall.</param>
    public async Task Render(Dictionary<int, Queue<string>> data, int minTilesForMatch, float newTileOffsetPos)
    {
        Clear();
        int started = round;
        OnRoundStarted.Raise();
        (this.data, this.minTilesForMatch, this.newTileOffsetPos, size) = (data, minTilesForMatch, newTileOffsetPos, data.Count);
        if (cells.GetLength(0) != size)
            cells = new Cell[size, size];

        await Task.WhenAll(Fill());
        if (!IsIn(started))
            return;

        FindGroups();
        BecomeReady();
    }

    public void Clickable(bool clickable) => this.clickable = clickable;

    /// <summary>Highlights a group that can be blasted, until <see cref="CloseHint"/>.</summary>
    public void ActivateHint()
    {
        if (allHintCells.Count == 0)
            return;

        activeHintCell ??= Pick(allHintCells);
        activeHintCell.Hint(true);
    }

    public void CloseHint()
    {
        activeHintCell?.Hint(false);
        activeHintCell = null;
    }

    /// <summary>Clicks a tile of this kind that can be blasted, or any other if there is none, as soon as the board accepts clicks.</summary>
    public async Task SelectTiles(string tileId = "")
    {
        int asked = round;
        HintCells? wanted = allHintCells.Find(group => group.Cells[0].Tile.Id == tileId);
        while (wanted == null)
        {
            if (!IsIn(asked) || allHintCells.Count == 0)
                return;

            if (isGridReady && clickable)
                wanted = Pick(allHintCells);
            else
                await Clock.NextFrame(UntilDestroyed);
        }

        Pick(wanted.Cells).Tile.OnClick.Raise();
    }

    /// <summary>Ends the round and hides all tiles.</summary>
    public void Clear()
    {
        round++;
        isGridReady = false;
        CloseHint();
        allHintCells = [];
        foreach (Cell? cell in cells)
            cell?.TurnOff();
    }

    public void UpdateTilesSprite(IReadOnlyList<Dictionary<string, object?>> images, string tileId) =>
        tilesPoolManager.ChangeImage(images, tileId).Forget("Changing the picture of tiles");

    private T Pick<T>(IReadOnlyList<T> choices) => choices[Luck.Next(choices.Count)];

    private bool IsIn(int someRound) => this.Exists() && round == someRound;

    private void BecomeReady()
    {
        isGridReady = true;
        OnGridReady.Raise();
    }

    private Vector3 CentreOf(int column, int row) => screenCenter.Position + new Vector3(
        (column + 0.5f - size / 2f) * tilesWidth, (row + 0.5f - size / 2f) * tileHeight, 0f);

    private List<Task> Fill()
    {
        List<Task> falls = [];
        for (int column = 0; column < size; column++)
        {
            float delay = startFallDelays[column];
            for (int row = 0; row < size; row++, delay += rowAddFallTime)
            {
                Vector3 centre = CentreOf(column, row);
                Tile tile = Drop(column, centre.Y + newTileOffsetPos + size * tileHeight);
                falls.Add(tile.Fall(centre, delay));
                if (cells[column, row] is { } known)
                    known.SetTile(tile, row);
                else
                    (cells[column, row] = new Cell(tile, column, row)).OnCellClck += cell => Click(cell).Forget("Blasting tiles");
            }
        }
        return falls;
    }

    /// <summary>Drops the column's next tile from above.</summary>
    private Tile Drop(int column, float height)
    {
        string id = data[column].Dequeue();
        Tile tile = tilesPoolManager.GetFromPool(id) as Tile ?? throw new InvalidOperationException($"There is no tile called \"{id}\"");
        tile.Transform.Position = CentreOf(column, 0) with { Y = height };
        tile.Activate(0f);
        return tile;
    }

    private async Task Click(Cell cell)
    {
        OnCellClicked.Raise(cell);
        if (!isGridReady || !clickable)
            return;

        isGridReady = false;
        if (allHintCells.Find(group => group.Contains(cell)) is not { } match)
        {
            cell.Tile.NotMatched();
            BecomeReady();
            return;
        }

        int clicked = round;
        await Blast(match.Cells);
        if (!IsIn(clicked))
            return;

        FindGroups();
        if (allHintCells.Count > 0)
        {
            BecomeReady();
            OnHintUpdated.Raise();
            return;
        }

        CloseHint();
        OnNoMoreMatches.Raise();
        OnRoundEnded.Raise();
    }

    private async Task Blast(IReadOnlyList<Cell> match)
    {
        int blasted = round;
        OnFoundMatchStarted.Raise(match);
        OnTilesMatched.Raise(match);
        foreach (Cell cell in match)
            cell.OnMatched();

        await Task.WhenAll(match.GroupBy(cell => cell.Pos.Col).SelectMany(Refill).ToArray());
        if (IsIn(blasted))
            OnFoundMatchEnded.Raise(match);
    }

    /// <summary>Fills the holes in a column. The tiles above the holes fall first, then the new ones.</summary>
    private List<Task> Refill(IGrouping<int, Cell> holes)
    {
        int column = holes.Key, lowest = holes.Min(cell => cell.Pos.Row);
        float top = CentreOf(column, size - 1).Y + newTileOffsetPos;
        List<Tile> falling =
        [
            .. Enumerable.Range(lowest, size - lowest).Select(row => cells[column, row].Tile).Where(tile => !tile.IsBlasted),
            .. holes.Select((_, index) => Drop(column, top + (index + 1) * tileHeight)),
        ];

        List<Task> falls = [];
        float delay = float.Lerp(minColStartFallTime, maxColStartFallTime, Luck.NextSingle());
        for (int row = lowest; row < size; row++, delay += rowAddFallTime)
        {
            falls.Add(falling[row - lowest].Fall(CentreOf(column, row), delay));
            cells[column, row].SetTile(falling[row - lowest], row);
        }
        return falls;
    }

    /// <summary>Finds all groups. Of two neighbouring cells one is even and one odd, so searching from the even cells is enough.</summary>
    private void FindGroups()
    {
        allHintCells = [];
        HashSet<Cell> seen = [];
        for (int column = 0; column < size; column++)
        {
            for (int row = column % 2; row < size; row += 2)
            {
                if (seen.Contains(cells[column, row]))
                    continue;

                List<Cell> group = FindGroup(cells[column, row]);
                seen.UnionWith(group);
                if (group.Count >= minTilesForMatch)
                    allHintCells.Add(new HintCells(group));
            }
        }
    }

    private List<Cell> FindGroup(Cell start)
    {
        List<Cell> group = [start];
        for (int i = 0; i < group.Count; i++)
        {
            (int column, int row) = group[i].Pos;
            foreach ((int x, int y) in ((int, int)[])[(column, row + 1), (column, row - 1), (column + 1, row), (column - 1, row)])
            {
                if (x >= 0 && y >= 0 && x < size && y < size && cells[x, y].Tile.Id == start.Tile.Id && !group.Contains(cells[x, y]))
                    group.Add(cells[x, y]);
            }
        }
        return group;
    }
}
