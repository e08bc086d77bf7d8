namespace Kestrane.Ombrix;

/// <summary>
/// The visible part of the trail. Tiles behind the player are reused ahead, until the one with the grand prize comes. Each tile decides
/// itself how many stones it has, and where they lie.
/// </summary>
public sealed class TrailBackGroundTileHolder : Component
{
    private const int TILES_BEHIND = 1;

    /// <summary>How far ahead tiles are laid: a little farther than the camera sees.</summary>
    private const float METRES_AHEAD = 34f;

    private readonly List<(TrailBackGroundTile Tile, Stretch Stretch)> displayedTiles = [];
    private readonly List<(TrailBackGroundTile Tile, int Template)> spareTiles = [];

    /// <summary>The stretches of the whole trail, from its start to the grand prize.</summary>
    private readonly List<Stretch> way = [];

    private TrailViewModel trail = null!;
    private ILayout<TrailBackGroundTile>[] tileTemplates = [];

    /// <summary>A tile of each template, to look up where its stones lie. The last one is that of the grand prize.</summary>
    private TrailBackGroundTile[] samples = [];
    private int tilesToRender, nextTile;

    internal SkyLook Light => samples[0].light;

    /// <summary>Lays the first tiles around the player.</summary>
    public async Task Render(TrailViewModel trail)
    {
        this.trail = trail;
        ILayout<TrailBackGroundTile>?[] loaded = await Task.WhenAll(trail.TileAddresses.Append(trail.GrandPrizeTileAddressable).Select(Load));
        if (!this.Exists())
            return;
        if (loaded[^1] == null)
            throw new InvalidOperationException($"There is no tile {trail.GrandPrizeTileAddressable}");

        // A tile that can't be loaded is left out, and the others take its place.
        tileTemplates = [.. loaded.OfType<ILayout<TrailBackGroundTile>>()];
        samples = [.. tileTemplates.Select((template, i) => Take(i))];
        foreach ((int template, TrailBackGroundTile sample) in samples.Index())
            PutAway(sample, template);
        tilesToRender = TILES_BEHIND + (int)MathF.Ceiling(METRES_AHEAD / samples.SkipLast(1).Average(tile => tile.length));
        PlanWay();
        Begin(trail.CurrentLocation);
    }

    /// <summary>Returns the position of a stone, whether its tile is laid or not.</summary>
    public Vector3 PlaceOf(int location)
    {
        Stretch stretch = way[FindStretch(location)];
        List<SteppingStone> stones = samples[stretch.Template].steppingStones;
        return stones[Math.Clamp(location - stretch.Start, 0, stones.Count - 1)].Transform.LocalPosition + new Vector3(0f, 0f, stretch.Z);
    }

    /// <summary>Returns the stone at a location. Tiles are laid until it exists.</summary>
    public SteppingStone Reach(int location)
    {
        // The server has moved the player to another part of the trail, so the tiles are laid anew.
        if (location < displayedTiles[0].Stretch.Start)
            Begin(location);

        while (location >= displayedTiles[^1].Stretch.End && nextTile < way.Count)
            RenderNextTile();

        (TrailBackGroundTile tile, Stretch stretch) =
            displayedTiles.Find(shown => location < shown.Stretch.End) is { Tile: not null } found ? found : displayedTiles[^1];
        return tile.steppingStones[Math.Min(location, stretch.End - 1) - stretch.Start];
    }

    /// <summary>Moves the tiles along with the player. At most one tile is laid in a frame, so that no frame takes long.</summary>
    public void Follow(float location)
    {
        if (location >= displayedTiles[Math.Min(TILES_BEHIND, displayedTiles.Count - 1)].Stretch.End)
            RenderNextTile();
    }

    private void PlanWay()
    {
        way.Clear();
        int last = samples.Length - 1, start = 0, end = trail.Length - samples[last].SteppingStonesCount;
        float z = 0f;
        for (int i = 0; start < end; i++)
        {
            int template = i % last, count = Math.Min(samples[template].SteppingStonesCount, end - start);
            way.Add(new Stretch(template, start, start + count, z));
            (start, z) = (start + count, z + samples[template].length);
        }

        way.Add(new Stretch(last, start, trail.Length, z));
    }

    private int FindStretch(int location) => way.FindIndex(stretch => location < stretch.End) is >= 0 and int found ? found : way.Count - 1;

    private void Begin(int location)
    {
        foreach ((TrailBackGroundTile tile, Stretch stretch) in displayedTiles)
            PutAway(tile, stretch.Template);
        displayedTiles.Clear();
        nextTile = Math.Max(0, FindStretch(location) - TILES_BEHIND);
        for (int i = 0; i < tilesToRender; i++)
            RenderNextTile();
    }

    private void RenderNextTile()
    {
        if (nextTile == way.Count)
            return;

        if (displayedTiles.Count == tilesToRender)
        {
            PutAway(displayedTiles[0].Tile, displayedTiles[0].Stretch.Template);
            displayedTiles.RemoveAt(0);
        }

        Stretch stretch = way[nextTile++];
        TrailBackGroundTile tile = Take(stretch.Template);
        tile.Show();
        tile.Render(trail, stretch.Start, stretch.End - stretch.Start, stretch.Z);
        displayedTiles.Add((tile, stretch));
    }

    private TrailBackGroundTile Take(int template)
    {
        int spare = spareTiles.FindIndex(tile => tile.Template == template);
        if (spare < 0)
            return this.Add(tileTemplates[template]);

        TrailBackGroundTile tile = spareTiles[spare].Tile;
        spareTiles.RemoveAt(spare);
        return tile;
    }

    private void PutAway(TrailBackGroundTile tile, int template)
    {
        tile.Hide();
        spareTiles.Add((tile, template));
    }

    private async Task<ILayout<TrailBackGroundTile>?> Load(string address) => await Host.Assets.Load<ILayout<TrailBackGroundTile>>(address);

    /// <summary>The part of the trail that a tile covers.</summary>
    /// <param name="Start">Its first stone, and <paramref name="End"/> the first of the next one.</param>
    /// <param name="Z">Metres from the start of the trail.</param>
    private readonly record struct Stretch(int Template, int Start, int End, float Z);
}
