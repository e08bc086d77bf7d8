/*
 * Describes a savanna island as one IslandPlan, with dry ground, animals' names, warm light
 * colours and a set of huts, towers and a vehicle. The constructor passes Plan on as a method, and
 * running it builds the meshes through static helpers. Tuft and Drum serve both as rim decoration
 * and as details in larger models, while Elephant exists only to be placed in WaterHole. Three
 * read-only colours tie the ground, plants and roofs together, so changing one recolours several
 * models.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Savanna")]
internal sealed class SavannaIsland() : IslandLayout(Plan)
{
    private static readonly Color grass = new(226, 200, 96), thatch = new(222, 170, 90), earth = new(206, 132, 84);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Sand, earth, grass)
            .Add(Land.Path(earth.Lighter(), new(0f, -3.6f), new(-0.15f, 0f), new(0f, 3f)), default)
            .Edge(Acacia(1.7f), 306f).Edge(Acacia(1.4f), 56f).Edge(Plants.Rock(0.8f, earth), 106f).Edge(Tuft(), 252f)
            .Edge(Tuft(), 232f).Edge(Tuft(), 128f),
        Feast = new Mesh().Rim(Plants.Flower(Paint.Red, 0.4f), 14).Rim(Tuft(), 14, 0.5f).Rim(Drum(), 7, 0.25f),
        Buildings =
        [
            new(WaterHole()), new(Baobab()), new(RoundHuts()), new(Lookout()), new(Jeep(), 16f),
            new(SafariLodge(), -6f)
        ],
        Life = ["hippo", "eagle", "crocodile"],
        Shallows = new(120, 220, 180),
        Haze = new(255, 232, 190),
        Sun = new(255, 216, 150)
    };

    /// <summary>
    /// Trunk and branches scale with the height, but the crown keeps its size. For 1.7 the trunk
    /// ends at 1.02, the branches leave it at 0.85, below its top, and their tips at 1.36 lie
    /// inside the lower crown, which starts at about 1.29.
    /// </summary>
    private static Mesh Acacia(float height) => Forms.Pole(0.08f, height * 0.6f, Paint.DarkWood, 0.05f)
        .Add(Solids.Stick(new(0f, height * 0.5f, 0f), new(0.3f, height * 0.8f, 0f), 0.04f, Paint.DarkWood), default)
        .Add(Solids.Stick(new(0f, height * 0.5f, 0f), new(-0.3f, height * 0.8f, 0f), 0.04f, Paint.DarkWood), default)
        .Add(Forms.Ball(0.62f, 0.3f, Paint.Leaf, Paint.Grass), new(0f, height * 0.76f, 0f))
        .Add(Forms.Ball(0.42f, 0.24f, Paint.Leaf, Paint.Grass), new(0.3f, height * 0.9f, 0f));

    private static Mesh Tuft() => Solids.Stick(default, new(-0.1f, 0.34f, 0f), 0.025f, thatch)
        .Add(Solids.Stick(default, new(0.1f, 0.36f, 0f), 0.025f, grass.Darker()), default)
        .Add(Solids.Stick(default, new(0f, 0.42f, 0.06f), 0.025f, thatch), default);

    private static Mesh Drum() => new Mesh()
        .Lathe(14, (0.12f, 0f, Paint.Red), (0.17f, 0.28f, Paint.Orange), (0f, 0.28f, Paint.Cream));

    /// <summary>
    /// The profile rises to a bank at 0.08 and falls to water at 0.03, so the pool lies below its
    /// edge. The elephant is placed at 0.02, with its feet just under the surface. The default
    /// rotation is written out only to reach the scale argument.
    /// </summary>
    private static Mesh WaterHole() => new Mesh()
        .Lathe(24, (0.98f, 0f, earth), (0.9f, 0.08f, earth.Lighter()), (0.74f, 0.08f, earth.Lighter()),
        (0.68f, 0.03f, Paint.Water), (0f, 0.03f, Paint.Water)).Add(Tuft(), new(-0.75f, 0f, 0.3f), default, 1.3f)
            .Add(Tuft(), new(0.7f, 0f, 0.35f), default, 1.2f)
        .Add(Elephant(), new(0.1f, 0.02f, 0.45f), new(0f, 24f, 0f));

    private static Mesh Elephant()
    {
        Color hide = new(160, 168, 190);
        // The animal is built around the centre of its body, so some heights here are negative.
        Mesh elephant = new Mesh().Add(new Mesh().Capsule(0.3f, 0.3f, hide), default, new(0f, 0f, 90f))
            .Add(Forms.Ball(0.26f, 0.46f, hide), new(-0.5f, -0.1f, 0f))
            .Add(Solids.Rail(0.07f, hide, new(-0.7f, 0.1f, 0f), new(-0.84f, -0.1f, 0f), new(-0.8f, -0.32f, 0f)), default)
            .Add(new Mesh().Add(Forms.Ball(0.2f, 0.08f, hide.Darker(0.1f), hide), default, new(80f, 0f, 0f)),
            new(-0.42f, 0.16f, -0.28f)).Add(Forms.Ball(0.03f, 0.06f, Paint.Ink), new(-0.66f, 0.14f, -0.14f));
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            elephant.Add(Solids.Drum(0.1f, 0.36f, hide.Darker(0.1f), -1f, 10), new(x * 0.24f, -0.48f, z * 0.16f));
        // The leg bottoms are at -0.48, so this lift puts the feet at 0 and callers can place the
        // animal by its feet.
        return new Mesh().Add(elephant, new(0f, 0.48f, 0f));
    }

    private static Mesh Baobab()
    {
        Mesh tree = new Mesh()
            .Lathe(16, (0.5f, 0f, Paint.Wood), (0.4f, 0.3f, Paint.Wood), (0.42f, 0.9f, Paint.Wood.Lighter(0.15f)),
            (0.2f, 1.3f, Paint.Wood));
        // The branches start at 1.1, inside the trunk that ends at 1.3, and end at 1.6, inside
        // leaf balls that start at 1.48, so both joints stay hidden.
        foreach ((float x, float z) in ((float, float)[])[(-0.6f, 0.1f), (0.6f, 0f), (0.1f, 0.5f), (-0.2f, -0.4f)])
            tree.Add(Solids.Stick(new(0f, 1.1f, 0f), new(x, 1.6f, z), 0.08f, Paint.Wood), default)
                .Add(Forms.Ball(0.36f, 0.36f, Paint.Leaf, Paint.Grass), new(x, 1.48f, z));
        return tree.Add(Solids.Slab(0.06f, Paint.DarkWood, new(-0.14f, 0f), new(0.14f, 0f), new(0.1f, 0.34f),
            new(-0.1f, 0.34f)), new(0f, 0.02f, -0.46f));
    }

    private static Mesh RoundHuts()
    {
        // The roof profile starts on the axis and runs out to 0.58 before rising, which closes its
        // underside. The eaves overhang the 0.4 wall by 0.18, and the red band is 0.005 wider than
        // the wall so that it shows.
        Mesh hut = Solids.Drum(0.4f, 0.5f, Paint.Cream)
            .Add(new Mesh().Lathe(16, (0f, 0f, thatch.Darker()), (0.58f, 0f, thatch.Darker()), (0.3f, 0.34f, thatch),
            (0f, 0.62f, thatch.Lighter())), new(0f, 0.46f, 0f)).Add(Solids.Drum(0.405f, 0.08f, Paint.Red), new(0f, 0.3f, 0f))
                .Add(Houses.Door(Paint.DarkWood, 0.2f, 0.36f), new(0f, 0f, -0.39f));
        // One hut mesh is used twice at different scales. It is 0.46 + 0.62 = 1.08 tall, which
        // gives about 1.24 and 0.97.
        return new Mesh().Add(hut, new(-0.4f, 0f, 0.2f), default, 1.15f).Add(hut, new(0.55f, 0f, 0.1f), new(0f, -14f, 0f), 0.9f)
            .Add(Drum(), new(0f, 0f, -0.5f), default, 1.2f);
    }

    private static Mesh Lookout()
    {
        Mesh tower = new();
        // The legs lean in from 0.5 to 0.36 over a height of 2. At the platform, 1.2 up, they are
        // about 0.42 from the centre, still under its half width of 0.5.
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            tower.Add(Solids.Stick(new(x * 0.5f, 0f, z * 0.5f), new(x * 0.36f, 2f, z * 0.36f), 0.05f, Paint.Wood), default);
        return tower.Add(Solids.Block(1f, 0.08f, 1f, Paint.PaleWood), new(0f, 1.2f, 0f))
            .Add(Solids.Rail(0.03f, Paint.Wood, new(-0.45f, 1.55f, -0.45f), new(0.45f, 1.55f, -0.45f),
            new(0.45f, 1.55f, 0.45f)), default).Add(Houses.Hip(0.9f, 0.5f, 0.9f, thatch), new(0f, 1.94f, 0f))
            .Add(Solids.Stick(new(-0.42f, 0.1f, -0.46f), new(0.42f, 1.1f, -0.42f), 0.03f, Paint.DarkWood), default)
            .Add(Solids.Stick(new(0.42f, 0.1f, -0.46f), new(-0.42f, 1.1f, -0.42f), 0.03f, Paint.DarkWood), default);
    }

    private static Mesh Jeep()
    {
        Mesh jeep = Solids.Block(1.5f, 0.36f, 0.76f, Paint.Leaf, 0.08f)
            .Add(Solids.Block(0.5f, 0.16f, 0.7f, Paint.Leaf.Lighter(0.15f), 0.06f), new(-0.5f, 0.34f, 0f))
            .Add(Solids.Block(0.05f, 0.3f, 0.66f, Paint.Glass, 0.02f), new(-0.22f, 0.34f, 0f), new(0f, 0f, -14f))
            .Add(Solids.Block(0.24f, 0.26f, 0.6f, Paint.Wood, 0.05f), new(0.1f, 0.32f, 0f))
            .Add(Solids.Block(0.24f, 0.26f, 0.6f, Paint.Wood, 0.05f), new(0.5f, 0.32f, 0f))
            .Add(Solids.Block(1f, 0.05f, 0.8f, Paint.Cream), new(0.26f, 0.94f, 0f));
        // The profile runs from -0.08 to 0.08 and closes on the axis at both ends, so the wheel is
        // centred on its own position and looks solid from either side. The 0.01 step carries the
        // pale hub.
        Mesh wheel = new Mesh()
            .Add(new Mesh().Lathe(18, (0f, -0.08f, Paint.Ink), (0.24f, -0.08f, Paint.Ink), (0.24f, 0.08f, Paint.Ink),
            (0.13f, 0.08f, Paint.Ink), (0.13f, 0.09f, Paint.Grey), (0f, 0.09f, Paint.White)), default, new(-90f, 0f, 0f));
        // The roof posts share the wheel loop but not the wheel positions. The front pair moves
        // back to -0.2, behind the bonnet, and the rear pair to 0.72, because the roof spans -0.24
        // to 0.76. Their tops, 0.36 + 0.6 = 0.96, end inside the roof at 0.94 to 0.99.
        foreach ((float x, float z) in ((float, float)[])[(-0.46f, -0.4f), (0.46f, -0.4f), (-0.46f, 0.4f), (0.46f, 0.4f)])
            jeep.Add(wheel, new(x, 0.02f, z))
                .Add(Forms.Pole(0.025f, 0.6f, Paint.Ink), new(x > 0f ? 0.72f : -0.2f, 0.36f, z * 0.84f));
        jeep.Add(Forms.Ball(0.07f, 0.13f, Paint.Light), new(-0.75f, 0.14f, -0.24f))
            .Add(Forms.Ball(0.07f, 0.13f, Paint.Light), new(-0.75f, 0.14f, 0.24f));
        // The body was built with its underside at 0, so the wheels reach down to -0.22. Lifting
        // the whole jeep by 0.24 brings them above the ground.
        return new Mesh().Add(jeep, new(0f, 0.24f, 0f));
    }

    /// <summary>
    /// The walls start at 0.22, slightly inside the 0.24 deck. Their front is at 0.15 - 0.45 =
    /// -0.3, so the door and windows sit at -0.32. The railing is two pieces with a gap from -0.3
    /// to 0.3, which leaves the 0.34 wide door reachable.
    /// </summary>
    private static Mesh SafariLodge() => Solids.Block(2f, 0.24f, 1.5f, Paint.PaleWood)
        .Add(Houses.Walls(1.5f, 0.8f, 0.9f, Paint.Cream), new(0f, 0.22f, 0.15f))
        .Add(Houses.Hip(1.9f, 0.9f, 1.3f, thatch, 0.25f), new(0f, 1f, 0.05f))
        .Add(Houses.Door(Paint.DarkWood, 0.34f, 0.58f), new(0f, 0.24f, -0.32f))
        .Add(Houses.Window(0.28f, 0.28f, Paint.DarkWood, Paint.Light), new(-0.5f, 0.56f, -0.32f))
        .Add(Houses.Window(0.28f, 0.28f, Paint.DarkWood, Paint.Light), new(0.5f, 0.56f, -0.32f))
        .Add(Forms.Pole(0.05f, 0.84f, Paint.DarkWood), new(-0.85f, 0.2f, -0.62f))
        .Add(Forms.Pole(0.05f, 0.84f, Paint.DarkWood), new(0.85f, 0.2f, -0.62f))
        .Add(Solids.Rail(0.03f, Paint.DarkWood, new(-0.9f, 0.5f, -0.66f), new(-0.3f, 0.5f, -0.66f)), default)
        .Add(Solids.Rail(0.03f, Paint.DarkWood, new(0.3f, 0.5f, -0.66f), new(0.9f, 0.5f, -0.66f)), default)
        .Add(Houses.Flag(0.4f, Paint.Red), new(0f, 1.95f, 0f));
}
