/*
 * Builds the board's scene, whose tiles run along the edge of a grid seven wide and nine deep.
 * Build asks AddTile for each index, and AddTile takes its cell from PlaceOf and centres the grid
 * on the root. Tiles start without a prize or a visible sign; TrailCyclicBoard.Render fills them
 * in later.
 */
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Tiles around a blanket, clockwise from the lower left, and a cake at its head.</summary>
[Asset(DiceBoard.ADDRESS)]
internal sealed class PicnicBoardLayout : WorldLayout<TrailCyclicBoard>
{
    private const int COLUMNS = 7, ROWS = 9;
    private const float PITCH = 1.2f, COVER = 0.94f, CAKE_SCALE = 0.86f;

    protected override void Build(Transform root, TrailCyclicBoard board)
    {
        root.Mesh(DiceForms.Meadow());
        root.Mesh(DiceForms.Blanket()).Standing(0f, 0f, -1.2f);

        // Small and near enough that the number on the tile behind it is seen over the candle.
        root.Mesh(new Mesh().Add(DiceForms.Cake(), default, default, CAKE_SCALE)).Standing(0f, 0f, 2.45f);
        // Index order matters here, because the board walks the ring by adding one to a position
        // in this list.
        for (int i = 0; i < DiceBoard.TILES; i++)
            board.steppingStones.Add(AddTile(root, i));
    }

    private static DiceSteppingStone AddTile(Transform root, int index)
    {
        (int column, int row) = PlaceOf(index);
        DiceSteppingStone tile = root.Add<DiceSteppingStone>($"Tile {index}").Standing((column - COLUMNS / 2) * PITCH, 0f, (row - ROWS / 2) * PITCH);
        tile.slab = tile.Mesh(DiceForms.TileFor("", isGolden: false));
        tile.daisies = tile.slab.Mesh(DiceForms.Daisies).Standing(0f, DiceForms.TILE_HEIGHT, 0f);
        tile.slab.Cover(COVER).Standing(0f, DiceForms.TILE_HEIGHT + 0.01f, 0f).PictureId("board_tile");
        tile.slab.Cover(COVER).Standing(0f, DiceForms.TILE_HEIGHT + 0.02f, 0f).PictureId($"tile_{index:00}");
        tile.sign = tile.Sign(Currencies.DICE_BERRIES).Hidden();
        return tile;
    }

    /// <summary>
    /// Corners belong to one edge only: 8 gives (0, 8), 14 gives (6, 8), 22 gives (6, 0) and 27
    /// gives (1, 0). The ring thus has 28 places, and 28 would land on (0, 0) again.
    /// </summary>
    private static (int Column, int Row) PlaceOf(int index) => index switch
    {
        < ROWS => (0, index),
        < ROWS + COLUMNS - 1 => (index - ROWS + 1, ROWS - 1),
        < 2 * ROWS + COLUMNS - 2 => (COLUMNS - 1, 2 * ROWS + COLUMNS - 3 - index),
        _ => (2 * (ROWS + COLUMNS) - 4 - index, 0),
    };
}
