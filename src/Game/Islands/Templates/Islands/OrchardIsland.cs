/*
 * Builds the orchard island's plan, with its own meadow and shallows colours and six buildings.
 * AppleTree and Basket are the shared pieces: trees of different heights stand along the edge and
 * in the AppleTrees patch, and baskets appear on the feast rim and, enlarged, beside those trees.
 * The remaining builders each make one building from stacked solids, with offsets chosen so that
 * neighbouring parts overlap a little.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Orchard")]
internal sealed class OrchardIsland() : IslandLayout(Plan)
{
    private static readonly Color meadow = new(166, 216, 84);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Sand, Paint.Wood, meadow)
            .Add(Land.Path(Paint.Soil.Lighter(), new(0f, -3.6f), new(0.1f, 0f), new(0f, 3f)), default)
            .Edge(AppleTree(1.2f), 306f).Edge(AppleTree(1f), 54f).Edge(AppleTree(0.9f), 108f).Edge(Plants.Bush(0.4f), 250f),
        Feast = new Mesh().Rim(Basket(), 12).Rim(Plants.Flower(Paint.Yellow, 0.4f), 12, 0.5f),
        Buildings =
        [
            new(Beehives()), new(AppleTrees()), new(CiderPress()), new(Greenhouse(), -8f), new(Barn(), 8f),
            new(Windmill())
        ],
        Life = ["bee", "duck", "butterfly"],
        Shallows = new(80, 220, 190)
    };

    /// <summary>
    /// Two rings of apples follow the height, so they stay on the crown of any tree, while the
    /// apples keep one size. At height 1.2 there are six at radius 0.36 and y 0.6, and five at
    /// radius 0.264 and y 0.912, with a shifted start so they do not line up with the lower ring.
    /// </summary>
    private static Mesh AppleTree(float height)
    {
        Mesh apple = Forms.Ball(0.07f, 0.14f, Paint.Red, segments: 8);
        return Plants.Tree(Paint.Grass.Darker(0.12f), height).Around(apple, 6, height * 0.3f, height * 0.5f)
            .Around(apple, 5, height * 0.22f, height * 0.76f, start: 0.5f);
    }

    /// <summary>
    /// The apples reach 0.15 from the centre (0.08 + 0.07), which fits inside the flaring wall at
    /// that height.
    /// </summary>
    private static Mesh Basket() => Solids.Drum(0.12f, 0.16f, Paint.PaleWood, 0.17f, 12)
        .Around(Forms.Ball(0.07f, 0.13f, Paint.Red, segments: 8), 5, 0.08f, 0.12f);

    private static Mesh Beehives()
    {
        // The radius swings between wider and narrower points on the way up, which gives the
        // ridges, and closes at 0 on top. The same hive is placed twice, the second turned and 1.2
        // times larger.
        Mesh hive = new Mesh()
            .Lathe(18, (0.26f, 0f, Paint.Gold), (0.32f, 0.14f, Paint.Yellow), (0.28f, 0.18f, Paint.Gold),
            (0.31f, 0.32f, Paint.Yellow), (0.25f, 0.36f, Paint.Gold), (0.24f, 0.5f, Paint.Yellow), (0.12f, 0.62f, Paint.Gold),
                (0f, 0.66f, Paint.Yellow))
            .Add(Forms.Ball(0.07f, 0.12f, Paint.Ink, segments: 8), new(0f, 0.14f, -0.27f));
        return Solids.Block(1.5f, 0.1f, 0.6f, Paint.Wood).Add(Forms.Pole(0.04f, 0.3f, Paint.DarkWood), new(-0.6f, 0f, 0f))
            .Add(hive, new(-0.45f, 0.1f, 0f)).Add(hive, new(0.4f, 0.1f, 0f), new(0f, 20f, 0f), 1.2f)
            .Add(Plants.Flower(Paint.Pink, 0.34f), new(-0.6f, 0f, -0.5f))
            .Add(Plants.Flower(Paint.White, 0.3f), new(-0.1f, 0f, -0.55f))
            .Add(Plants.Flower(Paint.Purple, 0.34f), new(0.5f, 0f, -0.5f));
    }

    private static Mesh AppleTrees() => Land.Patch(0.95f, meadow.Lighter(), 0.04f).Add(AppleTree(1.5f), new(-0.1f, 0f, 0.25f))
        .Add(AppleTree(1f), new(0.6f, 0f, -0.3f)).Add(Basket(), new(-0.55f, 0f, -0.5f), default, 1.5f)
        .Add(Basket(), new(0f, 0f, -0.6f), default, 1.2f);

    /// <summary>
    /// The hoops' radius of 0.42 stays outside the barrel, which widens from 0.36 to 0.4. The screw
    /// runs from 0.84 to 1.44 and so ends inside the beam at 1.36.
    /// </summary>
    private static Mesh CiderPress() => Solids.Block(1.1f, 0.14f, 0.9f, Paint.DarkWood)
        .Add(Solids.Drum(0.36f, 0.66f, Paint.PaleWood, 0.4f), new(0f, 0.14f, 0f))
        .Add(Solids.Drum(0.42f, 0.07f, Paint.Slate), new(0f, 0.3f, 0f))
        .Add(Solids.Drum(0.42f, 0.07f, Paint.Slate), new(0f, 0.62f, 0f))
        .Add(Forms.Pole(0.06f, 1.4f, Paint.Wood), new(-0.48f, 0f, 0f))
        .Add(Forms.Pole(0.06f, 1.4f, Paint.Wood), new(0.48f, 0f, 0f))
        .Add(Solids.Block(1.16f, 0.14f, 0.16f, Paint.Wood), new(0f, 1.36f, 0f))
        .Add(Forms.Pole(0.05f, 0.6f, Paint.Slate), new(0f, 0.84f, 0f))
        .Add(Solids.Stick(new(-0.4f, 1.16f, -0.1f), new(0.4f, 1.16f, -0.1f), 0.03f, Paint.Slate), default)
        .Add(Forms.Ball(0.12f, 0.2f, Paint.Red), new(0.12f, 0.76f, -0.1f))
        .Add(Forms.Ball(0.12f, 0.2f, Paint.Red), new(-0.12f, 0.76f, 0f))
        .Add(Solids.Drum(0.16f, 0.3f, Paint.Wood), new(0.1f, 0f, -0.62f))
        .Add(Solids.Drum(0.14f, 0.02f, Paint.Gold), new(0.1f, 0.3f, -0.62f));

    private static Mesh Greenhouse()
    {
        // The roof is made 0.9 wide and 1.4 deep, then turned 90 degrees about y so its ridge
        // follows the long side of the house.
        Mesh house = Solids.Block(1.5f, 0.2f, 1f, Paint.Brick)
            .Add(Solids.Block(1.4f, 0.6f, 0.9f, Paint.Glass.Lighter()), new(0f, 0.18f, 0f))
            .Add(Houses.Gable(0.9f, 0.5f, 1.4f, Paint.Glass, Paint.Glass.Lighter()), new(0f, 0.78f, 0f), new(0f, 90f, 0f));
        // Bars are 0.35 apart from x -0.7 to 0.7 and plants 0.3 apart from -0.6 to 0.6.
        for (int i = 0; i < 5; i++)
            house.Add(Forms.Pole(0.025f, 0.62f, Paint.White), new(-0.7f + i * 0.35f, 0.18f, -0.46f))
                .Add(Forms.Ball(0.12f, 0.26f, Paint.Leaf, i % 2 == 0 ? Paint.Red : Paint.Grass, 8),
                new(-0.6f + i * 0.3f, 0.2f, -0.4f));
        return house.Add(Houses.Door(Paint.White, 0.3f, 0.56f), new(0.35f, 0f, -0.5f));
    }

    /// <summary>
    /// The four roof boards follow the slab's five-point outline, so their angles depend on it. The
    /// lower edge rises 0.5 over 0.25, about 63 degrees, and the upper one 0.28 over 0.5, about 29.
    /// Boards of 0.62 and 0.66 are longer than those edges, about 0.56 and 0.57, so they overlap at
    /// the bends. Change the outline and the angles and offsets must be worked out again.
    /// </summary>
    private static Mesh Barn() => Houses.Walls(1.5f, 0.9f, 1.3f, Paint.Red)
        .Add(Solids.Slab(1.28f, Paint.Red, new(-0.75f, 0f), new(0.75f, 0f), new(0.5f, 0.5f), new(0f, 0.78f), new(-0.5f, 0.5f)),
        new(0f, 0.9f, 0f))
        .Add(new Mesh().Box(new(0.62f, 0.07f, 1.5f), 0.02f, Paint.Slate), new(-0.68f, 1.16f, 0f), new(0f, 0f, 63f))
        .Add(new Mesh().Box(new(0.62f, 0.07f, 1.5f), 0.02f, Paint.Slate), new(0.68f, 1.16f, 0f), new(0f, 0f, -63f))
        .Add(new Mesh().Box(new(0.66f, 0.07f, 1.5f), 0.02f, Paint.Slate), new(-0.27f, 1.58f, 0f), new(0f, 0f, 29f))
        .Add(new Mesh().Box(new(0.66f, 0.07f, 1.5f), 0.02f, Paint.Slate), new(0.27f, 1.58f, 0f), new(0f, 0f, -29f))
        .Add(Solids.Block(0.66f, 0.7f, 0.06f, Paint.White), new(0f, 0f, -0.68f))
        .Add(Solids.Block(0.56f, 0.62f, 0.08f, Paint.Red.Darker()), new(0f, 0.02f, -0.68f))
        .Add(Solids.Stick(new(-0.26f, 0.06f, -0.74f), new(0.26f, 0.6f, -0.74f), 0.03f, Paint.White), default)
        .Add(Solids.Stick(new(0.26f, 0.06f, -0.74f), new(-0.26f, 0.6f, -0.74f), 0.03f, Paint.White), default)
        .Add(Houses.Window(0.24f, 0.24f, null, Paint.Ink), new(0f, 1.1f, -0.66f));

    private static Mesh Windmill()
    {
        Mesh mill = new Mesh()
            .Lathe(16, (0.62f, 0f, Paint.Stone), (0.58f, 0.3f, Paint.Stone), (0.56f, 0.32f, Paint.White),
            (0.38f, 1.7f, Paint.White)).Add(Houses.Dome(0.44f, 0.4f, Paint.Wood), new(0f, 1.68f, 0f));
        // Four sails, 90 degrees apart, with 20 degrees added so that they do not stand as an
        // upright cross.
        for (int i = 0; i < 4; i++)
        {
            Mesh sail = new Mesh().Box(new(0.05f, 1f, 0.04f), 0.01f, Paint.DarkWood)
                .Add(new Mesh().Box(new(0.24f, 0.78f, 0.025f), 0.01f, Paint.Cream), new(0.13f, 0.1f, 0f));
            (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(i * 90f + 20f));
            // A sail is 1 long and turns about its middle, so it is also moved half its length
            // along its own direction, (-sin, cos), to bring its inner end to the hub at y 1.7.
            // Sail 0 goes to about x -0.17, y 2.17. Offset and rotation must use the same angle.
            mill.Add(sail, new(-sin * 0.5f, 1.7f + cos * 0.5f, -0.56f), new(0f, 0f, i * 90f + 20f));
        }

        // The hub ball starts at 1.61 and is 0.18 high, so its middle is at 1.7, where the sails
        // meet.
        return mill.Add(Forms.Ball(0.1f, 0.18f, Paint.Red), new(0f, 1.61f, -0.58f))
            .Add(Houses.Door(Paint.Red, 0.28f, 0.5f), new(0f, 0f, -0.62f))
            .Add(Houses.Window(0.2f, 0.24f), new(0f, 0.86f, -0.5f));
    }
}
