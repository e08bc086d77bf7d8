namespace Kestrane.Ombrix;

/// <summary>
/// The tiles of all rivers: "River", "Evening" or "Night", followed by "Right" or "Left" with six stones, or "Straight" with four.
/// The last tile is "Spring", "EveningSpring" or "NightSpring".
/// </summary>
[Asset("Trail/")]
internal sealed class TrailTileLayouts : IAssetSet<ILayout<TrailBackGroundTile>>
{
    private const int STONES_OF_BEND = 6, STONES_STRAIGHT_ON = 4;

    private static readonly Dictionary<string, ILayout<TrailBackGroundTile>> tiles = MakeAll();

    public ILayout<TrailBackGroundTile>? Make(string name) => tiles.GetValueOrDefault(name);

    private static Dictionary<string, ILayout<TrailBackGroundTile>> MakeAll()
    {
        Dictionary<string, ILayout<TrailBackGroundTile>> all = new() { ["Spring"] = new SpringTileLayout(RiverLook.Morning) };
        (string, RiverLook)[] looks = [("River", RiverLook.Morning), ("Evening", RiverLook.Evening), ("Night", RiverLook.Night)];
        foreach ((string name, RiverLook look) in looks)
        {
            all[name + "Right"] = new RiverTileLayout(look, bend: 1f, STONES_OF_BEND);
            all[name + "Left"] = new RiverTileLayout(look, bend: -1f, STONES_OF_BEND);
            all[name + "Straight"] = new RiverTileLayout(look, bend: 0f, STONES_STRAIGHT_ON);
            all[name + "Spring"] = new SpringTileLayout(look);
        }

        return all;
    }
}

/// <summary>A stretch of the river with stones, between overgrown banks.</summary>
/// <param name="bend">1 to the right, -1 to the left, 0 straight on.</param>
internal sealed class RiverTileLayout(RiverLook look, float bend, int stones) : WorldLayout<TrailBackGroundTile>
{
    private const float FROM_MIDDLE = 2.75f, ASIDE = 0.24f;

    private readonly Mesh leaf = TrailForms.Leaf(look);

    /// <summary>The banks, shared by all tiles of this kind.</summary>
    private Mesh[]? land;

    protected override void Build(Transform root, TrailBackGroundTile tile)
    {
        (tile.light, tile.length) = (look.Light, stones * TrailForms.STEP);
        foreach (Mesh part in land ??= [.. ((float[])[-1f, 1f]).SelectMany(MakeLand)])
            root.Mesh(part);

        for (int i = 0; i < stones; i++)
        {
            float z = (i + 0.5f) * TrailForms.STEP, middle = TrailForms.MiddleAt(z, bend, tile.length), x = middle + (i % 2 == 0 ? -ASIDE : ASIDE);
            SteppingStone stone = root.Add<SteppingStone>($"Stone {i}").Standing(x, 0f, z);
            stone.plain = i % 3 == 1 ? TrailForms.Stone : leaf;
            stone.slab = stone.Mesh(stone.plain);
            stone.slab.Transform.LocalAngles = new Vector3(0f, 70f * i, 0f);

            // The bank lies on the inner side of the bend, where there is room.
            float bank = middle - (bend < 0f ? -FROM_MIDDLE : FROM_MIDDLE);
            stone.post = stone.Mesh(TrailForms.Post).Standing(bank - x, 0.4f, 0f).Hidden();
            tile.steppingStones.Add(stone);
        }
    }

    private IEnumerable<Mesh> MakeLand(float side) => [TrailForms.Bank(look, bend, side, stones), TrailForms.Meadow(look, side, stones)];
}

/// <summary>The river's spring: one stone before a great flower that holds the grand prize.</summary>
internal sealed class SpringTileLayout(RiverLook look) : WorldLayout<TrailBackGroundTile>
{
    private const float STONE = 0.5f * TrailForms.STEP, FLOWER = 2.4f;

    protected override void Build(Transform root, TrailBackGroundTile tile)
    {
        (tile.light, tile.length) = (look.Light, TrailForms.STEP);
        MeshView[] parts = [.. TrailForms.Source(look).Select(part => root.Mesh(part).Standing(0f, 0f, STONE + FLOWER))];
        parts[0].Canvas(300f, 300f, facesCamera: true).Standing(0f, 1.7f, -0.5f).Image("chestGold").Sized(230f, 230f).At(Spot.Middle).Breathes();

        SteppingStone stone = root.Add<SteppingStone>("Stone").Standing(0f, 0f, STONE);
        stone.plain = TrailForms.GoldenStone;
        stone.slab = stone.Mesh(stone.plain);
        tile.steppingStones.Add(stone);
    }
}
