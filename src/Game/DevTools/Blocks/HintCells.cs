namespace Kestrane.Ombrix;

/// <summary>Cells whose tiles can be blasted together.</summary>
public sealed class HintCells(IReadOnlyList<Cell> cells)
{
    public IReadOnlyList<Cell> Cells { get; } = cells;

    public bool Contains(Cell cell) => Cells.Contains(cell);

    public void Hint(bool isHint)
    {
        foreach (Cell cell in Cells)
            cell.Tile.Hint(isHint);
    }
}
