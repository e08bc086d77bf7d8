/*
 * Builds the scenery of a harbour island: paved ground with a pier, a ring of flags, and six
 * buildings that include a lighthouse and a hotel. Plan, passed to the base class as a method,
 * collects them when called and makes the pier and bollards part of the ground mesh, not of the
 * building list. Small helpers supply repeated pieces, such as the crates of the market. Several
 * builders lay out parts with a counter split by remainder and whole-number division into columns
 * and rows.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Harbour")]
internal sealed class HarbourIsland() : IslandLayout(Plan)
{
    private static readonly Color paving = new(222, 206, 186);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Stone, Paint.Stone.Darker(0.3f), paving)
            .Add(Land.Patch(1.3f, Paint.Grass, 0.03f), new(-1.7f, 0f, 2.3f))
            .Add(Land.Patch(1.3f, Paint.Grass, 0.03f), new(1.7f, 0f, 2.3f))
            .Add(Land.Path(Paint.Cream, new(0f, -3.4f), new(0f, 3.4f)), default)
            .Add(Pier(), new(0f, -0.1f, -4.3f)).Edge(Plants.Tree(), 300f).Edge(Plants.Tree(null, 0.9f), 62f)
            .Add(Bollard(), new(-0.8f, 0f, -3.4f)).Add(Bollard(), new(0.8f, 0f, -3.4f)),
        Feast = new Mesh().Rim(Houses.Flag(0.8f, Paint.Red), 9, 0.25f).Rim(Houses.Flag(0.8f, Paint.Yellow), 9, 0.75f),
        Buildings =
        [
            new(Anchor()), new(FishingBoat(), 12f), new(Market(), 10f), new(PostOffice(), -8f), new(Lighthouse()),
            new(Hotel(), -5f)
        ],
        Life = ["ship", "seagull", "boat"]
    };

    private static Mesh Bollard() => Solids.Drum(0.12f, 0.28f, Paint.Slate, 0.09f, 12)
        .Add(Solids.Drum(0.15f, 0.08f, Paint.Slate, -1f, 12), new(0f, 0.26f, 0f));

    private static Mesh Pier()
    {
        Mesh pier = new();
        // Seven planks run from z -0.9 to 0.6. Each is 0.22 deep on a step of 0.25, which leaves a
        // gap of 0.03 between them.
        for (int i = 0; i < 7; i++)
            pier.Add(Solids.Block(1.1f, 0.08f, 0.22f, i % 2 == 0 ? Paint.Wood : Paint.PaleWood), new(0f, 0f, i * 0.25f - 0.9f));
        // The flags pick the side and the end of the pier. Posts begin 1 below the deck's origin
        // and are 1.3 long, so they go down under the planks and stand 0.3 above.
        foreach ((int x, int z) in ((int, int)[])[(-1, 0), (1, 0), (-1, 1), (1, 1)])
            pier.Add(Forms.Pole(0.07f, 1.3f, Paint.DarkWood), new(x * 0.5f, -1f, z * 1.2f - 0.8f));
        return pier;
    }

    /// <summary>
    /// The five points of the lower rail trace the curved arms, lowest at 0.34 in the middle and so
    /// clear of the plinth's top at 0.22. The two triangles have opposite tilts to mirror each
    /// other at the arm ends.
    /// </summary>
    private static Mesh Anchor() => Solids.Drum(0.75f, 0.22f, Paint.Stone)
        .Add(Forms.Pole(0.08f, 1.1f, Paint.Navy), new(0f, 0.4f, 0f))
        .Add(Solids.Hoop(0.14f, 0.045f, Paint.Navy), new(0f, 1.42f, 0f))
        .Add(Solids.Rail(0.06f, Paint.Navy, new(-0.3f, 1.2f, 0f), new(0.3f, 1.2f, 0f)), default)
        .Add(Solids.Rail(0.085f, Paint.Navy, new(-0.56f, 0.78f, 0f), new(-0.4f, 0.48f, 0f), new(0f, 0.34f, 0f),
        new(0.4f, 0.48f, 0f), new(0.56f, 0.78f, 0f)), default)
        .Add(Solids.Slab(0.1f, Paint.Navy, new(-0.12f, 0f), new(0.12f, 0f), new(0f, 0.24f)), new(-0.58f, 0.74f, 0f),
        new(0f, 0f, 14f))
        .Add(Solids.Slab(0.1f, Paint.Navy, new(-0.12f, 0f), new(0.12f, 0f), new(0f, 0.24f)), new(0.58f, 0.74f, 0f),
        new(0f, 0f, -14f));

    /// <summary>
    /// The hull is lifted by 0.14 and carried by two cross blocks 0.18 high, so the boat sits on
    /// supports on land and sinks 0.04 into them.
    /// </summary>
    private static Mesh FishingBoat() => new Mesh().Add(Solids.Hull(1.8f, 0.8f, 0.5f, Paint.Blue), new(0f, 0.14f, 0f))
        .Add(Solids.Block(0.6f, 0.5f, 0.44f, Paint.White), new(0.1f, 0.66f, 0f))
        .Add(Solids.Block(0.72f, 0.08f, 0.56f, Paint.Red), new(0.1f, 1.16f, 0f))
        .Add(Houses.Window(0.16f, 0.16f), new(-0.04f, 0.84f, -0.23f))
        .Add(Houses.Window(0.16f, 0.16f), new(0.24f, 0.84f, -0.23f))
        .Add(Forms.Pole(0.03f, 1f, Paint.Wood), new(-0.42f, 0.6f, 0f))
        .Add(Houses.Flag(0.5f, Paint.Yellow), new(0.25f, 1.2f, 0f))
        .Add(Solids.Block(0.16f, 0.18f, 0.7f, Paint.DarkWood), new(-0.45f, 0f, 0f))
        .Add(Solids.Block(0.16f, 0.18f, 0.7f, Paint.DarkWood), new(0.4f, 0f, 0f));

    private static Mesh Market() => Solids.Block(1.4f, 0.5f, 0.7f, Paint.Wood)
        .Add(Forms.Pole(0.04f, 1.4f, Paint.DarkWood), new(-0.65f, 0f, 0.3f))
        .Add(Forms.Pole(0.04f, 1.4f, Paint.DarkWood), new(0.65f, 0f, 0.3f))
        .Add(Houses.Awning(1.6f, 1f, Paint.Teal, Paint.White), new(0f, 1.45f, 0.4f))
        .Add(Crate(Paint.Red), new(-0.42f, 0.5f, -0.1f)).Add(Crate(Paint.Orange), new(0f, 0.5f, -0.1f))
        .Add(Crate(Paint.Grass), new(0.42f, 0.5f, -0.1f))
        .Add(Crate(Paint.Yellow), new(-0.5f, 0f, -0.65f)).Add(Crate(Paint.Sky), new(0.45f, 0f, -0.65f), new(0f, 20f, 0f));

    private static Mesh Crate(Color fruit)
    {
        Mesh crate = Solids.Block(0.36f, 0.18f, 0.34f, Paint.PaleWood);
        // Six fruits form three columns and two rows: i = 5 gives x 0.11 and z 0.07. They start at
        // 0.13, below the crate's top at 0.18, so each looks partly buried and no hidden layer is
        // needed.
        for (int i = 0; i < 6; i++)
            crate.Add(Forms.Ball(0.07f, 0.14f, fruit, fruit.Lighter(), 8),
                new(-0.11f + i % 3 * 0.11f, 0.13f, -0.07f + i / 3 * 0.14f));
        return crate;
    }

    /// <summary>
    /// The white board with a red triangle pointing down forms an envelope above the door. The
    /// triangle is 0.04 further forward in z, so it shows on the board.
    /// </summary>
    private static Mesh PostOffice() => Houses.House(1.4f, 1f, 1f, Paint.Yellow, Paint.Navy, 0.55f)
        .Add(Houses.Door(Paint.Navy, 0.32f, 0.56f), new(-0.35f, 0f, -0.52f))
        .Add(Houses.Window(0.4f, 0.36f), new(0.3f, 0.36f, -0.52f))
        .Add(Solids.Block(0.74f, 0.28f, 0.06f, Paint.White), new(0f, 1.04f, -0.66f))
        .Add(Solids.Slab(0.05f, Paint.Red, new(-0.3f, 0.2f), new(0.3f, 0.2f), new(0f, 0.02f)), new(0f, 1.08f, -0.7f))
        .Add(Solids.Block(0.24f, 0.4f, 0.2f, Paint.Red), new(0.85f, 0f, -0.6f))
        .Add(Solids.Block(0.26f, 0.06f, 0.22f, Paint.White), new(0.85f, 0.4f, -0.6f));

    private static Mesh Lighthouse()
    {
        Mesh tower = new();
        // Each drum narrows by 0.06 and the next one starts at that same radius: the first goes
        // from 0.55 to 0.49, the second from 0.49. The sides therefore form one smooth cone. Five
        // drums of 0.42 on a start of 0.2 end at 2.3, the fixed height of the gallery below, so a
        // change to the count or height must be carried on to the lamp and spire.
        for (int i = 0; i < 5; i++)
            tower.Add(Solids.Drum(0.55f - i * 0.06f, 0.42f, i % 2 == 0 ? Paint.Red : Paint.White, 0.49f - i * 0.06f),
                new(0f, 0.2f + i * 0.42f, 0f));
        return tower.Add(Plants.Rock(1f), new(-0.4f, -0.05f, 0.1f)).Add(Solids.Drum(0.75f, 0.24f, Paint.Stone), default)
            .Add(Solids.Drum(0.42f, 0.08f, Paint.Slate), new(0f, 2.3f, 0f))
            .Add(Solids.Drum(0.22f, 0.34f, Paint.Light), new(0f, 2.38f, 0f))
            .Add(Houses.Spire(0.24f, 0.4f, Paint.Red), new(0f, 2.7f, 0f))
            .Add(Houses.Door(Paint.DarkWood, 0.26f, 0.46f), new(0f, 0.2f, -0.56f));
    }

    private static Mesh Hotel()
    {
        Mesh hotel = Houses.Walls(1.9f, 2f, 1.1f, Paint.Cream)
            .Add(Houses.Hip(1.9f, 0.5f, 1.1f, Paint.Teal, 0.4f), new(0f, 2f, 0f));
        // Windows form a grid of three by three, with i % 3 as the column and i / 3 as the floor.
        // Number 1, the middle of the ground floor, is left out because the door goes there. As a
        // row has an odd length, i % 2 gives a chequered pattern of lit and plain panes.
        for (int i = 0; i < 9; i++)
            if (i != 1)
                hotel.Add(Houses.Window(0.26f, 0.3f, Paint.White, i % 2 == 0 ? Paint.Light : Paint.Glass),
                    new(-0.6f + i % 3 * 0.6f, 0.26f + i / 3 * 0.62f, -0.57f));
        // The flag's height of 2.5 is the wall height of 2 plus the roof's 0.5. The awning at 0.72
        // fits between the door's top at 0.48 and the window above, which starts at 0.88.
        return hotel.Add(Houses.Door(Paint.Red, 0.36f, 0.48f), new(0f, 0f, -0.57f))
            .Add(Houses.Awning(0.7f, 0.4f, Paint.Red, Paint.White, 4), new(0f, 0.72f, -0.55f))
            .Add(Houses.Flag(0.6f, Paint.Red), new(0f, 2.5f, 0f));
    }
}
