namespace Kestrane.Ombrix;

/// <summary>A place on the board that can hold a tile.</summary>
public sealed class Cell
{
    public Cell(Tile tile, int column, int row)
    {
        Pos = new GridPosition(column, row);
        Tile = tile;
        SetTile(tile, row);
    }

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

    /// <summary>Releases the tile, which can then be used anywhere.</summary>
    public void TurnOff()
    {
        Tile.OnClick.Remove(Click);
        Tile.TurnOff();
    }

    private void Click() => OnCellClck.Raise(this);
}
