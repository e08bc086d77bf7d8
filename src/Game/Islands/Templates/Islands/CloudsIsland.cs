/*
 * Builds the scenery of an island in the clouds, with six buildings, a ring of star poles and its
 * own sea and haze colours. Plan is handed to the base class as a method and calls the builders
 * below when it runs. Cloud is the shared piece: it rims the ground and serves as the foot or
 * trimming of the buildings, so a change to its shape shows all over the island. Builders work in
 * local coordinates, and the plan puts the finished meshes in a list, some with a second number.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Clouds")]
internal sealed class CloudsIsland() : IslandLayout(Plan)
{
    private static readonly Color puff = new(250, 252, 255), shadow = new(190, 214, 246);
    /// <summary>
    /// One arch is made for each entry, the first being the outermost. Rainbow takes its band count
    /// from this array, but the radius shrinks by 0.09 per band, so many more colours would use up
    /// the space inside.
    /// </summary>
    private static readonly Color[] rainbow = [Paint.Red, Paint.Orange, Paint.Yellow, Paint.Grass, Paint.Sky, Paint.Purple];

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(shadow, shadow.Lighter(), puff).Rim(Cloud(0.5f), 15)
            .Add(Land.Path(Paint.Sky.Lighter(), new(0f, -3.5f), new(-0.15f, 0f), new(0f, 3f)), default),
        Feast = new Mesh().Rim(StarPole(Paint.Yellow), 12).Rim(StarPole(Paint.Pink), 12, 0.5f),
        Buildings =
        [
            new(Kites()), new(WeatherVane()), new(Balloon()), new(Rainbow()), new(Airship(), -12f), new(CloudHouse())
        ],
        Life = ["balloon", "dove", "eagle"],
        Sea = new(110, 180, 250),
        Shallows = new(214, 240, 255),
        Haze = new(240, 248, 255),
        Shade = new(190, 200, 245)
    };

    /// <summary>
    /// The side lobes and their offsets are fractions of size, so the shape is the same at any
    /// scale. With size 0.5 the lobes sit at x 0.4 and -0.4 with radii 0.35 and 0.3, which makes
    /// the cloud slightly lopsided.
    /// </summary>
    private static Mesh Cloud(float size) => Forms.Ball(size, size * 0.9f, shadow, puff)
        .Add(Forms.Ball(size * 0.7f, size * 0.7f, shadow, puff), new(size * 0.8f, 0f, 0f))
        .Add(Forms.Ball(size * 0.6f, size * 0.6f, shadow, puff), new(-size * 0.8f, 0f, 0f));

    private static Mesh StarPole(Color color) => Forms.Pole(0.02f, 0.5f, Paint.White)
        .Add(Solids.Star(0.16f, 0.06f, color), new(0f, 0.62f, 0f));

    /// <summary>
    /// The lower tip of the kite is the origin, and the tail balls hang below it at negative y. The
    /// inner diamond is the outer one halved about the point (0, 0.4), and it is moved forward by
    /// 0.01 so that the two faces do not coincide.
    /// </summary>
    private static Mesh Kite(Color one, Color other) =>
        Solids.Slab(0.03f, one, new(-0.28f, 0.4f), new(0f, 0f), new(0.28f, 0.4f), new(0f, 0.66f))
            .Add(Solids.Slab(0.04f, other, new(-0.14f, 0.4f), new(0f, 0.2f), new(0.14f, 0.4f), new(0f, 0.53f)),
            new(0f, 0f, -0.01f))
        .Add(Forms.Ball(0.05f, 0.07f, other), new(0.06f, -0.1f, 0f)).Add(Forms.Ball(0.05f, 0.07f, one), new(-0.02f, -0.22f, 0f))
        .Add(Forms.Ball(0.05f, 0.07f, other), new(0.05f, -0.34f, 0f));

    /// <summary>
    /// Each string ends 0.1 above the origin of its kite, for example at y 1.1 for the kite placed
    /// at y 1, so the end is hidden within the diamond. Move a string and its kite together.
    /// </summary>
    private static Mesh Kites() => Cloud(0.3f)
        .Add(Solids.Stick(new(0f, 0.2f, 0f), new(-0.5f, 1.1f, 0f), 0.01f, Paint.Slate), default)
        .Add(Solids.Stick(new(0f, 0.2f, 0f), new(0.45f, 1.5f, 0f), 0.01f, Paint.Slate), default)
        .Add(Kite(Paint.Red, Paint.Yellow), new(-0.5f, 1f, 0f), new(0f, 0f, 16f))
        .Add(Kite(Paint.Teal, Paint.Pink), new(0.45f, 1.4f, 0f), new(0f, 0f, -14f));

    private static Mesh WeatherVane() => Cloud(0.36f).Add(Forms.Pole(0.05f, 1.6f, Paint.Slate), default)
        .Add(Solids.Stick(new(-0.5f, 1.3f, 0f), new(0.5f, 1.3f, 0f), 0.035f, Paint.Gold), default)
        .Add(Solids.Slab(0.05f, Paint.Red, new(0f, -0.13f), new(0.26f, 0f), new(0f, 0.13f)), new(0.46f, 1.3f, 0f))
        .Add(Solids.Slab(0.05f, Paint.Red, new(0f, -0.12f), new(0.24f, -0.12f), new(0.3f, 0.12f), new(0.06f, 0.12f)),
        new(-0.72f, 1.3f, 0f)).Add(Forms.Ball(0.12f, 0.2f, Paint.Gold, Paint.Light), new(0f, 1.56f, 0f))
            .Add(Solids.Slab(0.05f, Paint.Gold, new(-0.14f, 0f), new(0.16f, 0.04f), new(0.22f, 0.3f), new(-0.1f, 0.24f)),
            new(0f, 1.7f, 0f));

    private static Mesh Balloon()
    {
        Mesh balloon = new();
        // Ten tall balls on a circle of radius 0.3 overlap into one ribbed envelope, since each is
        // wider than the gap to its neighbour. Keep the count even: with an odd one, the first and
        // last ribs would share a colour where they meet.
        for (int i = 0; i < 10; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 10f);
            balloon.Add(Forms.Ball(0.32f, 1.1f, i % 2 == 0 ? Paint.Red : Paint.Yellow, null, 10),
                new(cos * 0.3f, 0.9f, sin * 0.3f));
        }

        // Four ropes spread from 0.18 at the basket to 0.28 at the envelope. They start at y 0.46,
        // inside the basket's rim, and end at 1.1, inside the balls that begin at 0.9.
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            balloon.Add(Solids.Stick(new(x * 0.18f, 0.46f, z * 0.18f), new(x * 0.28f, 1.1f, z * 0.28f), 0.015f,
                Paint.DarkWood), default);
        return balloon.Add(Solids.Block(0.5f, 0.34f, 0.5f, Paint.Wood, 0.06f), new(0f, 0.14f, 0f))
            .Add(Solids.Block(0.56f, 0.07f, 0.56f, Paint.PaleWood), new(0f, 0.44f, 0f)).Add(Cloud(0.18f), new(-0.4f, 0f, -0.3f))
            .Add(Cloud(0.16f), new(0.4f, 0f, -0.3f));
    }

    private static Mesh Rainbow()
    {
        const int PARTS = 14;
        Mesh arch = new();
        for (int band = 0; band < rainbow.Length; band++)
        {
            float radius = 0.95f - band * 0.09f;
            // A line of 14 parts needs 15 points, so the loop below runs up to and including
            // PARTS. Angles go from 0 to half a turn: i = 0 is the right foot, i = 7 the top at
            // radius + 0.1, and i = 14 the left foot.
            var points = new Vector3[PARTS + 1];
            for (int i = 0; i <= PARTS; i++)
            {
                (float sin, float cos) = MathF.SinCos(i * MathF.PI / PARTS);
                points[i] = new Vector3(cos * radius, sin * radius + 0.1f, 0f);
            }

            arch.Add(Solids.Rail(0.05f, rainbow[band], points), default);
        }

        // The bands have radii from 0.95 down to 0.5, whose middle is about 0.72, so the clouds
        // sit centred on the feet and cover them.
        return arch.Add(Cloud(0.26f), new(-0.72f, 0f, 0f)).Add(Cloud(0.26f), new(0.72f, 0f, 0f));
    }

    /// <summary>
    /// The capsules are turned by 90 degrees about z to lie along x, then lifted as a whole. The
    /// white one is 0.01 wider but far shorter, so it shows only as a band round the middle. Two
    /// poles rise from the cloud to 0.6, just into the cabin, whose floor is at 0.56.
    /// </summary>
    private static Mesh Airship() => new Mesh()
        .Add(new Mesh().Add(new Mesh().Capsule(0.5f, 0.9f, Paint.Teal), default, new(0f, 0f, 90f)), new(0f, 1.4f, 0f))
        .Add(new Mesh().Add(new Mesh().Capsule(0.51f, 0.2f, Paint.White), default, new(0f, 0f, 90f)), new(0f, 1.4f, 0f))
        .Add(Solids.Block(0.9f, 0.3f, 0.4f, Paint.Wood, 0.1f), new(0f, 0.56f, 0f))
        .Add(Houses.Window(0.14f, 0.12f), new(-0.24f, 0.64f, -0.2f)).Add(Houses.Window(0.14f, 0.12f), new(0f, 0.64f, -0.2f))
        .Add(Houses.Window(0.14f, 0.12f), new(0.24f, 0.64f, -0.2f))
        .Add(Solids.Slab(0.06f, Paint.Red, new(0f, 0f), new(0.4f, 0.3f), new(0.4f, -0.3f)), new(0.8f, 1.4f, 0f))
        .Add(Solids.Block(0.4f, 0.06f, 0.8f, Paint.Red), new(0.95f, 1.37f, 0f))
        .Add(Forms.Pole(0.05f, 0.6f, Paint.Slate), new(-0.3f, 0f, 0f))
        .Add(Forms.Pole(0.05f, 0.6f, Paint.Slate), new(0.3f, 0f, 0f)).Add(Cloud(0.3f), new(0f, 0f, 0f));

    private static Mesh CloudHouse() => Cloud(0.62f)
        .Add(Houses.House(1.2f, 0.8f, 0.8f, Paint.White, Paint.Sky, 0.6f), new(0f, 0.44f, 0f))
        .Add(Houses.Tower(0.26f, 1.2f, Paint.White, Paint.Pink, 0.6f), new(0.66f, 0.4f, 0f))
        .Add(Houses.Door(Paint.Purple, 0.28f, 0.5f), new(-0.1f, 0.46f, -0.42f))
        .Add(Houses.Window(0.22f, 0.22f, Paint.Gold, Paint.Light), new(0.28f, 0.76f, -0.42f))
        .Add(Cloud(0.26f), new(-0.5f, 0.2f, -0.55f)).Add(Cloud(0.26f), new(0.5f, 0.2f, -0.55f))
        .Add(Solids.Star(0.14f, 0.05f, Paint.Yellow), new(-0.1f, 1.5f, -0.46f));
}
