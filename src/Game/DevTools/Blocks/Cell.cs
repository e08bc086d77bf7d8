namespace Kestrane.Ombrix;

/// <summary>A place on the board. Tiles come and go.</summary>
public sealed class Cell
{
    public Cell(Tile tile, int column, int row)
    {
        Pos = new GridPosition(column, row);
        Tile = tile;
        SetTile(tile, row);
    }

    /// <summary>Whichever tile lies here was clicked.</summary>
    public event Action<Cell>? OnCellClck;

    public GridPosition Pos { get; }
    public Tile Tile { get; private set; }

    public void SetTile(Tile tile, int layerNumber)
    {
        Tile.OnClick.Remove(Click);
        Tile = tile;
        tile.OnClick.Add(Click);
        tile.Render(layerNumber);
    }

    public void OnMatched() => Tile.Matched().Forget("Blasting a tile");

    /// <summary>The tile may lie anywhere the next time.</summary>
    public void TurnOff()
    {
        Tile.OnClick.Remove(Click);
        Tile.TurnOff();
    }

    private void Click() => OnCellClck.Raise(this);
}
