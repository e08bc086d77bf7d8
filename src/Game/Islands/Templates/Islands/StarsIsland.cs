/*
 * Describes a space-themed island as one IslandPlan, with cratered ground, glowing rim lights,
 * space buildings and its own sky, sea and light colours. The constructor passes Plan on as a
 * method, and running it builds the meshes through static helpers. Some helpers take a radius or
 * colour and work as reusable parts, such as Crater, Crystal, Beacon and Dish, while the others
 * are finished buildings. Three read-only colours are shared across the ground and the models.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Stars")]
internal sealed class StarsIsland() : IslandLayout(Plan)
{
    private static readonly Color moon = new(196, 190, 226), steel = new(226, 232, 246), neon = new(90, 240, 230);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(new(120, 112, 170), new(110, 96, 176), moon)
            .Add(Crater(0.5f), new(0.1f, 0f, 0.9f)).Add(Crater(0.34f), new(-0.2f, 0f, -1.1f))
            .Add(Crater(0.28f), new(0.2f, 0f, -2.6f))
            .Edge(Crystal(neon), 304f).Edge(Crystal(Paint.Pink), 56f).Edge(Crystal(Paint.Purple), 106f)
            .Edge(Plants.Rock(0.7f, moon), 250f),
        Feast = new Mesh().Rim(Beacon(neon), 12).Rim(Beacon(Paint.Pink), 12, 0.5f),
        Buildings =
        [
            new(Antenna()), new(MoonCar(), 18f), new(StarGarden()), new(Observatory()), new(Rocket()),
            new(SpacePort())
        ],
        Life = ["ufo", "comet", "octopus"],
        Sea = new(44, 40, 130),
        Shallows = new(140, 110, 240),
        Sky = new(40, 34, 110),
        Haze = new(120, 100, 210),
        Sun = new(240, 226, 255),
        Shade = new(150, 140, 226)
    };

    /// <summary>
    /// Only the radii scale, so small craters have the same 0.07 rim as large ones. The floor stays
    /// at 0.01, just above the ground, so the two surfaces do not coincide.
    /// </summary>
    private static Mesh Crater(float radius) => new Mesh()
        .Lathe(20, (radius, 0f, moon), (radius * 0.86f, 0.07f, moon.Lighter()), (radius * 0.7f, 0.05f, moon.Darker(0.1f)),
        (radius * 0.6f, 0.01f, moon.Darker()), (0f, 0.01f, moon.Darker()));

    private static Mesh Crystal(Color color)
    {
        // A spike is a shaft for 70 percent of the height and a pointed tip for the rest. The
        // shaft narrows to 0.9 at its top, so the tip's outline is the shaft's times 0.9, for
        // example 0.14 becomes 0.126 and 0.12 becomes 0.108. Change the outlines and the 0.9
        // together, or a step appears at the joint.
        Mesh Spike(float height) =>
            new Mesh().Prism(height * 0.7f, color,
                [new(0.14f, 0f), new(0.07f, 0.12f), new(-0.07f, 0.12f), new(-0.14f, 0f), new(-0.07f, -0.12f),
                    new(0.07f, -0.12f)], 0.9f)
            .Add(new Mesh().Prism(height * 0.3f, color.Lighter(0.5f),
            [new(0.126f, 0f), new(0.063f, 0.108f), new(-0.063f, 0.108f), new(-0.126f, 0f), new(-0.063f, -0.108f),
                new(0.063f, -0.108f)], 0f), new(0f, height * 0.7f, 0f));
        return Spike(1f).Add(Spike(0.7f), new(0.2f, 0f, 0.05f), new(0f, 20f, -22f))
            .Add(Spike(0.6f), new(-0.18f, 0f, 0f), new(0f, 50f, 24f));
    }

    private static Mesh Beacon(Color color) => Solids.Drum(0.08f, 0.1f, steel, -1f, 10)
        .Add(Forms.Ball(0.09f, 0.2f, color, Paint.White, 9), new(0f, 0.08f, 0f));

    /// <summary>
    /// The profile goes out along the back to the rim and returns along the inside, which gives the
    /// bowl two faces. The feed sits at 0.78 of the radius, just below the end of its 0.8 pole, so
    /// the two stay joined at other sizes.
    /// </summary>
    private static Mesh Dish(float radius) => new Mesh()
        .Lathe(22, (0.05f, 0f, steel), (radius * 0.7f, radius * 0.22f, steel), (radius, radius * 0.55f, Paint.White),
        (radius * 0.68f, radius * 0.28f, moon.Lighter()), (0f, radius * 0.08f, moon.Lighter()))
            .Add(Forms.Pole(0.02f, radius * 0.8f, Paint.Slate), default)
            .Add(Forms.Ball(0.06f, 0.12f, Paint.Red), new(0f, radius * 0.78f, 0f));

    private static Mesh Antenna() => Solids.Drum(0.5f, 0.16f, steel.Darker(0.1f))
        .Add(Solids.Drum(0.12f, 0.8f, steel), new(0f, 0.14f, 0f)).Add(Dish(0.62f), new(0f, 0.92f, 0f), new(-38f, 0f, 14f))
        .Add(Solids.Block(0.34f, 0.26f, 0.24f, Paint.Teal), new(0.4f, 0.1f, -0.3f));

    private static Mesh MoonCar()
    {
        Mesh car = Solids.Block(1.2f, 0.22f, 0.7f, steel, 0.08f)
            .Add(Houses.Dome(0.34f, 0.36f, Paint.Glass, Paint.White), new(-0.2f, 0.2f, 0f))
            .Add(Solids.Block(0.34f, 0.2f, 0.6f, Paint.Orange, 0.05f), new(0.4f, 0.2f, 0f))
            .Add(Forms.Pole(0.02f, 0.6f, Paint.Slate), new(0.46f, 0.3f, 0.2f))
            .Add(Forms.Ball(0.05f, 0.1f, Paint.Red), new(0.46f, 0.88f, 0.2f));
        Mesh wheel = new Mesh().Add(Solids.Drum(0.2f, 0.16f, Paint.Ink), default, new(-90f, 0f, 0f))
            .Add(Solids.Drum(0.1f, 0.18f, Paint.Orange), default, new(-90f, 0f, 0f));
        // A wheel extends 0.16 from its position towards negative z only. That is why the far
        // wheels use 0.5 and not 0.34: they then fill 0.5 to 0.34 and mirror the near ones, which
        // fill -0.34 to -0.5.
        foreach ((float x, float z) in ((float, float)[])[(-0.46f, -0.34f), (0f, -0.34f), (0.46f, -0.34f), (-0.46f, 0.5f),
            (0.46f, 0.5f)])
            car.Add(wheel, new(x, -0.02f, z));
        // The lift brings the wheels exactly to the ground: -0.02 - 0.2 + 0.22 = 0.
        return new Mesh().Add(car, new(0f, 0.22f, 0f));
    }

    private static Mesh StarGarden()
    {
        Mesh garden = Solids.Drum(0.95f, 0.16f, steel)
            .Add(Solids.Drum(0.86f, 0.05f, Paint.Purple.Darker()), new(0f, 0.14f, 0f));
        Color[] colors = [neon, Paint.Pink, Paint.Yellow];
        // A step of 2.4 radians is close to the golden angle, so successive flowers do not line up
        // in spokes.
        for (int i = 0; i < 9; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2.4f);
            // The square root spreads the flowers evenly over the area. The first is at the centre
            // and the last at about 0.71, inside the 0.86 bed. The remainder by 3 gives heights of
            // 0.4, 0.62 and 0.84, and it also picks the colour, so flowers of one colour share a
            // height.
            float away = 0.25f * MathF.Sqrt(i), height = 0.4f + i % 3 * 0.22f;
            garden.Add(Forms.Pole(0.025f, height, Paint.Teal), new(cos * away, 0.16f, sin * away))
                .Add(Solids.Star(0.15f, 0.06f, colors[i % 3]), new(cos * away, 0.26f + height, sin * away));
        }

        return garden;
    }

    /// <summary>
    /// The gold stick begins on the line of the steel one, shortly before its end, and is thicker,
    /// so it reads as the telescope's end piece. Move both together.
    /// </summary>
    private static Mesh Observatory() => Solids.Drum(0.72f, 0.62f, Paint.White)
        .Add(Solids.Drum(0.76f, 0.08f, neon), new(0f, 0.56f, 0f)).Add(Houses.Dome(0.7f, 0.66f, Paint.Blue), new(0f, 0.62f, 0f))
        .Add(Solids.Stick(new(0f, 0.95f, 0f), new(-0.3f, 1.62f, -0.66f), 0.14f, steel), default)
        .Add(Solids.Stick(new(-0.26f, 1.54f, -0.58f), new(-0.34f, 1.7f, -0.74f), 0.18f, Paint.Gold), default)
        .Add(Houses.Door(Paint.Blue, 0.26f, 0.44f), new(0.2f, 0f, -0.7f));

    private static Mesh Rocket()
    {
        Mesh rocket = new Mesh()
            .Lathe(24, (0.2f, 0f, Paint.Slate), (0.28f, 0.12f, Paint.Slate), (0.3f, 0.14f, Paint.White),
            (0.4f, 0.8f, Paint.White), (0.36f, 1.4f, Paint.White), (0.35f, 1.42f, Paint.Red), (0.2f, 1.84f, Paint.Red),
                (0f, 2.1f, Paint.Red));
        // The fin is pushed out to 0.28 in an inner mesh before it is turned, so it circles the
        // rocket's axis. The added 45 degrees puts fins on the diagonals and keeps the front clear
        // for the round window.
        for (int i = 0; i < 4; i++)
            rocket.Add(new Mesh()
                .Add(Solids.Slab(0.07f, Paint.Red, new(0f, 0.1f), new(0.4f, -0.16f), new(0.4f, 0.14f), new(0f, 0.7f)),
                new(0.28f, 0.08f, 0f)), default, new(0f, i * 90f + 45f, 0f));
        return Solids.Drum(0.9f, 0.14f, steel.Darker(0.15f)).Add(rocket, new(0f, 0.32f, 0f))
            .Add(new Mesh().Add(Solids.Drum(0.16f, 0.06f, Paint.Gold), default, new(-90f, 0f, 0f)), new(0f, 1.4f, -0.36f))
            .Add(new Mesh().Add(Solids.Drum(0.11f, 0.08f, Paint.Glass), default, new(-90f, 0f, 0f)), new(0f, 1.4f, -0.36f));
    }

    private static Mesh SpacePort()
    {
        Mesh port = Solids.Drum(1f, 0.2f, steel).Add(Solids.Drum(0.3f, 1.4f, Paint.White, 0.22f), new(0f, 0.18f, 0f))
            .Add(new Mesh().Lathe(26, (0.3f, 0f, steel), (0.86f, 0.16f, Paint.White), (0.9f, 0.26f, neon),
            (0.84f, 0.34f, Paint.White), (0f, 0.42f, Paint.White)), new(0f, 1.4f, 0f))
                .Add(Houses.Dome(0.42f, 0.36f, Paint.Glass, Paint.White), new(0f, 1.8f, 0f));
        // The five side drums and their domes share count, radius and start, so they line up. The
        // domes sit at 0.16 + 0.5 = 0.66, the top of the drums.
        return port.Around(Forms.Ball(0.08f, 0.12f, Paint.Yellow, Paint.Light, 8), 10, 0.88f, 1.6f)
            .Around(Solids.Drum(0.2f, 0.5f, Paint.Purple.Lighter()), 5, 0.66f, 0.16f, start: 0.5f)
            .Around(Houses.Dome(0.2f, 0.18f, Paint.Pink), 5, 0.66f, 0.66f, start: 0.5f)
            .Add(Houses.Door(Paint.Blue, 0.26f, 0.46f), new(0f, 0.18f, -0.3f))
            .Add(Forms.Pole(0.03f, 0.6f, Paint.Slate), new(0f, 2.1f, 0f))
            .Add(Forms.Ball(0.08f, 0.16f, Paint.Red), new(0f, 2.64f, 0f));
    }
}
