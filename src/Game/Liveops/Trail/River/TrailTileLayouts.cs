namespace Kestrane.Ombrix;

/// <summary>Six stones in one bend of the river, between banks on which everything grows.</summary>
/// <param name="bend">1 to the right, -1 to the left.</param>
internal abstract class RiverTileLayout(float bend) : WorldLayout<TrailBackGroundTile>
{
    private const float FROM_MIDDLE = 2.75f;

    protected override void Build(Transform root, TrailBackGroundTile tile)
    {
        foreach (float side in (float[])[-1f, 1f])
        {
            root.Mesh(TrailForms.Bank(bend, side));
            root.Mesh(TrailForms.Meadow(side));
        }

        for (int i = 0; i < TrailForms.STONES; i++)
        {
            Vector3 place = TrailForms.PlaceOf(i + (bend > 0f ? 0 : TrailForms.STONES)) with { Z = (i + 0.5f) * TrailForms.STEP };
            SteppingStone stone = root.Add<SteppingStone>($"Stone {i}").Standing(place.X, 0f, place.Z);
            stone.plain = i % 3 == 1 ? TrailForms.Stone : TrailForms.Leaf;
            stone.slab = stone.Mesh(stone.plain);
            stone.slab.Transform.LocalAngles = new Vector3(0f, 70f * i, 0f);

            // On the inner side of the bend, where there is room.
            float bank = bend * (TrailForms.MiddleAt(place.Z) - FROM_MIDDLE);
            stone.post = stone.Mesh(TrailForms.Post).Standing(bank - place.X, 0.4f, 0f).Hidden();
            tile.steppingStones.Add(stone);
        }
    }
}

[Asset("Trail/RiverRight")]
internal sealed class RiverRightLayout() : RiverTileLayout(bend: 1f);

[Asset("Trail/RiverLeft")]
internal sealed class RiverLeftLayout() : RiverTileLayout(bend: -1f);

/// <summary>Where the river comes from: one stone before a great flower that holds the grand prize.</summary>
[Asset("Trail/Spring")]
internal sealed class SpringTileLayout : WorldLayout<TrailBackGroundTile>
{
    private const float FLOWER = 2.4f;

    protected override void Build(Transform root, TrailBackGroundTile tile)
    {
        Vector3 place = TrailForms.PlaceOf(0);
        MeshView[] parts = [.. TrailForms.Source().Select(part => root.Mesh(part).Standing(0f, 0f, place.Z + FLOWER))];
        parts[0].Canvas(300f, 300f, facesCamera: true).Standing(0f, 1.7f, -0.5f).Image("chestGold").Sized(230f, 230f).At(Spot.Middle).Breathes();

        SteppingStone stone = root.Add<SteppingStone>("Stone").Standing(place.X, 0f, place.Z);
        stone.plain = TrailForms.GoldenStone;
        stone.slab = stone.Mesh(stone.plain);
        tile.steppingStones.Add(stone);
    }
}
