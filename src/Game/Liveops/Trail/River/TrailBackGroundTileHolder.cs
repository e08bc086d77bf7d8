namespace Kestrane.Ombrix;

/// <summary>
/// The part of the trail that is there: tiles behind the player are laid again ahead, until the one with the grand prize comes.
/// </summary>
public sealed class TrailBackGroundTileHolder : Component
{
    private const int TILES_BEHIND = 1, TILES = 6;

    /// <summary>From the rearmost on, each with the number of its template.</summary>
    private readonly List<(TrailBackGroundTile Tile, int Template)> displayedTiles = [];
    private readonly List<(TrailBackGroundTile Tile, int Template)> spareTiles = [];

    private TrailViewModel trail = null!;
    private ILayout<TrailBackGroundTile>[] tileTemplates = [];
    private ILayout<TrailBackGroundTile> grandPrizeTile = null!;
    private int nextTileStartLocation, nextTileIndex;
    private bool allTilesRendered;

    /// <summary>Lays the first ones around the player.</summary>
    public async Task Render(TrailViewModel trail)
    {
        this.trail = trail;
        tileTemplates = await Task.WhenAll(trail.TileAddresses.Select(Load));
        grandPrizeTile = await Load(trail.GrandPrizeTileAddressable);
        if (this.Exists())
            Begin(trail.CurrentLocation);
    }

    /// <summary>The stone at that place; tiles are laid until it is there.</summary>
    public SteppingStone Reach(int location)
    {
        // Somewhere else altogether: the server knows better.
        if (location < displayedTiles[0].Tile.StartLocation)
            Begin(location);

        while (GetSteppingStoneAtLocation(location) == null && !allTilesRendered)
            RenderNextTile();
        return GetSteppingStoneAtLocation(location) ?? displayedTiles[^1].Tile.steppingStones[^1];
    }

    /// <summary>The player moves on. At most one tile is laid, so that no frame takes long.</summary>
    public void Follow(float location)
    {
        int middle = displayedTiles[Math.Min(TILES_BEHIND, displayedTiles.Count - 1)].Tile.StartLocation + TrailForms.STONES;
        if (location >= middle)
            RenderNextTile();
    }

    private void Begin(int location)
    {
        foreach ((TrailBackGroundTile tile, int template) in displayedTiles.ToArray())
            PutAway(tile, template);
        displayedTiles.Clear();
        nextTileIndex = Math.Max(0, location / TrailForms.STONES - TILES_BEHIND);
        (nextTileStartLocation, allTilesRendered) = (nextTileIndex * TrailForms.STONES, false);
        for (int i = 0; i < TILES; i++)
            RenderNextTile();
    }

    private SteppingStone? GetSteppingStoneAtLocation(int location) =>
        displayedTiles.Select(shown => shown.Tile.GetSteppingStoneAtLocation(location)).FirstOrDefault(stone => stone != null);

    private void RenderNextTile()
    {
        if (allTilesRendered)
            return;

        allTilesRendered = nextTileStartLocation >= trail.Length - 1;
        int template = allTilesRendered ? -1 : nextTileIndex % tileTemplates.Length;
        if (displayedTiles.Count == TILES)
        {
            PutAway(displayedTiles[0].Tile, displayedTiles[0].Template);
            displayedTiles.RemoveAt(0);
        }

        int spare = spareTiles.FindIndex(tile => tile.Template == template);
        TrailBackGroundTile tile = spare >= 0 ? spareTiles[spare].Tile : this.Add(template < 0 ? grandPrizeTile : tileTemplates[template]);
        if (spare >= 0)
            spareTiles.RemoveAt(spare);

        tile.Show();
        tile.Render(trail, nextTileStartLocation);
        displayedTiles.Add((tile, template));
        nextTileStartLocation += tile.SteppingStonesCount;
        nextTileIndex++;
    }

    private void PutAway(TrailBackGroundTile tile, int template)
    {
        tile.Hide();
        spareTiles.Add((tile, template));
    }

    private async Task<ILayout<TrailBackGroundTile>> Load(string address) =>
        await Host.Assets.Load<ILayout<TrailBackGroundTile>>(address) ?? throw new InvalidOperationException($"There is no tile {address}");
}
