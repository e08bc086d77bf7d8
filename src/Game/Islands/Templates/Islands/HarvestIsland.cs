/*
 * Builds the harvest island's look as one IslandPlan, assembled from coloured meshes in code. The
 * class hands the Plan method itself to IslandLayout, and Plan calls the private builders for
 * ground, feast rim and buildings. Small builders are reused inside larger ones: Pumpkin and Wheat
 * dress the rim, the scarecrow and the stall, while Wheel serves both cart and tractor. Add
 * changes the mesh it is called on and can be chained, which is why the loops drop its result.
 * Fronts face -z, so doors, faces and goods have negative z.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Harvest")]
internal sealed class HarvestIsland() : IslandLayout(Plan)
{
    /// <summary>
    /// Changing stubble recolours the ground, the wheat stalks and the hay bales together, so check
    /// all three.
    /// </summary>
    private static readonly Color stubble = new(236, 196, 96), pumpkin = new(255, 136, 40);

    /// <summary>
    /// The two Furrows fields are centred at x -1.5 and 1.5 with rows reaching 0.75 to each side,
    /// so they cover -2.25 to -0.75 and 0.75 to 2.25. That leaves the middle free for the path
    /// along x = 0.
    /// </summary>
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Sand, Paint.Soil, stubble)
            .Add(Furrows(), new(-1.5f, 0f, -1f)).Add(Furrows(), new(1.5f, 0f, -1.2f))
            .Add(Land.Path(Paint.Cream, new(0f, -3.6f), new(0f, 3f)), default)
            .Edge(Plants.Tree(Paint.Orange), 304f).Edge(Plants.Tree(Paint.Red), 326f)
            .Edge(Plants.Tree(Paint.Yellow.Darker(0.1f)), 54f).Edge(Wheat(), 106f).Edge(Wheat(), 252f),
        Feast = new Mesh().Rim(Pumpkin(0.24f), 10).Rim(Wheat(), 10, 0.5f).Rim(Plants.Flower(Paint.Yellow, 0.5f), 10, 0.25f),
        Buildings =
        [
            new(Scarecrow()), new(Pumpkins()), new(HayCart(), 14f), new(Tractor(), -16f), new(Silo()),
            new(FarmShop(), -6f)
        ],
        Life = ["duck", "bird", "bee"],
        Sun = new(255, 222, 160),
        Haze = new(255, 236, 206)
    };

    private static Mesh Furrows()
    {
        Mesh field = new();
        // Each capsule is first turned 90 degrees in a mesh of its own so it lies along z, and
        // only then moved, which keeps the turn about its own centre. Row centres run from x -0.75
        // to 0.75 in steps of 0.3.
        for (int i = 0; i < 6; i++)
            field.Add(new Mesh().Add(new Mesh().Capsule(0.07f, 1.8f, Paint.Soil), default, new(90f, 0f, 0f)),
                new(-0.75f + i * 0.3f, -0.03f, 0f));
        return field;
    }

    private static Mesh Wheat()
    {
        Mesh sheaf = new();
        // Steps of 0.9 radians put the seventh stalk at 5.4, leaving about 0.88 to the full
        // circle, so the ring looks even. Stalks lean out from radius 0.03 to 0.16, and each ear
        // reuses its stalk's sin and cos to stay on the tip.
        for (int i = 0; i < 7; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 0.9f);
            sheaf.Add(Solids.Stick(new(cos * 0.03f, 0f, sin * 0.03f), new(cos * 0.16f, 0.5f, sin * 0.16f), 0.02f,
                stubble.Darker(0.1f)), default)
                    .Add(Forms.Ball(0.04f, 0.16f, Paint.Gold, Paint.Light, 6), new(cos * 0.16f, 0.44f, sin * 0.16f));
        }

        return sheaf.Add(Solids.Drum(0.09f, 0.05f, Paint.Red, -1f, 10), new(0f, 0.18f, 0f));
    }

    /// <summary>
    /// All measures scale with size, so one shape serves from 0.09 on the shop sign to 0.46 in the
    /// patch. Eight lobes of radius 0.55 * size sit 0.46 * size from the centre; they overlap there
    /// and leave no hole, and the pumpkin reaches about 1.01 * size outwards.
    /// </summary>
    private static Mesh Pumpkin(float size)
    {
        Mesh one = new();
        for (int i = 0; i < 8; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 8f);
            one.Add(Forms.Ball(size * 0.55f, size * 1.3f, pumpkin, pumpkin.Lighter(0.2f), 8),
                new(cos * size * 0.46f, 0f, sin * size * 0.46f));
        }

        return one.Add(Forms.Pole(size * 0.1f, size * 0.5f, Paint.Leaf), new(0f, size * 1.1f, 0f));
    }

    /// <summary>
    /// The sleeves are 0.4 wide and centred at x -0.4 and 0.4, so they end where the crossbar ends,
    /// at 0.6, and overlap the 0.5 wide body by 0.05. Move the bar and the sleeves together.
    /// </summary>
    private static Mesh Scarecrow() => Forms.Pole(0.05f, 1.7f, Paint.DarkWood)
        .Add(Solids.Stick(new(-0.6f, 1.12f, 0f), new(0.6f, 1.12f, 0f), 0.045f, Paint.DarkWood), default)
        .Add(Solids.Block(0.5f, 0.62f, 0.26f, Paint.Blue, 0.08f), new(0f, 0.62f, 0f))
        .Add(Solids.Block(0.4f, 0.2f, 0.22f, Paint.Red, 0.08f), new(-0.4f, 1.02f, 0f))
        .Add(Solids.Block(0.4f, 0.2f, 0.22f, Paint.Red, 0.08f), new(0.4f, 1.02f, 0f))
        .Add(Forms.Ball(0.2f, 0.38f, Paint.PaleWood, Paint.Cream), new(0f, 1.26f, 0f))
        .Add(Solids.Drum(0.32f, 0.04f, Paint.Wood), new(0f, 1.54f, 0f))
        .Add(Solids.Drum(0.18f, 0.24f, Paint.Wood, 0.12f), new(0f, 1.56f, 0f))
        .Add(Forms.Ball(0.03f, 0.06f, Paint.Ink), new(-0.07f, 1.42f, -0.18f))
        .Add(Forms.Ball(0.03f, 0.06f, Paint.Ink), new(0.07f, 1.42f, -0.18f)).Add(Pumpkin(0.2f), new(0.5f, 0f, -0.35f))
        .Add(Wheat(), new(-0.5f, 0f, -0.25f));

    private static Mesh Pumpkins() => Land.Patch(0.95f, Paint.Soil, 0.05f).Add(Pumpkin(0.46f), new(0f, 0f, 0.2f))
        .Add(Pumpkin(0.3f), new(-0.6f, 0f, -0.1f)).Add(Pumpkin(0.26f), new(0.6f, 0f, -0.15f))
        .Add(Pumpkin(0.2f), new(0.05f, 0f, -0.55f)).Add(Plants.Bush(0.24f), new(-0.3f, 0f, -0.55f));

    /// <summary>
    /// Lathe spins the profile around y, so the result is turned -90 degrees about x to lay the
    /// axle along z. The profile steps in at 0.6 of the radius and rises by 0.01 to form the yellow
    /// hub, which then faces -z.
    /// </summary>
    private static Mesh Wheel(float radius) => new Mesh()
        .Add(new Mesh().Lathe(18, (0f, -0.08f, Paint.Ink), (radius, -0.08f, Paint.Ink), (radius, 0.08f, Paint.Ink),
        (radius * 0.6f, 0.08f, Paint.Ink), (radius * 0.58f, 0.09f, Paint.Yellow), (0f, 0.09f, Paint.Yellow)), default,
            new(-90f, 0f, 0f));

    private static Mesh HayCart()
    {
        Mesh bale = new Mesh().Add(Solids.Drum(0.3f, 0.5f, stubble.Lighter(0.2f)), default, new(-90f, 0f, 0f))
            .Add(Solids.Drum(0.31f, 0.05f, Paint.Wood), new(0f, 0f, 0.2f), new(-90f, 0f, 0f));
        // The top bale sits at x -0.03, midway between the lower two at -0.36 and 0.3. Its centre
        // is about 0.58 from each of theirs, just under two radii of 0.3, so the stack touches.
        return Solids.Block(1.5f, 0.12f, 0.8f, Paint.Wood)
            .Add(Wheel(0.26f), new(-0.45f, 0.05f, -0.44f)).Add(Wheel(0.26f), new(0.45f, 0.05f, -0.44f))
            .Add(bale, new(-0.36f, 0.4f, 0.2f)).Add(bale, new(0.3f, 0.4f, 0.2f)).Add(bale, new(-0.03f, 0.88f, 0.2f))
            .Add(Solids.Stick(new(-0.75f, 0.06f, 0f), new(-1.1f, 0.02f, 0f), 0.04f, Paint.DarkWood), default);
    }

    private static Mesh Tractor()
    {
        Mesh tractor = Solids.Block(0.9f, 0.36f, 0.44f, Paint.Red, 0.06f)
            .Add(Solids.Block(0.4f, 0.56f, 0.5f, Paint.Red, 0.05f), new(0.5f, 0f, 0f))
            .Add(Solids.Block(0.56f, 0.06f, 0.62f, Paint.White), new(0.5f, 1f, 0f))
            .Add(Forms.Pole(0.035f, 0.5f, Paint.Ink), new(-0.2f, 0.34f, 0f))
            .Add(Solids.Block(0.38f, 0.42f, 0.44f, Paint.Glass, 0.04f), new(0.5f, 0.56f, 0f))
            .Add(Forms.Ball(0.06f, 0.12f, Paint.Light), new(-0.46f, 0.14f, -0.14f))
            .Add(Forms.Ball(0.06f, 0.12f, Paint.Light), new(-0.46f, 0.14f, 0.14f)).Add(Wheel(0.24f), new(-0.3f, -0.08f, -0.3f))
            .Add(Wheel(0.24f), new(-0.3f, -0.08f, 0.3f)).Add(Wheel(0.42f), new(0.5f, 0.1f, -0.36f))
            .Add(Wheel(0.42f), new(0.5f, 0.1f, 0.36f));
        // The parts are modelled around the body, with both wheel sizes reaching down to -0.32
        // (-0.08 - 0.24 and 0.1 - 0.42). Scaled by 1.1 that is about -0.35, and the 0.33 lift
        // brings the wheels to the ground.
        return new Mesh().Add(tractor, new(-0.1f, 0.33f, 0f), default, 1.1f);
    }

    private static Mesh Silo()
    {
        Mesh silo = Solids.Drum(0.5f, 1.9f, Paint.Grey)
            .Add(Houses.Dome(0.5f, 0.42f, Paint.Red, Paint.White), new(0f, 1.88f, 0f))
            .Add(Solids.Drum(0.36f, 1.3f, Paint.Grey.Lighter()), new(0.75f, 0f, 0.1f))
            .Add(Houses.Dome(0.36f, 0.3f, Paint.Red, Paint.White), new(0.75f, 1.28f, 0.1f));
        // Bands sit at heights 0.3, 0.76, 1.22 and 1.68. Their radius of 0.52 must stay above the
        // drum's 0.5 or they vanish inside it.
        for (int i = 0; i < 4; i++)
            silo.Add(Solids.Drum(0.52f, 0.05f, Paint.Slate), new(0f, 0.3f + i * 0.46f, 0f));
        // The rail's last point shares x -0.7 and z -0.5 with the gold heap, so the chute ends
        // right above it.
        return silo.Add(Solids.Rail(0.05f, Paint.Slate, new(0.1f, 2f, -0.4f), new(-0.6f, 1.6f, -0.5f),
            new(-0.7f, 0.5f, -0.5f)), default).Add(Forms.Ball(0.32f, 0.3f, Paint.Gold, Paint.Light), new(-0.7f, 0f, -0.5f))
                .Add(Houses.Door(Paint.Red, 0.26f, 0.46f), new(0.1f, 0f, -0.5f));
    }

    /// <summary>
    /// The counter is 0.26 high, so the goods on it use y 0.26 and the counter's own z of -0.74.
    /// Change its height and they float or sink.
    /// </summary>
    private static Mesh FarmShop() => Houses.House(1.7f, 1f, 1f, Paint.White, Paint.Leaf, 0.6f)
        .Add(Houses.Awning(1.8f, 0.5f, Paint.Leaf, Paint.White, 8), new(0f, 0.94f, -0.48f))
        .Add(Houses.Door(Paint.Leaf, 0.32f, 0.58f), new(-0.5f, 0f, -0.52f))
        .Add(Houses.Window(0.6f, 0.36f, null, Paint.Light), new(0.3f, 0.3f, -0.52f))
        .Add(Solids.Block(0.9f, 0.26f, 0.3f, Paint.PaleWood), new(0.3f, 0f, -0.74f)).Add(Pumpkin(0.13f), new(0f, 0.26f, -0.74f))
        .Add(Forms.Ball(0.1f, 0.18f, Paint.Red), new(0.26f, 0.26f, -0.74f))
        .Add(Forms.Ball(0.1f, 0.18f, Paint.Leaf, Paint.Grass), new(0.46f, 0.26f, -0.74f))
        .Add(Forms.Ball(0.1f, 0.18f, Paint.Purple), new(0.64f, 0.26f, -0.74f))
        .Add(Solids.Block(0.9f, 0.3f, 0.06f, Paint.Wood), new(0f, 1.1f, -0.62f)).Add(Pumpkin(0.09f), new(0f, 1.16f, -0.68f));
}
