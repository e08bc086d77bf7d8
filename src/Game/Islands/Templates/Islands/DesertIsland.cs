/*
 * Builds the scenery of a desert island: sand and dunes, a ring of pennants and flowers, and six
 * buildings from a cactus garden to a temple. Plan, given to the base class as a method, gathers
 * the meshes and the warm sky colours. The builders stack parts by hand, so a part's y usually
 * comes from the height of what lies beneath it, less a small overlap. When a height changes, the
 * parts above it must be moved too.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Desert")]
internal sealed class DesertIsland() : IslandLayout(Plan)
{
    private static readonly Color dune = new(250, 196, 110), clay = new(226, 140, 84);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Sand, clay.Darker(0.1f), dune)
            .Add(Dune(0.6f), new(0.1f, -0.06f, 0.8f)).Add(Dune(0.5f), new(-0.1f, -0.06f, -1.3f)).Edge(Dune(0.7f), 0f)
            .Edge(Dune(0.6f), 28f)
            .Edge(Plants.Cactus(1.1f), 300f).Edge(Plants.Cactus(0.8f), 100f).Edge(Plants.Rock(0.7f, clay), 66f)
            .Edge(Plants.Rock(0.5f, clay), 250f),
        Feast = new Mesh().Rim(Pennant(), 12).Rim(Plants.Flower(Paint.Rose, 0.34f), 12, 0.5f),
        Buildings =
        [
            new(CactusGarden()), new(Caravan(), 14f), new(Oasis()), new(Urn()), new(StoneHead(), 10f),
            new(Temple(), -6f)
        ],
        Life = ["turtle", "eagle", "boat"],
        Shallows = new(120, 232, 200),
        Sky = new(96, 170, 230),
        Haze = new(255, 230, 190),
        Sun = new(255, 228, 170)
    };

    private static Mesh Pennant() => Forms.Pole(0.025f, 0.6f, Paint.Gold)
        .Add(Solids.Slab(0.03f, Paint.Purple, new(0f, 0f), new(0f, 0.26f), new(0.34f, 0.13f)), new(0.02f, 0.32f, 0f));

    /// <summary>
    /// A dune is a flattened ball, half as high as its size number. The two placed on open ground
    /// in Plan are sunk by 0.06, which buries their lower edge in the sand.
    /// </summary>
    private static Mesh Dune(float size) => Forms.Ball(size, size * 0.5f, dune, dune.Lighter(0.25f), 20);

    private static Mesh CactusGarden() => Land.Patch(0.9f, clay, 0.06f).Around(Plants.Rock(0.18f, Paint.Stone), 14, 0.85f, 0f)
        .Add(Plants.Cactus(1.3f), new(-0.25f, 0f, 0.2f)).Add(Plants.Cactus(0.8f), new(0.45f, 0f, 0.1f), new(0f, 40f, 0f))
        .Add(Forms.Ball(0.2f, 0.34f, Paint.Leaf, Paint.Grass, 9), new(0.1f, 0f, -0.45f))
        .Add(Plants.Flower(Paint.Pink, 0.05f), new(0.1f, 0.33f, -0.45f))
        .Add(Forms.Ball(0.14f, 0.24f, Paint.Leaf, Paint.Grass, 9), new(-0.45f, 0f, -0.4f));

    /// <summary>
    /// The roof is a capsule laid along x with its axis at 0.8, the top of the body. Its radius of
    /// 0.46 is more than half the body's depth of 0.8, so it juts out 0.06 at front and back.
    /// Wheels are fitted only at the front, at negative z.
    /// </summary>
    private static Mesh Caravan() => Solids.Block(1.5f, 0.8f, 0.8f, Paint.Purple, 0.1f)
        .Add(Solids.Block(1.6f, 0.1f, 0.9f, Paint.Gold), new(0f, 0.04f, 0f))
        .Add(new Mesh().Add(new Mesh().Capsule(0.46f, 0.9f, Paint.Cream), default, new(0f, 0f, 90f)), new(0f, 0.8f, 0f))
        .Add(Houses.Window(0.3f, 0.28f, Paint.Gold), new(-0.3f, 0.34f, -0.42f))
        .Add(Houses.Door(Paint.Teal, 0.28f, 0.54f), new(0.36f, 0.08f, -0.42f))
        .Add(Wheel(), new(-0.5f, 0f, -0.46f)).Add(Wheel(), new(0.62f, 0f, -0.46f))
        .Add(Solids.Stick(new(-0.75f, 0.2f, 0f), new(-1.2f, 0.06f, 0f), 0.05f, Paint.DarkWood), default)
        .Add(Houses.Chimney(0.3f), new(0.4f, 1.15f, 0.1f));

    private static Mesh Wheel()
    {
        Mesh wheel = Solids.Hoop(0.24f, 0.045f, Paint.DarkWood, 18);
        // Four sticks make eight spokes, because each runs right across the wheel through the hub
        // at y 0.24. For i = 0 it is level, and for i = 2 it stands upright from y 0 to 0.48. The
        // wheel's lowest point is its origin, so it rests on the ground when placed at y 0.
        for (int i = 0; i < 4; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.PI / 4f);
            wheel.Add(Solids.Stick(new(-cos * 0.24f, 0.24f - sin * 0.24f, 0f), new(cos * 0.24f, 0.24f + sin * 0.24f, 0f),
                0.02f, Paint.Gold), default);
        }

        return wheel;
    }

    /// <summary>
    /// The outline keeps the bank at 0.08 and drops to water at 0.03, so the pool lies a little
    /// below the grass. The leaf patch floats at water height and is 0.02 thick, hence the flower
    /// at 0.05.
    /// </summary>
    private static Mesh Oasis() => new Mesh()
        .Lathe(26, (1f, 0f, Paint.Grass), (0.95f, 0.08f, Paint.Grass), (0.68f, 0.08f, Paint.Grass.Lighter()),
        (0.62f, 0.03f, Paint.Water), (0f, 0.03f, Paint.Water))
        .Add(Plants.Palm(1.5f), new(-0.6f, 0f, 0.5f)).Add(Plants.Palm(1.1f), new(0.7f, 0f, 0.4f), new(0f, 130f, 0f))
        .Add(Plants.Bush(0.3f), new(-0.75f, 0f, -0.3f))
        .Add(Land.Patch(0.13f, Paint.Leaf, 0.02f, 10), new(0.2f, 0.03f, -0.2f))
        .Add(Plants.Flower(Paint.Pink, 0.03f), new(0.2f, 0.05f, -0.2f));

    /// <summary>
    /// The urn's outline has its own zero and is lifted by 0.22, the height of the plinth, while
    /// the handles are added to the plinth and already include that lift. The outline folds in at
    /// the lip and dips to 1.2 at the axis, which forms a shallow bed of soil.
    /// </summary>
    private static Mesh Urn() => Solids.Block(0.9f, 0.22f, 0.9f, clay.Lighter()).Add(
        new Mesh().Lathe(
            26, (0.22f, 0f, clay), (0.5f, 0.4f, clay), (0.54f, 0.62f, Paint.Teal), (0.5f, 0.78f, Paint.Teal), (0.3f, 1f, clay),
                (0.2f, 1.14f, Paint.Gold),
            (0.3f, 1.26f, clay.Lighter()), (0.22f, 1.26f, Paint.Soil), (0f, 1.2f, Paint.Soil)),
        new(0f, 0.22f, 0f)).Add(Solids.Hoop(0.15f, 0.035f, clay), new(0.44f, 1.02f, 0f))
            .Add(Solids.Hoop(0.15f, 0.035f, clay), new(-0.44f, 1.02f, 0f));

    private static Mesh StoneHead()
    {
        Color stone = new(190, 160, 130);
        // The face is modelled by how far each block reaches forward of the head's front at z
        // -0.35: eyes to -0.38, mouth to -0.41, brow to -0.44 and nose to -0.52. The eyes end at y
        // 1.28, just below the brow at 1.3, so they look shaded by it.
        return Solids.Block(1f, 0.2f, 1f, stone.Darker()).Add(Solids.Block(0.8f, 1.7f, 0.7f, stone, 0.12f), new(0f, 0.16f, 0f))
            .Add(Solids.Block(0.86f, 0.2f, 0.2f, stone, 0.06f), new(0f, 1.3f, -0.34f))
            .Add(Solids.Block(0.2f, 0.6f, 0.24f, stone.Lighter(0.15f), 0.06f), new(0f, 0.84f, -0.4f))
            .Add(Solids.Block(0.2f, 0.1f, 0.06f, Paint.Ink, 0.02f), new(-0.22f, 1.18f, -0.35f))
            .Add(Solids.Block(0.2f, 0.1f, 0.06f, Paint.Ink, 0.02f), new(0.22f, 1.18f, -0.35f))
            .Add(Solids.Block(0.44f, 0.12f, 0.14f, stone.Darker(), 0.04f), new(0f, 0.62f, -0.34f))
            .Add(Solids.Block(0.16f, 0.5f, 0.3f, stone, 0.05f), new(0.45f, 0.9f, 0f))
            .Add(Solids.Block(0.16f, 0.5f, 0.3f, stone, 0.05f), new(-0.45f, 0.9f, 0f))
            .Add(Solids.Drum(0.34f, 0.26f, Paint.Red.Darker()), new(0f, 1.84f, 0f));
    }

    private static Mesh Temple()
    {
        Color stone = new(255, 224, 170);
        Mesh temple = Solids.Block(2.2f, 0.16f, 1.6f, stone.Darker())
            .Add(Solids.Block(2f, 0.16f, 1.4f, stone), new(0f, 0.16f, 0f))
            .Add(Solids.Block(1.3f, 1f, 0.7f, stone.Darker(0.15f)), new(0f, 0.3f, 0.2f));
        // Four columns stand at x -0.81, -0.27, 0.27 and 0.81 on the second step, whose top is
        // 0.32. They reach 0.32 + 1.06 = 1.38, slightly into the gold slab at 1.36, so no gap
        // shows.
        for (int i = 0; i < 4; i++)
            temple.Add(Solids.Drum(0.12f, 1.06f, stone.Lighter(), 0.1f, 14), new(-0.81f + i * 0.54f, 0.32f, -0.5f));
        return temple.Add(Solids.Block(2f, 0.18f, 1.4f, Paint.Gold), new(0f, 1.36f, 0f))
            .Add(new Mesh().Prism(0.7f, stone,
            [new(-0.95f, -0.65f), new(0.95f, -0.65f), new(0.95f, 0.65f), new(-0.95f, 0.65f)], 0.25f), new(0f, 1.54f, 0f))
            .Add(Forms.Ball(0.18f, 0.36f, Paint.Gold, Paint.Light), new(0f, 2.2f, 0f))
            .Add(Solids.Block(0.4f, 0.66f, 0.1f, Paint.Ink), new(0f, 0.32f, -0.14f));
    }
}
