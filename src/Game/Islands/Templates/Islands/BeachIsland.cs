/*
 * Builds the five-building beach island and hands it to the base class as the function `Plan`,
 * which is run lazily and possibly on a worker thread. Each building has its own function that
 * merges simple solids into one mesh, and `Plan` puts them in a list with the ground, the
 * decorations and the colours of the sea. Nothing is kept between calls except the colour of the
 * sand. Meshes stand on y = 0 and have their fronts at negative z, so offsets in these functions
 * are relative to the building, not to the island.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Beach")]
internal sealed class BeachIsland() : IslandLayout(Plan)
{
    private static readonly Color sand = new(255, 224, 160);

    /// <summary>
    /// Five buildings select the base class's row of five places, where the last one, the beach
    /// house, stands alone in the middle at the back. Moving an entry changes both its number and
    /// its place. `Haze` and `Shade` aren't set here and keep the values from the constructor of
    /// `IslandPlan`.
    /// </summary>
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Cream, sand.Darker(0.12f), sand)
            .Add(Land.Path(Paint.PaleWood, new(0f, -3.7f), new(0.1f, -1.4f), new(0f, 0.9f)), default)
            .Edge(Plants.Palm(1.7f), 305f).Edge(Plants.Palm(1.4f), 48f, 150f).Edge(Plants.Palm(1.2f), 112f, 60f)
            .Edge(Plants.Rock(0.6f, Paint.Cream), 248f),
        Feast = new Mesh().Rim(Torch(), 14).Rim(Plants.Flower(Paint.Pink, 0.24f), 14, 0.5f),
        Buildings =
        [
            new(Parasol()), new(Canoe(), 24f), new(IceCreamStand(), 8f), new(PalmGarden()), new(BeachHouse())
        ],
        Life = ["dolphin", "seagull", "crab"],
        Sea = new(18, 150, 220),
        Shallows = new(92, 236, 214)
    };

    /// <summary>
    /// The flame starts at 0.48, a little below the end of the pole at 0.5, so that no gap shows.
    /// </summary>
    private static Mesh Torch() => Forms.Pole(0.03f, 0.5f, Paint.DarkWood)
        .Add(Forms.Ball(0.09f, 0.22f, Paint.Orange, Paint.Yellow, 8), new(0f, 0.48f, 0f));

    private static Mesh Parasol()
    {
        // The cloth is made around its own centre, so that it can be lifted onto the pole in one
        // step.
        Mesh cloth = new();
        for (int i = 0; i < 8; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 8f);
            // The balls are 45 degrees apart and overlap into one scalloped edge. Their number
            // must be even, or two red ones would meet where the circle closes. For i = 2 the
            // angle is 90 degrees, which gives a red ball at x = 0, z = 0.42.
            cloth.Add(Forms.Ball(0.3f, 0.2f, i % 2 == 0 ? Paint.Red : Paint.White, segments: 10),
                new(cos * 0.42f, 0f, sin * 0.42f));
        }

        return Forms.Pole(0.04f, 1.3f, Paint.White).Add(cloth, new(0f, 1.14f, 0f))
            .Add(Houses.Dome(0.5f, 0.3f, Paint.Red), new(0f, 1.2f, 0f))
            .Add(Solids.Block(0.5f, 0.1f, 1.1f, Paint.Sky), new(-0.55f, 0f, 0f), new(0f, 8f, 0f))
            .Add(Solids.Block(0.5f, 0.1f, 1.1f, Paint.Yellow), new(0.55f, 0f, 0f), new(0f, -8f, 0f))
            .Add(Forms.Ball(0.17f, 0.34f, Paint.Red, Paint.White), new(0.15f, 0f, -0.75f));
    }

    private static Mesh Canoe()
    {
        // `Add` moves the mesh that is added, not the one that receives it, so the hull goes into
        // an empty mesh to be raised by 0.16. The two posts added at the end reach from the ground
        // to 0.36 and so end inside it.
        Mesh hull = new Mesh().Add(Solids.Hull(1.9f, 0.62f, 0.4f, Paint.Orange, Paint.DarkWood), new(0f, 0.16f, 0f))
            .Add(Solids.Block(0.16f, 0.06f, 0.56f, Paint.PaleWood), new(-0.34f, 0.6f, 0f))
            .Add(Solids.Block(0.16f, 0.06f, 0.56f, Paint.PaleWood), new(0.34f, 0.6f, 0f));
        // The paddle is a mesh of its own so that shaft and blade tilt together by 24 degrees.
        Mesh paddle = Forms.Pole(0.025f, 1f, Paint.PaleWood)
            .Add(Solids.Block(0.2f, 0.34f, 0.04f, Paint.Red), new(0f, 0.9f, 0f));
        return hull.Add(paddle, new(0.75f, 0f, -0.3f), new(0f, 0f, 24f))
            .Add(Forms.Pole(0.05f, 0.36f, Paint.Wood), new(-0.6f, 0f, 0f))
            .Add(Forms.Pole(0.05f, 0.36f, Paint.Wood), new(0.6f, 0f, 0f));
    }

    /// <summary>
    /// The back posts are 1.3 high and the front ones 1.2, which matches a roof that falls towards
    /// the customer's side. The large ice cream stands on top as a sign.
    /// </summary>
    private static Mesh IceCreamStand() => Solids.Block(1.3f, 0.62f, 0.7f, Paint.Mint)
        .Add(Solids.Block(1.4f, 0.08f, 0.8f, Paint.White), new(0f, 0.62f, 0f))
        .Add(Forms.Pole(0.035f, 1.3f, Paint.White), new(-0.6f, 0f, 0.3f))
        .Add(Forms.Pole(0.035f, 1.3f, Paint.White), new(0.6f, 0f, 0.3f))
        .Add(Forms.Pole(0.035f, 1.2f, Paint.White), new(-0.6f, 0f, -0.3f))
        .Add(Forms.Pole(0.035f, 1.2f, Paint.White), new(0.6f, 0f, -0.3f))
        .Add(Houses.Awning(1.5f, 0.95f, Paint.Pink, Paint.White), new(0f, 1.4f, 0.4f))
        .Add(IceCream(), new(0.15f, 1.45f, 0.1f));

    /// <summary>
    /// The profile starts at radius 0, which makes the tip of the cone, and returns to 0 at 0.42 to
    /// close the top. Each ball starts below the top of the part under it (0.36, 0.6, 0.86), so
    /// they look pressed together.
    /// </summary>
    private static Mesh IceCream() => new Mesh()
        .Lathe(16, (0f, 0f, Paint.Wood), (0.2f, 0.42f, Paint.PaleWood), (0f, 0.42f, Paint.PaleWood))
        .Add(Forms.Ball(0.22f, 0.36f, Paint.Pink, Paint.White), new(0f, 0.36f, 0f))
        .Add(Forms.Ball(0.17f, 0.3f, Paint.Cream, Paint.White), new(0f, 0.6f, 0f))
        .Add(Forms.Ball(0.06f, 0.12f, Paint.Red), new(0f, 0.86f, 0f));

    /// <summary>
    /// The second palm is turned by 200 degrees, so the two don't face the same way.
    /// </summary>
    private static Mesh PalmGarden() => Land.Patch(0.95f, Paint.Grass, 0.05f)
        .Add(Plants.Palm(1.6f), new(-0.35f, 0f, 0.3f)).Add(Plants.Palm(1.25f), new(0.4f, 0f, 0.1f), new(0f, 200f, 0f))
        .Add(Solids.Hoop(0.24f, 0.035f, Paint.White), new(0f, 0.12f, -0.45f), new(0f, 90f, 0f), 0.4f)
        .Add(Plants.Bush(0.3f), new(-0.6f, 0f, -0.4f)).Add(Plants.Flower(Paint.Pink, 0.3f), new(0.2f, 0f, -0.6f))
        .Add(Plants.Flower(Paint.Yellow, 0.3f), new(0.5f, 0f, -0.5f))
        .Add(Solids.Block(0.7f, 0.04f, 0.34f, Paint.Red, 0.02f), new(0.1f, 0.42f, -0.2f));

    private static Mesh BeachHouse()
    {
        Mesh house = new();
        // There are four posts at the corners and a fifth at the middle of the front, from the
        // pair (0, -1).
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1), (0, -1)])
            house.Add(Forms.Pole(0.08f, 0.5f, Paint.DarkWood), new(x * 1.1f, 0f, z * 0.6f));
        // The layers overlap from the ground up: posts to 0.5, deck from 0.46 to 0.56, house from
        // 0.54. The house is moved back by 0.2, which leaves a porch, and its door and windows at
        // z = -0.33 lie just before its front wall at -0.3. The two rails leave x from -0.35 to
        // 0.35 open for the door and for the steps, which are 0.6 wide. Moving the door means
        // moving this gap too.
        return house.Add(Solids.Block(2.6f, 0.1f, 1.7f, Paint.PaleWood), new(0f, 0.46f, 0f))
            .Add(Houses.House(2f, 0.95f, 1f, Paint.Sky, Paint.Orange, 0.65f), new(0f, 0.54f, 0.2f))
            .Add(Houses.Door(Paint.White, 0.34f, 0.58f), new(0f, 0.55f, -0.33f))
            .Add(Houses.Window(), new(-0.6f, 0.95f, -0.33f)).Add(Houses.Window(), new(0.6f, 0.95f, -0.33f))
            .Add(Solids.Rail(0.03f, Paint.White, new(-1.25f, 0.85f, -0.8f), new(-0.35f, 0.85f, -0.8f)), default)
            .Add(Solids.Rail(0.03f, Paint.White, new(0.35f, 0.85f, -0.8f), new(1.25f, 0.85f, -0.8f)), default)
            .Add(Solids.Block(0.6f, 0.3f, 0.22f, Paint.Wood), new(0f, 0f, -1f))
            .Add(Solids.Block(0.6f, 0.16f, 0.22f, Paint.Wood), new(0f, 0f, -1.2f))
            .Add(SurfBoard(), new(1.15f, 0.5f, -0.55f), new(0f, 0f, 10f));
    }

    /// <summary>
    /// A ball stretched to a height of 1.1 makes the board, which stands upright until the caller
    /// tilts it.
    /// </summary>
    private static Mesh SurfBoard() => new Mesh().Add(Forms.Ball(0.16f, 1.1f, Paint.Red, Paint.Yellow, 12), default);
}
