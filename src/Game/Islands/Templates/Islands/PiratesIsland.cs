/*
 * Describes a pirate island as one IslandPlan, holding its ground, rim decoration, buildings,
 * wildlife names and some colours. The constructor hands Plan to IslandLayout as a method instead
 * of calling it, so no mesh exists until that method is invoked. Plan then calls static helpers
 * that assemble primitive shapes into new meshes, and small props such as Coins and Barrel recur
 * inside larger models. The class keeps no state, so a model changes only with the numbers in its
 * helpers.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Pirates")]
internal sealed class PiratesIsland() : IslandLayout(Plan)
{
    /// <summary>
    /// Plan must be static, because a base constructor argument cannot use an instance member.
    /// Properties left out here, such as Sky, keep whatever IslandPlan gives them. Names in Life
    /// are plain strings, so a misspelt one still compiles.
    /// </summary>
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Cream, Paint.Leaf.Darker(), new(120, 190, 90))
            .Add(Land.Path(Paint.Sand, new(0f, -3.6f), new(0f, 3f)), default)
            .Add(Land.Patch(1.1f, Paint.Sand, 0.03f), new(-1.35f, 0f, -2.3f))
            .Add(Land.Patch(1.1f, Paint.Sand, 0.03f), new(1.35f, 0f, -2.3f))
            .Edge(Plants.Palm(1.8f), 304f).Edge(Plants.Palm(1.4f), 62f, 140f).Edge(Plants.Palm(1.2f), 110f, 60f)
            .Edge(Plants.Rock(0.8f), 250f),
        Feast = new Mesh().Rim(Houses.Flag(0.9f, Paint.Ink), 10).Rim(Coins(), 10, 0.5f),
        Buildings =
        [
            new(Barrels()), new(Cannon(), 20f), new(Treasure()), new(CrowsNest()), new(Tavern(), 8f),
            new(PirateShip(), -14f)
        ],
        Life = ["octopus", "parrot", "galleon"],
        Sea = new(20, 124, 180),
        Shallows = new(70, 220, 190),
        Sun = new(255, 226, 176)
    };

    private static Mesh Coins() => Forms.Ball(0.16f, 0.16f, Paint.Gold, Paint.Light, 9)
        .Around(Solids.Drum(0.06f, 0.02f, Paint.Yellow, -1f, 10), 5, 0.16f, 0f);

    /// <summary>
    /// The profile pairs radius with height from the ground up. Two points only 0.01 apart in
    /// height, such as 0.14 and 0.15, switch the colour sharply and draw a band, and the last point
    /// at radius 0 closes the lid.
    /// </summary>
    private static Mesh Barrel() => new Mesh()
        .Lathe(14, (0.16f, 0f, Paint.Wood), (0.2f, 0.14f, Paint.Wood), (0.2f, 0.15f, Paint.Slate), (0.21f, 0.2f, Paint.Slate),
        (0.21f, 0.3f, Paint.Wood), (0.2f, 0.31f, Paint.Slate), (0.19f, 0.36f, Paint.Slate), (0.16f, 0.5f, Paint.PaleWood),
            (0f, 0.5f, Paint.PaleWood));

    /// <summary>
    /// Rows start at 0, 0.5 and 1 because one barrel is 0.5 tall, and neighbours stand about 0.42
    /// apart because the widest radius is 0.21. Changing Barrel's profile means changing these
    /// offsets too.
    /// </summary>
    private static Mesh Barrels() => Barrel().Add(Barrel(), new(0.42f, 0f, 0.05f)).Add(Barrel(), new(-0.42f, 0f, 0f))
        .Add(Barrel(), new(0.21f, 0.5f, 0.05f)).Add(Barrel(), new(-0.2f, 0.5f, 0.05f))
        .Add(Barrel(), new(0f, 1f, 0.05f))
        .Add(new Mesh().Add(Barrel(), default, new(0f, 0f, 90f)), new(0.35f, 0.2f, -0.5f), new(0f, 24f, 0f))
        .Add(Solids.Block(0.4f, 0.34f, 0.4f, Paint.PaleWood), new(-0.4f, 0f, -0.5f), new(0f, 14f, 0f));

    private static Mesh Cannon()
    {
        // The profile climbs the outside to 1.04, steps in to radius 0.13, then drops back to 0.9
        // at the axis, which leaves a black bore 0.14 deep.
        Mesh barrel = new Mesh()
            .Lathe(18, (0f, 0f, Paint.Ink), (0.22f, 0.04f, Paint.Ink), (0.24f, 0.2f, Paint.Slate), (0.17f, 0.9f, Paint.Slate),
            (0.22f, 0.94f, Paint.Ink), (0.22f, 1.04f, Paint.Ink), (0.13f, 1.04f, Color.Black), (0f, 0.9f, Color.Black));
        // The spokes cross at height 0.24, the hoop's own radius, so the wheel stands on height 0
        // and needs no vertical offset.
        Mesh wheel = Solids.Hoop(0.24f, 0.05f, Paint.DarkWood, 16)
            .Add(Solids.Stick(new(-0.22f, 0.24f, 0f), new(0.22f, 0.24f, 0f), 0.03f, Paint.Wood), default)
            .Add(Solids.Stick(new(0f, 0.02f, 0f), new(0f, 0.46f, 0f), 0.03f, Paint.Wood), default);
        return Solids.Block(0.9f, 0.2f, 0.4f, Paint.Wood)
            .Add(new Mesh().Add(barrel, default, new(0f, 0f, 68f)), new(0.4f, 0.36f, 0f)).Add(wheel, new(0.16f, 0f, -0.28f))
            .Add(wheel, new(0.16f, 0f, 0.28f))
            .Add(Forms.Ball(0.11f, 0.22f, Paint.Ink), new(0.5f, 0f, -0.55f))
            .Add(Forms.Ball(0.11f, 0.22f, Paint.Ink), new(0.72f, 0f, -0.5f))
            .Add(Forms.Ball(0.11f, 0.22f, Paint.Ink), new(0.6f, 0.17f, -0.52f));
    }

    /// <summary>
    /// The gold bands are 0.04 taller and deeper than the chest, so their faces do not coincide
    /// with its own. The lid is turned by 90 degrees in an inner mesh to run along the chest, and
    /// only then tipped by 62.
    /// </summary>
    private static Mesh Treasure() => Solids.Block(1f, 0.5f, 0.66f, Paint.Wood)
        .Add(Solids.Block(0.12f, 0.54f, 0.7f, Paint.Gold), new(-0.36f, 0f, 0f))
        .Add(Solids.Block(0.12f, 0.54f, 0.7f, Paint.Gold), new(0.36f, 0f, 0f))
        .Add(Forms.Ball(0.44f, 0.42f, Paint.Gold, Paint.Light, 14), new(0f, 0.36f, 0f))
        .Add(Forms.Ball(0.1f, 0.18f, Paint.Red), new(0.2f, 0.7f, -0.12f))
        .Add(Forms.Ball(0.1f, 0.18f, Paint.Sky), new(-0.2f, 0.68f, -0.14f))
        .Add(Forms.Ball(0.08f, 0.16f, Paint.Leaf), new(0f, 0.74f, 0.1f))
        .Add(new Mesh().Add(Solids.Slab(1f, Paint.Wood.Darker(0.1f), new(-0.34f, 0f), new(0.34f, 0f), new(0.24f, 0.24f),
        new(-0.24f, 0.24f)), default, new(0f, 90f, 0f)), new(0f, 0.62f, 0.44f), new(-62f, 0f, 0f))
            .Add(Coins(), new(0.72f, 0f, -0.3f)).Add(Coins(), new(-0.66f, 0f, -0.42f));

    private static Mesh CrowsNest() => Forms.Pole(0.12f, 2.3f, Paint.DarkWood, 0.08f)
        .Add(new Mesh().Lathe(16, (0.26f, 0f, Paint.Wood), (0.42f, 0.4f, Paint.PaleWood), (0.36f, 0.4f, Paint.Wood),
        (0.2f, 0.06f, Paint.DarkWood), (0f, 0.06f, Paint.DarkWood)), new(0f, 1.5f, 0f))
        .Add(Houses.Flag(0.5f, Paint.Ink), new(0f, 2.3f, 0f)).Add(Plants.Rock(0.6f), new(-0.2f, 0f, 0f))
        .Add(Plants.Rock(0.4f), new(0.3f, 0f, -0.2f))
        .Add(Solids.Stick(new(-0.5f, 0f, -0.2f), new(-0.05f, 1.5f, 0f), 0.02f, Paint.Cream), default)
        .Add(Solids.Stick(new(0.5f, 0f, -0.2f), new(0.05f, 1.5f, 0f), 0.02f, Paint.Cream), default);

    /// <summary>
    /// The front wall lies at z = -0.55, half the depth of 1.1, so the door and window at -0.57 sit
    /// just in front of it.
    /// </summary>
    private static Mesh Tavern() => Houses.House(1.6f, 1f, 1.1f, Paint.Cream, Paint.DarkWood, 0.7f)
        .Add(Solids.Block(1.66f, 0.1f, 1.16f, Paint.DarkWood), new(0f, 0.92f, 0f))
        .Add(Solids.Stick(new(-0.78f, 0.1f, -0.57f), new(-0.3f, 0.9f, -0.57f), 0.035f, Paint.DarkWood), default)
        .Add(Houses.Door(Paint.Red, 0.32f, 0.58f), new(0f, 0f, -0.57f))
        .Add(Houses.Window(0.28f, 0.28f, Paint.DarkWood, Paint.Light), new(0.5f, 0.4f, -0.57f))
        .Add(Houses.Chimney(0.7f, Paint.Stone), new(0.5f, 1.3f, 0.2f)).Add(Barrel(), new(-0.6f, 0f, -0.78f))
        .Add(Solids.Block(0.5f, 0.3f, 0.05f, Paint.Wood), new(-0.4f, 1.06f, -0.74f))
        .Add(Forms.Ball(0.1f, 0.16f, Paint.Gold), new(-0.4f, 1.12f, -0.78f));

    public static Mesh PirateShip()
    {
        Mesh ship = new Mesh().Add(Solids.Hull(2.3f, 0.9f, 0.66f, Paint.DarkWood), new(0f, 0.05f, 0f))
            .Add(Solids.Block(0.6f, 0.34f, 0.74f, Paint.Wood), new(0.66f, 0.7f, 0f))
            .Add(Solids.Block(0.66f, 0.06f, 0.8f, Paint.Gold), new(0.66f, 1.02f, 0f));
        // Add changes the ship in place, so the loop can ignore its result. The sails hang at
        // fixed heights whatever the mast: the red one ends at 1.72 + 0.34 = 2.06, below the
        // shorter mast's top at 0.7 + 1.5 = 2.2.
        foreach ((float x, float height) in ((float, float)[])[(-0.4f, 1.5f), (0.25f, 1.75f)])
            ship.Add(Forms.Pole(0.045f, height, Paint.Wood), new(x, 0.7f, 0f))
                .Add(Solids.Slab(0.06f, Paint.White, new(-0.34f, 0f), new(0.34f, 0f), new(0.28f, 0.7f), new(-0.28f, 0.7f)),
                new(x - 0.04f, 0.95f, -0.1f))
                    .Add(Solids.Slab(0.05f, Paint.Red, new(-0.22f, 0f), new(0.22f, 0f), new(0.18f, 0.34f), new(-0.18f, 0.34f)),
                    new(x - 0.04f, 1.72f, -0.08f));
        for (int i = 0; i < 3; i++)
            ship.Add(Forms.Ball(0.07f, 0.12f, Paint.Ink), new(-0.4f + i * 0.36f, 0.4f, -0.42f));
        // The flag belongs to the second mast, at x = 0.25 with its top at 2.45, so it must move
        // with that mast.
        return ship.Add(Houses.Flag(0.4f, Paint.Ink), new(0.25f, 2.4f, 0f))
            .Add(Solids.Stick(new(-1f, 0.66f, 0f), new(-1.5f, 0.95f, 0f), 0.04f, Paint.Wood), default);
    }
}
