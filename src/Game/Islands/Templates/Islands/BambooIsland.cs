/*
 * Builds the six-building island of bamboo and blossom trees and gives it to the base class as one
 * function, `Plan`. The base class runs that function lazily, on a worker thread when `Prepare`
 * comes first, so everything here works from constants and static colours and touches no scene
 * object. `Plan` calls one function per building, and these share the small parts `Lantern` and
 * `Eaves`. `Add` changes the mesh on which it is called, which is why the loops ignore its result
 * and every helper starts from a new mesh. Fronts of buildings, such as doors and windows, are at
 * negative z.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Bamboo")]
internal sealed class BambooIsland() : IslandLayout(Plan)
{
    private static readonly Color blossom = new(255, 176, 204), lacquer = new(214, 62, 54), tile = new(70, 84, 116);

    /// <summary>
    /// The order of the buildings is their number and selects their place: with six, the base class
    /// puts the bell tower and the pagoda at z = 2.1, behind the others. The number of buildings
    /// must stay a key of its table of places, or the lookup throws. `Haze` replaces the value from
    /// the constructor of `IslandPlan`, while `Shade` keeps it.
    /// </summary>
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Stone, Paint.Leaf.Darker(), new(140, 206, 120))
            .Add(Land.Path(Paint.Stone.Lighter(), new(0f, -3.6f), new(0.2f, -1.6f), new(-0.2f, 0.4f), new(0f, 3f)), default)
            .Edge(Bamboo(), 300f).Edge(Bamboo(), 318f).Edge(Plants.Tree(blossom), 58f).Edge(Plants.Tree(blossom, 0.9f), 106f)
            .Edge(Plants.Rock(0.6f), 250f),
        Feast = new Mesh().Rim(Lantern(0.6f), 14).Rim(Plants.Flower(blossom, 0.26f), 14, 0.5f),
        Buildings =
        [
            new(Lanterns()), new(KoiPond()), new(RedBridge(), 8f), new(TeaHouse(), -8f), new(BellTower()),
            new(Pagoda())
        ],
        Life = ["swan", "koi", "butterfly"],
        Sea = new(24, 130, 190),
        Shallows = new(110, 222, 200),
        Haze = new(255, 226, 230)
    };

    private static Mesh Bamboo()
    {
        Mesh grove = new();
        foreach ((float x, float z, float height) in ((float, float, float)[])[(0f, 0f, 1.9f), (0.16f, 0.1f, 1.6f),
            (-0.14f, 0.12f, 2.1f), (0.05f, -0.16f, 1.4f)])
        {
            // Segments of 0.29 at steps of 0.3 leave gaps of 0.01, which look like the joints of
            // the stalk. The last segment may pass the height: a stalk of 1.9 gets seven, and the
            // last goes from 1.8 to 2.09.
            for (float at = 0f; at < height; at += 0.3f)
                grove.Add(Solids.Drum(0.05f, 0.29f, Paint.Grass, -1f, 8), new(x, at, z));
            // The leaves begin 0.1 below the height and so cover the end of the stalk: for 1.9
            // they go from 1.8 to 2.1.
            grove.Add(Forms.Ball(0.26f, 0.3f, Paint.Leaf, Paint.Grass, 8), new(x, height - 0.1f, z));
        }

        return grove;
    }

    /// <summary>
    /// The height is that of the pole; the lamp and its cap reach 0.21 above it. With a tiny height
    /// the pole vanishes in the lamp, so the same mesh also serves as a hanging lantern.
    /// </summary>
    private static Mesh Lantern(float height) => Forms.Pole(0.025f, height, Paint.DarkWood)
        .Add(Forms.Ball(0.14f, 0.26f, lacquer, Paint.Orange, 12), new(0f, height - 0.08f, 0f))
        .Add(Solids.Drum(0.07f, 0.05f, Paint.Gold), new(0f, height + 0.16f, 0f));

    /// <summary>A roof whose eaves turn up.</summary>
    private static Mesh Eaves(float width, float depth, float height, Color color)
    {
        float x = width / 2f, z = depth / 2f;
        // The two values of 0.66 belong together: the lower part narrows to 0.66 of its outline,
        // and the upper part is scaled by 0.66 to continue from there. A roof 1.8 wide has its
        // seam at about 1.19; changing only one value leaves a step.
        Mesh roof = new Mesh().Prism(height * 0.45f, color, [new(-x, -z), new(x, -z), new(x, z), new(-x, z)], 0.66f)
            .Add(new Mesh().Prism(height * 0.55f, color.Lighter(0.1f), [new(-x, -z), new(x, -z), new(x, z), new(-x, z)], 0.3f),
            new(0f, height * 0.45f, 0f), default, 0.66f);
        // The sides of the roof are straight, so these gold tips at the four corners alone give
        // the upward turn.
        foreach ((int side, int end) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            roof.Add(Forms.Ball(0.06f, 0.2f, Paint.Gold, segments: 7), new(side * x, -0.02f, end * z));
        return roof;
    }

    /// <summary>
    /// The beam at 1.3 meets the caps of the two tall lanterns, which end at 1.31. The small one is
    /// placed at 0.94 so that its cap ends at 1.25, just under the beam.
    /// </summary>
    private static Mesh Lanterns() => Solids.Block(1.3f, 0.08f, 0.7f, Paint.Stone).Add(Lantern(1.1f), new(-0.5f, 0f, 0f))
        .Add(Lantern(1.1f), new(0.5f, 0f, 0f))
        .Add(Solids.Stick(new(-0.5f, 1.3f, 0f), new(0.5f, 1.3f, 0f), 0.03f, Paint.DarkWood), default)
        .Add(Lantern(0.1f), new(0f, 0.94f, 0f))
        .Add(Solids.Block(0.3f, 0.3f, 0.3f, Paint.Stone.Lighter()), new(0f, 0.06f, -0.05f))
        .Add(Eaves(0.6f, 0.6f, 0.26f, Paint.Stone.Darker(0.1f)), new(0f, 0.36f, -0.05f));

    /// <summary>
    /// The profile runs from the outer edge to radius 0, which closes the surface, and its water
    /// lies at 0.05, below the rim at 0.12. Each fish is laid flat in an inner mesh first, then
    /// moved to its place just above the water.
    /// </summary>
    private static Mesh KoiPond() => new Mesh()
        .Lathe(24, (0.95f, 0f, Paint.Stone), (0.92f, 0.12f, Paint.Stone.Lighter()), (0.78f, 0.12f, Paint.Stone.Lighter()),
        (0.74f, 0.05f, Paint.Water), (0f, 0.05f, Paint.Water)).Around(Plants.Rock(0.26f), 11, 0.86f, 0.04f)
        .Add(new Mesh().Add(new Mesh().Capsule(0.07f, 0.24f, Paint.Orange), default, new(90f, 40f, 0f)),
        new(-0.2f, 0.06f, -0.1f))
            .Add(new Mesh().Add(new Mesh().Capsule(0.07f, 0.24f, Paint.White), default, new(90f, -50f, 0f)),
            new(0.25f, 0.06f, 0.05f))
        .Add(Land.Patch(0.17f, Paint.Leaf, 0.02f, 10), new(0.05f, 0.05f, 0.4f))
        .Add(Plants.Flower(blossom, 0.03f), new(0.05f, 0.07f, 0.4f)).Add(Plants.Tree(blossom, 0.9f), new(0.75f, 0.1f, 0.5f));

    private static Mesh RedBridge()
    {
        Mesh bridge = new Mesh().Lathe(20, (0.8f, 0f, Paint.Water), (0.76f, 0.04f, Paint.Water), (0f, 0.04f, Paint.Water));
        for (int i = 0; i < 11; i++)
        {
            // Here t goes from -0.5 to 0.5, so the deck rises from 0.12 at the ends to 0.62 in the
            // middle. The planks are 0.19 wide, which is also their distance (1.9 / 10), and tilt
            // by up to 32 degrees.
            float t = i / 10f - 0.5f, height = 0.62f - t * t * 2f;
            bridge.Add(Solids.Block(0.19f, 0.07f, 0.66f, i % 2 == 0 ? lacquer : lacquer.Lighter(0.15f)),
                new(t * 1.9f, height, 0f), new(0f, 0f, -t * 64f));
            // Only the six planks with an even number carry a pair of posts, and only the front
            // post gets a gold knob.
            if (i % 2 == 0)
                bridge.Add(Forms.Pole(0.035f, 0.34f, lacquer), new(t * 1.9f, height, -0.3f))
                    .Add(Forms.Pole(0.035f, 0.34f, lacquer), new(t * 1.9f, height, 0.3f))
                    .Add(Forms.Ball(0.05f, 0.09f, Paint.Gold, segments: 7), new(t * 1.9f, height + 0.32f, -0.3f));
        }

        return bridge;
    }

    /// <summary>
    /// Parts overlap slightly to leave no gaps: the room starts at 0.15 on a floor 0.16 high. The
    /// white panel stands out from the wall and the dark bar is 0.02 thicker than the panel, so
    /// their surfaces don't coincide and flicker.
    /// </summary>
    private static Mesh TeaHouse() => Solids.Block(1.7f, 0.16f, 1.3f, Paint.Wood)
        .Add(Solids.Block(1.2f, 0.72f, 0.86f, Paint.Cream), new(0f, 0.15f, 0.05f))
        .Add(Eaves(1.8f, 1.4f, 0.62f, tile), new(0f, 0.88f, 0f))
        .Add(Forms.Pole(0.05f, 0.76f, lacquer), new(-0.72f, 0.14f, -0.52f))
        .Add(Forms.Pole(0.05f, 0.76f, lacquer), new(0.72f, 0.14f, -0.52f))
        .Add(Solids.Block(0.5f, 0.56f, 0.06f, Paint.White), new(0f, 0.15f, -0.4f))
        .Add(Solids.Block(0.04f, 0.56f, 0.08f, Paint.DarkWood), new(0f, 0.15f, -0.4f))
        .Add(Lantern(0.05f), new(-0.5f, 0.62f, -0.58f)).Add(Lantern(0.05f), new(0.5f, 0.62f, -0.58f));

    private static Mesh BellTower()
    {
        Mesh tower = Solids.Block(1.2f, 0.2f, 1.2f, Paint.Stone);
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            tower.Add(Forms.Pole(0.07f, 1.3f, lacquer), new(x * 0.42f, 0.18f, z * 0.42f));
        // The widest radius, 0.26, fits between the posts, whose centres are 0.42 from the middle
        // on both axes.
        Mesh bell = new Mesh()
            .Lathe(18, (0.26f, 0f, Paint.Gold), (0.22f, 0.1f, Paint.Gold), (0.19f, 0.38f, Paint.Gold.Lighter()),
            (0f, 0.48f, Paint.Gold));
        return tower.Add(bell, new(0f, 0.84f, 0f)).Add(Solids.Block(1f, 0.1f, 1f, lacquer), new(0f, 1.42f, 0f))
            .Add(Eaves(1.5f, 1.5f, 0.6f, tile), new(0f, 1.5f, 0f)).Add(Forms.Ball(0.09f, 0.2f, Paint.Gold), new(0f, 2f, 0f));
    }

    private static Mesh Pagoda()
    {
        Mesh pagoda = Solids.Block(1.7f, 0.18f, 1.5f, Paint.Stone);
        for (int i = 0; i < 4; i++)
        {
            // Widths are 1.1, 0.9, 0.7 and 0.5, and the floors start at 0.16, 0.78, 1.4 and 2.02.
            // The window uses -0.45 of the width because the depth is 0.9 of it, which puts the
            // window on the front wall of each floor.
            float width = 1.1f - i * 0.2f, foot = 0.16f + i * 0.62f;
            pagoda.Add(Solids.Block(width, 0.44f, width * 0.9f, i % 2 == 0 ? Paint.Cream : lacquer.Lighter(0.2f)),
                new(0f, foot, 0f)).Add(Eaves(width + 0.6f, width * 0.9f + 0.6f, 0.26f, tile), new(0f, foot + 0.4f, 0f))
                .Add(Houses.Window(0.2f, 0.2f, lacquer, Paint.Light), new(0f, foot + 0.1f, -width * 0.45f));
        }

        // This height is fixed and fits four floors; another number of floors needs another value.
        return pagoda.Add(Houses.Spire(0.1f, 0.6f, Paint.Gold), new(0f, 2.74f, 0f));
    }
}
