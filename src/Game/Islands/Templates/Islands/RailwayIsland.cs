/*
 * Describes a railway island as one IslandPlan, with a track laid through the ground and models of
 * trains, station and line-side buildings around it. The constructor passes Plan on as a method,
 * and running it builds the meshes in one go through static helpers. Those helpers start from a
 * primitive or an empty Mesh and keep adding parts to it, so offsets inside a model are relative
 * to that model's own origin. The only shared state is one read-only colour.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Railway")]
internal sealed class RailwayIsland() : IslandLayout(Plan)
{
    private static readonly Color gravel = new(196, 186, 178);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Stone, Paint.Leaf.Darker(0.15f), new(150, 204, 96))
            .Add(Track(), new(0f, 0f, 0f)).Edge(Plants.Tree(Paint.Orange, 1f), 304f).Edge(Plants.Tree(Paint.Leaf), 56f)
            .Edge(Plants.Bush(0.4f, Paint.Yellow), 108f).Edge(Plants.Bush(), 252f),
        Feast = new Mesh().Rim(Houses.Flag(0.7f, Paint.Red), 9, 0.25f).Rim(Houses.Flag(0.7f, Paint.Sky), 9, 0.75f),
        Buildings =
        [
            new(Signal()), new(WaterTower()), new(CoalShed(), 8f), new(Train()), new(Station(), 6f), new(Viaduct())
        ],
        Life = ["ship", "dove", "duck"],
        Haze = new(230, 232, 240)
    };

    /// <summary>Rails between the buildings, from the front to the back.</summary>
    private static Mesh Track()
    {
        Mesh track = new();
        // The loop lays 25 sleepers, from -3.6 to 3.6. Adding 0.3 repeatedly builds up float
        // error, but the limit of 3.8 lies well between the last value and the next, 3.9, so
        // rounding cannot change the count.
        for (float z = -3.6f; z < 3.8f; z += 0.3f)
            track.Add(Solids.Block(0.62f, 0.05f, 0.14f, Paint.DarkWood), new(0f, 0f, z));
        // The rails are 7.4 long and centred on 0.1, so they run from -3.6 to 3.8 and cover the
        // whole row of sleepers.
        return track.Add(Solids.Block(0.05f, 0.09f, 7.4f, Paint.Slate, 0.01f), new(-0.2f, 0f, 0.1f))
            .Add(Solids.Block(0.05f, 0.09f, 7.4f, Paint.Slate, 0.01f), new(0.2f, 0f, 0.1f));
    }

    /// <summary>
    /// The white tip must follow the red arm, so both are turned by 22 degrees. The tip is also
    /// shifted along the slope: 0.2 sideways and 0.08 up, since 0.2 times the tangent of 22 degrees
    /// is about 0.08.
    /// </summary>
    private static Mesh Signal() => Solids.Drum(0.4f, 0.14f, gravel).Add(Forms.Pole(0.06f, 1.6f, Paint.Slate), default)
        .Add(Solids.Block(0.34f, 0.74f, 0.2f, Paint.Ink), new(0f, 1.2f, 0f))
        .Add(Forms.Ball(0.1f, 0.2f, Paint.Red), new(0f, 1.62f, -0.08f))
        .Add(Forms.Ball(0.1f, 0.2f, Paint.Leaf, Paint.Grass), new(0f, 1.3f, -0.08f))
        .Add(Solids.Block(0.7f, 0.14f, 0.05f, Paint.Red), new(0.42f, 0.92f, 0f), new(0f, 0f, 22f))
        .Add(Solids.Block(0.14f, 0.15f, 0.06f, Paint.White), new(0.62f, 1f, 0f), new(0f, 0f, 22f))
        .Add(Solids.Block(0.4f, 0.34f, 0.3f, Paint.Yellow), new(-0.5f, 0f, -0.1f));

    private static Mesh WaterTower()
    {
        Mesh tower = new();
        // The sign pairs mirror one leg into four corners. Legs lean in from 0.5 to 0.36 and end
        // at 0.95, slightly inside the tank that starts at 0.92, so no gap shows.
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            tower.Add(Solids.Stick(new(x * 0.5f, 0f, z * 0.5f), new(x * 0.36f, 0.95f, z * 0.36f), 0.06f, Paint.Wood), default);
        return tower.Add(Solids.Drum(0.58f, 0.72f, Paint.Wood), new(0f, 0.92f, 0f))
            .Add(Solids.Drum(0.6f, 0.07f, Paint.Slate), new(0f, 1.04f, 0f))
            .Add(Solids.Drum(0.6f, 0.07f, Paint.Slate), new(0f, 1.44f, 0f))
            .Add(Houses.Spire(0.58f, 0.45f, Paint.Red), new(0f, 1.64f, 0f))
            .Add(Solids.Rail(0.05f, Paint.Slate, new(0f, 1f, -0.5f), new(-0.2f, 0.94f, -0.95f), new(-0.22f, 0.7f, -1f)),
            default);
    }

    /// <summary>
    /// The gable is turned by 90 degrees, which is why its sizes are given as 0.9 then 1.3 while
    /// the walls use 1.3 then 0.9.
    /// </summary>
    private static Mesh CoalShed() => Houses.Walls(1.3f, 0.72f, 0.9f, Paint.Brick)
        .Add(Houses.Gable(0.9f, 0.4f, 1.3f, Paint.Slate, Paint.Brick), new(0f, 0.72f, 0f), new(0f, 90f, 0f))
        .Add(Solids.Block(0.8f, 0.56f, 0.06f, Paint.Ink), new(-0.1f, 0f, -0.45f))
        .Add(Forms.Ball(0.4f, 0.4f, Paint.Ink, Paint.Slate, 9), new(0f, 0f, -0.62f))
        .Add(Forms.Ball(0.24f, 0.24f, Paint.Ink, Paint.Slate, 7), new(0.46f, 0f, -0.66f))
        .Add(Solids.Stick(new(0.5f, 0f, -0.8f), new(0.7f, 0.66f, -0.5f), 0.025f, Paint.PaleWood), default);

    private static Mesh Train()
    {
        // A drum stands upright by default, so turning it by -90 about x lays its axis along z.
        // The red hub is 0.02 longer than the black tyre and therefore shows in front of it.
        Mesh wheel = new Mesh().Add(Solids.Drum(0.16f, 0.07f, Paint.Ink), default, new(-90f, 0f, 0f))
            .Add(Solids.Drum(0.09f, 0.09f, Paint.Red), default, new(-90f, 0f, 0f));
        Mesh train = Solids.Block(1.6f, 0.16f, 0.62f, Paint.Ink)
            .Add(new Mesh().Add(new Mesh().Capsule(0.26f, 0.6f, Paint.Leaf), default, new(0f, 0f, 90f)), new(-0.28f, 0.42f, 0f))
            .Add(Solids.Block(0.56f, 0.72f, 0.6f, Paint.Leaf), new(0.46f, 0.14f, 0f))
            .Add(Solids.Block(0.7f, 0.07f, 0.72f, Paint.Red), new(0.46f, 0.86f, 0f))
            .Add(Solids.Drum(0.08f, 0.34f, Paint.Ink, 0.13f), new(-0.56f, 0.62f, 0f))
            .Add(Forms.Ball(0.1f, 0.18f, Paint.Gold), new(-0.2f, 0.62f, 0f))
            .Add(Forms.Ball(0.16f, 0.24f, Paint.White), new(-0.5f, 1f, 0f))
            .Add(Forms.Ball(0.22f, 0.32f, Paint.White), new(-0.3f, 1.2f, 0f))
            .Add(Houses.Window(0.26f, 0.24f, Paint.Gold), new(0.46f, 0.48f, -0.31f))
            .Add(Forms.Ball(0.08f, 0.14f, Paint.Light), new(-0.86f, 0.36f, 0f));
        for (int i = 0; i < 4; i++)
            train.Add(wheel, new(-0.54f + i * 0.36f, 0.02f, -0.32f));
        // The lift of 0.2 puts the wheels on the gravel: their lowest point is 0.02 - 0.16 + 0.2 =
        // 0.06, the thickness of the bed.
        return Solids.Block(1.9f, 0.06f, 0.8f, gravel).Add(train, new(0f, 0.2f, 0f));
    }

    private static Mesh Station() => Solids.Block(2f, 0.16f, 1.3f, gravel)
        .Add(Houses.House(1.4f, 0.9f, 0.8f, Paint.Yellow.Lighter(0.4f), Paint.Red, 0.5f), new(0f, 0.14f, 0.2f))
        .Add(Houses.Tower(0.24f, 1.5f, Paint.Yellow.Lighter(0.4f), Paint.Red, 0.5f), new(-0.75f, 0.1f, 0.1f))
        .Add(new Mesh().Add(Solids.Drum(0.14f, 0.05f, Paint.White), default, new(-90f, 0f, 0f)), new(-0.75f, 1.34f, -0.14f))
        .Add(Houses.Door(Paint.Blue, 0.3f, 0.54f), new(0f, 0.16f, -0.22f)).Add(Houses.Window(), new(0.46f, 0.46f, -0.22f))
        .Add(Houses.Awning(1.7f, 0.5f, Paint.Red, Paint.White, 8), new(0.05f, 1.02f, -0.16f))
        .Add(Forms.Pole(0.035f, 0.7f, Paint.White), new(-0.7f, 0.1f, -0.56f))
        .Add(Forms.Pole(0.035f, 0.7f, Paint.White), new(0.85f, 0.1f, -0.56f));

    private static Mesh Viaduct()
    {
        Mesh bridge = new();
        // Piers stand at -0.96, -0.32, 0.32 and 0.96. The spacing of 0.64 is shared with the
        // arches below, so change both together.
        for (int i = 0; i < 4; i++)
            bridge.Add(Solids.Block(0.26f, 1.2f, 0.7f, Paint.Brick), new(-0.96f + i * 0.64f, 0f, 0f))
                .Add(Solids.Block(0.34f, 0.12f, 0.78f, Paint.Stone), new(-0.96f + i * 0.64f, 0f, 0f));
        // Three arches fill the gaps between four piers. A gap is 0.64 - 0.26 = 0.38 wide and an
        // arch 0.4, so it bites 0.01 into the pier on either side. Its top, 0.94 + 0.26 = 1.2,
        // meets the underside of the deck. The outline is concave, so the point order matters.
        for (int i = 0; i < 3; i++)
            bridge.Add(Solids.Slab(0.66f, Paint.Brick.Lighter(0.1f), new(-0.2f, 0.26f), new(-0.2f, 0f), new(-0.1f, 0.14f),
                new(0.1f, 0.14f), new(0.2f, 0f), new(0.2f, 0.26f)), new(-0.64f + i * 0.64f, 0.94f, 0f));
        bridge.Add(Solids.Block(2.3f, 0.16f, 0.8f, Paint.Stone), new(0f, 1.2f, 0f))
            .Add(Solids.Block(2.3f, 0.14f, 0.07f, Paint.Brick), new(0f, 1.34f, -0.36f));
        foreach ((float x, Color color) in ((float, Color)[])[(-0.6f, Paint.Red), (0f, Paint.Yellow), (0.6f, Paint.Sky)])
            bridge.Add(Solids.Block(0.5f, 0.32f, 0.44f, color, 0.06f), new(x, 1.42f, 0f))
                .Add(Houses.Window(0.14f, 0.13f), new(x - 0.12f, 1.52f, -0.22f))
                .Add(Houses.Window(0.14f, 0.13f), new(x + 0.12f, 1.52f, -0.22f));
        return bridge;
    }
}
