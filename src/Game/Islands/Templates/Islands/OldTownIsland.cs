/*
 * Builds the old town's plan: a paved ground with lamps, a rim of bunting and flowers, and seven
 * buildings. Barber and Bakery both start from Shop, which derives its window, door and awning
 * places from the width and height it is given, and then add their own sign or chimney. The other
 * buildings are put together directly from walls, roofs and solids. Fronts face -z, and doors,
 * windows and signs sit slightly ahead of the wall so that they are not buried in it.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/OldTown")]
internal sealed class OldTownIsland() : IslandLayout(Plan)
{
    private static readonly Color paving = new(232, 210, 180);

    /// <summary>
    /// The path ends at z -2, where the round brick patch centred at z -2.1 covers its end. Bunting
    /// and flowers both go round the rim 16 times, and the 0.5 shifts the flowers so the two
    /// alternate.
    /// </summary>
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Stone, Paint.Brick, paving)
            .Add(Land.Path(Paint.Stone, new(0f, -3.6f), new(0f, -2f)), default)
            .Add(Land.Patch(0.5f, Paint.Brick.Lighter(), 0.03f), new(0f, 0f, -2.1f))
            .Edge(Plants.Tree(Paint.Grass), 285f).Edge(Plants.Tree(Paint.Orange), 75f).Edge(Lamp(), 240f).Edge(Lamp(), 120f),
        Feast = new Mesh().Rim(Bunting(), 16).Rim(Plants.Flower(Paint.Red, 0.26f), 16, 0.5f),
        Buildings =
        [
            new(Barber(), 8f), new(Bakery(), -8f), new(School(), 10f), new(ClockTower()), new(Theatre(), -10f),
            new(Bank()), new(TownHall())
        ],
        Life = ["boat", "dove", "duck"],
        Sky = new(80, 150, 220),
        Sun = new(255, 226, 180)
    };

    private static Mesh Lamp() => Forms.Pole(0.035f, 1f, Paint.Ink)
        .Add(Forms.Ball(0.13f, 0.26f, Paint.Light, Paint.White, 10), new(0f, 0.96f, 0f))
        .Add(Solids.Drum(0.1f, 0.1f, Paint.Ink), default);

    /// <summary>
    /// Each pennant is a triangle with its point down. The second starts 0.22 to the right of a 0.2
    /// wide first one and hangs 0.02 lower, as if the string sagged.
    /// </summary>
    private static Mesh Bunting() => Forms.Pole(0.02f, 0.7f, Paint.White)
        .Add(Solids.Slab(0.02f, Paint.Red, new(0f, 0.16f), new(0.2f, 0.16f), new(0.1f, 0f)), new(0f, 0.5f, 0f))
        .Add(Solids.Slab(0.02f, Paint.Yellow, new(0f, 0.16f), new(0.2f, 0.16f), new(0.1f, 0f)), new(0.22f, 0.48f, 0f));

    /// <summary>A narrow house with a stepped front, a shop below and windows above.</summary>
    private static Mesh Shop(Color wall, Color roof, Color awning, float width = 1.1f, float height = 1.5f) =>
        Houses.Walls(width, height, 0.85f, wall).Add(Houses.Gable(width, 0.5f, 0.85f, roof, wall), new(0f, height, 0f))
            .Add(Houses.Window(width * 0.4f, 0.34f, null, Paint.Light), new(-width * 0.18f, 0.2f, -0.44f))
            .Add(Houses.Door(awning, 0.24f, 0.5f), new(width * 0.27f, 0f, -0.44f))
            .Add(Houses.Awning(width * 1.02f, 0.34f, awning, Paint.White, 5), new(0f, 0.8f, -0.42f))
            .Add(Houses.Window(0.22f, 0.28f), new(-width * 0.22f, height * 0.66f, -0.44f))
            .Add(Houses.Window(0.22f, 0.28f), new(width * 0.22f, height * 0.66f, -0.44f));

    private static Mesh Barber()
    {
        Mesh pole = new();
        // Drums 0.1 high are stacked 0.1 apart, with i % 3 repeating red, white and blue twice.
        for (int i = 0; i < 6; i++)
            pole.Add(Solids.Drum(0.07f, 0.1f, i % 3 == 0 ? Paint.Red : i % 3 == 1 ? Paint.White : Paint.Blue),
                new(0f, i * 0.1f, 0f));
        // At x 0.6 with radius 0.07 the pole begins at 0.53, just clear of the awning's half width
        // of 0.51. The ball at 0.74 covers the pole's top at 0.75.
        return Shop(Paint.Mint, Paint.Navy, Paint.Red, 1f, 1.15f).Add(pole, new(0.6f, 0.15f, -0.5f))
            .Add(Forms.Ball(0.08f, 0.14f, Paint.Gold), new(0.6f, 0.74f, -0.5f));
    }

    private static Mesh Bakery() => Shop(Paint.Cream, Paint.Brick, Paint.Orange, 1.15f, 1.1f)
        .Add(new Mesh().Add(new Mesh().Capsule(0.09f, 0.4f, Paint.Wood), default, new(0f, 0f, 70f)), new(0f, 1.35f, -0.5f))
        .Add(Houses.Chimney(0.5f), new(0.35f, 1.3f, 0.2f));

    /// <summary>
    /// The tower is 0.5 deep and centred at z -0.3, so its front is at -0.55 and the door at -0.56.
    /// The main wall ends at -0.45, which is why the side windows use -0.47 instead.
    /// </summary>
    private static Mesh School() => Houses.House(1.4f, 0.95f, 0.9f, Paint.Brick, Paint.Slate, 0.5f)
        .Add(Houses.Walls(0.5f, 1.3f, 0.5f, Paint.Brick), new(0f, 0f, -0.3f))
        .Add(Houses.Hip(0.5f, 0.5f, 0.5f, Paint.Slate), new(0f, 1.3f, -0.3f))
        .Add(Forms.Ball(0.1f, 0.16f, Paint.Gold), new(0f, 1f, -0.58f))
        .Add(Houses.Door(Paint.Blue, 0.28f, 0.5f), new(0f, 0f, -0.56f))
        .Add(Houses.Window(0.24f, 0.3f), new(-0.48f, 0.36f, -0.47f)).Add(Houses.Window(0.24f, 0.3f), new(0.48f, 0.36f, -0.47f));

    private static Mesh ClockTower()
    {
        // The face is turned to look towards -z, while the hands are modelled upright and placed
        // in front of it at -0.08. Each hand is moved by a little under half its length, so its
        // inner end still covers the centre.
        Mesh clock = new Mesh().Add(Solids.Drum(0.22f, 0.06f, Paint.White), default, new(-90f, 0f, 0f))
            .Add(new Mesh().Box(new(0.03f, 0.17f, 0.02f), 0f, Paint.Ink), new(0f, 0.07f, -0.08f))
            .Add(new Mesh().Box(new(0.12f, 0.03f, 0.02f), 0f, Paint.Ink), new(0.05f, 0f, -0.08f));
        return Houses.Walls(0.75f, 1.9f, 0.75f, Paint.Stone.Lighter())
            .Add(Solids.Block(0.9f, 0.1f, 0.9f, Paint.Brick), new(0f, 1.88f, 0f))
            .Add(Houses.Hip(0.7f, 0.8f, 0.7f, Paint.Teal), new(0f, 1.96f, 0f))
            .Add(clock, new(0f, 1.5f, -0.38f)).Add(Houses.Door(Paint.DarkWood, 0.28f, 0.5f), new(0f, 0f, -0.4f))
            .Add(Houses.Window(0.18f, 0.26f), new(0f, 0.8f, -0.38f))
            .Add(Forms.Ball(0.07f, 0.14f, Paint.Gold), new(0f, 2.8f, 0f));
    }

    /// <summary>
    /// The gable rests on the columns: both meet at 0.8, so column height and gable y must change
    /// together.
    /// </summary>
    private static Mesh Theatre() => Houses.Walls(1.4f, 1.1f, 1f, Paint.Rose.Lighter())
        .Add(Houses.Dome(0.62f, 0.55f, Paint.Purple), new(0f, 1.1f, 0.05f))
        .Add(Solids.Block(1.5f, 0.1f, 1.1f, Paint.Gold), new(0f, 1.06f, 0f))
        .Add(Solids.Drum(0.07f, 0.8f, Paint.White), new(-0.5f, 0f, -0.62f))
        .Add(Solids.Drum(0.07f, 0.8f, Paint.White), new(-0.18f, 0f, -0.62f))
        .Add(Solids.Drum(0.07f, 0.8f, Paint.White), new(0.18f, 0f, -0.62f))
        .Add(Solids.Drum(0.07f, 0.8f, Paint.White), new(0.5f, 0f, -0.62f))
        .Add(Houses.Gable(1.2f, 0.3f, 0.3f, Paint.Gold, Paint.White), new(0f, 0.8f, -0.6f))
        .Add(Solids.Star(0.12f, 0.05f, Paint.Yellow), new(0f, 1.7f, 0.05f));

    private static Mesh Bank()
    {
        Mesh bank = Houses.Walls(1.7f, 1.2f, 1f, Paint.White)
            .Add(Solids.Block(1.9f, 0.16f, 1.4f, Paint.Stone), new(0f, 0f, -0.1f));
        // Columns stand at x -0.66, -0.22, 0.22 and 0.66. They start at 0.15, inside the 0.16 high
        // step, and end at 1.21, just inside the roof that begins at 1.2, so no gap shows at
        // either end.
        for (int i = 0; i < 4; i++)
            bank.Add(Solids.Drum(0.1f, 1.06f, Paint.Cream, 0.08f, 14), new(-0.66f + i * 0.44f, 0.15f, -0.66f));
        return bank.Add(Houses.Gable(1.8f, 0.5f, 1.3f, Paint.Leaf, Paint.White), new(0f, 1.2f, -0.1f))
            .Add(new Mesh().Add(Solids.Drum(0.16f, 0.06f, Paint.Gold), default, new(-90f, 0f, 0f)), new(0f, 1.38f, -0.74f))
            .Add(Houses.Door(Paint.Leaf, 0.34f, 0.66f), new(0f, 0.14f, -0.52f));
    }

    private static Mesh TownHall()
    {
        Mesh hall = Houses.House(1.9f, 1.3f, 1.1f, Paint.Yellow.Lighter(0.45f), Paint.Red, 0.7f)
            .Add(Houses.Tower(0.3f, 2.1f, Paint.Yellow.Lighter(0.45f), Paint.Red, 0.7f), new(0f, 0f, -0.3f));
        // i % 2 picks the side and i / 2 the floor: window 3 is on the right at y 0.78. The 0.62
        // offset keeps the middle free for the tower and door.
        for (int i = 0; i < 4; i++)
            hall.Add(Houses.Window(0.22f, 0.3f), new((i % 2 == 0 ? -0.62f : 0.62f), 0.2f + i / 2 * 0.58f, -0.57f));
        return hall.Add(Houses.Door(Paint.Blue, 0.3f, 0.56f), new(0f, 0f, -0.62f))
            .Add(Houses.Flag(0.5f, Paint.Blue), new(-0.8f, 1.9f, 0f)).Add(Houses.Flag(0.5f, Paint.Blue), new(0.8f, 1.9f, 0f));
    }
}
