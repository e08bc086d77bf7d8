/*
 * Builds the meadow, the plots and the houses in code from simple solids. House returns its steps
 * as separate meshes that share one origin on the ground, so they fit together when shown at the
 * same place. The constants for walls, floor and roof are used by nearly every part of a house,
 * and a change to one moves walls, gables, rafters, roof and decorations together. The front of a
 * house looks towards negative z, where door, window and sails are.
 */
namespace Kestrane.Ombrix;

/// <summary>The meshes of the partners' meadow. A house consists of steps: each is a mesh that is added to those before it.</summary>
internal static class PartnersForms
{
    /// <summary>
    /// The walls are 4 * 0.27 = 1.08 high and stand on the floor of 0.12, so the roof begins at 1.2
    /// and its ridge lies at 2.15.
    /// </summary>
    private const float WIDTH = 2.1f, DEPTH = 2.3f, ROW = 0.27f;
    private const int ROWS = 4;
    private const float WALL = ROW * ROWS, FLOOR = 0.12f;

    /// <summary>Where the roof's slope changes, beside and above the walls, and the height of its ridge.</summary>
    private const float BREAK_X = 0.72f, BREAK_Y = 0.62f, RIDGE = 0.95f;

    private static readonly Color meadow = new(142, 204, 84);

    /// <summary>A plank on its way to the house.</summary>
    public static Mesh Plank { get; } = Solids.Block(0.9f, 0.09f, 0.2f, Paint.PaleWood);

    /// <summary>
    /// Created once and shared, like Plank. Add changes the mesh it is called on, so add these to
    /// another mesh rather than adding parts to them.
    /// </summary>
    public static Mesh Hammer { get; } = new Mesh()
        .Add(Forms.Pole(0.02f, 0.34f, Paint.Wood), new(0f, 0f, -0.06f), new(90f, 0f, 0f))
        .Add(Solids.Block(0.08f, 0.2f, 0.09f, Paint.Slate, 0.02f), new(0f, -0.1f, 0.26f));

    public static Mesh Ground()
    {
        // One post with two rails that reach to the right as far as the next post: they are 0.86
        // long, and the sections stand 0.84 apart.
        Mesh fence = new Mesh().Add(Forms.Pole(0.05f, 0.5f, Paint.White), default)
            .Add(Solids.Block(0.86f, 0.07f, 0.04f, Paint.White), new(0.42f, 0.32f, 0f))
            .Add(Solids.Block(0.86f, 0.07f, 0.04f, Paint.White), new(0.42f, 0.14f, 0f));
        Mesh ground = Land.Board(9.8f, 15.4f, 2.4f, meadow)
            .Add(Land.Path(Paint.Sand, new(0f, -7.4f), new(0.12f, -4f), new(-0.1f, 0f), new(0f, 4f), new(0f, 7f)), default)
            .Add(Land.Path(Paint.Sand, new(-4.3f, 0.1f), new(0f, 0.3f), new(4.3f, 0.1f)), default);
        foreach ((float x, float z, float radius) in ((float, float, float)[])[(-3.3f, -6.6f, 0.8f), (1.6f, -0.6f, 0.7f),
            (-1.5f, 0.9f, 0.6f), (3.6f, 0.9f, 0.8f)])
            ground.Add(Land.Patch(radius, meadow.Lighter(0.2f)), new(x, 0f, z));
        // The rails reach to the right of their posts, so the offset of 4.5 centers the whole
        // fence: it runs from about -3.8 to 3.8.
        for (int i = 0; i < 9; i++)
            ground.Add(fence, new((i - 4.5f) * 0.84f, 0f, 7.4f));
        // Each pass adds the same things to one side; the sign mirrors their places.
        foreach (float side in (float[])[-1f, 1f])
            ground.Add(Plants.Tree(null, 1.9f), new(side * 4.3f, 0f, 6f)).Add(Plants.Bush(0.6f), new(side * 4.5f, 0f, -1f))
                .Add(Plants.Tree(Paint.Orange, 1.4f), new(side * 0.25f, 0f, 6.8f))
                .Add(Hay(), new(side * 3.7f, 0f, -7.1f), new(0f, side * 30f, 0f))
                .Add(Plants.Flower(Paint.White), new(side * 1.3f, 0f, -7.2f))
                .Add(Plants.Flower(Paint.Yellow), new(side * 1.7f, 0f, -7f))
                .Add(Plants.Flower(Paint.Pink), new(side * 3f, 0f, 0.8f))
                .Add(Plants.Flower(Paint.White), new(side * 2.7f, 0f, 0.5f));
        return ground;
    }

    /// <summary>The ground of a house, with the planks that wait on it.</summary>
    public static Mesh Plot()
    {
        Mesh plot = Land.Patch(1.95f, Paint.Soil.Lighter(0.1f), 0.04f).Add(Land.Patch(1.78f, Paint.Soil.Lighter(0.25f), 0.01f), new(0f, 0.04f, 0f));
        // Stacks three layers of three planks beside the wall: i / 3 is the layer and i % 3 the
        // place in it. Plank 7 lies in the top layer at height 0.23, second in its row.
        for (int i = 0; i < 9; i++)
            plot.Add(Plank, new(WIDTH / 2f + 0.36f, 0.05f + i / 3 * 0.09f, -1.2f + i % 3 * 0.22f), new(0f, 90f, 0f), 0.7f);
        return plot;
    }

    /// <summary>Stands in front of the house until it is finished.</summary>
    public static Mesh Sawhorse()
    {
        Mesh horse = new Mesh().Add(Plank, new(0.06f, 0.46f, 0f), new(0f, 4f, 0f), 1.25f);
        // Each pair of legs leans across the middle, from 0.2 on one side to 0.06 on the other, so
        // they cross just below the plank.
        foreach (float x in (float[])[-0.32f, 0.32f])
            foreach (float side in (float[])[-1f, 1f])
                horse.Add(Solids.Stick(new(x, 0f, side * 0.2f), new(x, 0.48f, -side * 0.06f), 0.035f, Paint.Wood), default);
        return horse.Add(Solids.Block(0.5f, 0.16f, 0.02f, Paint.Grey.Lighter(), 0.01f), new(0.1f, 0.5f, -0.02f),
            new(0f, 70f, 12f))
            .Add(Solids.Block(0.14f, 0.2f, 0.06f, Paint.Orange), new(0.02f, 0.54f, -0.3f), new(0f, 70f, 12f));
    }

    /// <summary>
    /// The steps in their order: floor, frame, four rows of walls, gables, rafters, roof, door, and a last part that differs from house to
    /// house.
    /// </summary>
    public static IReadOnlyList<Mesh> House(Color wall, Color roof, Mesh last)
    {
        // There are 15 steps: floor and frame, four rows, two gables, rafters, four strips of
        // roof, door and the last part. Code that counts or shows steps depends on this number and
        // order.
        List<Mesh> steps = [Solids.Block(WIDTH + 0.16f, FLOOR, DEPTH + 0.16f, Paint.Stone), Frame()];
        for (int i = 0; i < ROWS; i++)
            steps.Add(Row(FLOOR + i * ROW, i % 2 == 0 ? wall : wall.Darker(0.07f)));
        steps.AddRange([Gable(wall, -1f), Gable(wall, 1f), Rafters()]);
        foreach (float side in (float[])[-1f, 1f])
            steps.Add(Slope(side, new(WIDTH / 2f + 0.12f, -0.12f), new(BREAK_X, BREAK_Y), roof));
        // The upper strips begin 0.02 farther out than the break, so they overlap the lower ones
        // and leave no gap there.
        foreach (float side in (float[])[-1f, 1f])
            steps.Add(Slope(side, new(BREAK_X + 0.02f, BREAK_Y), new(0f, RIDGE), roof.Lighter(0.12f)));
        steps.AddRange([Door(wall), last]);
        return steps;
    }

    /// <summary>
    /// Stands on the ridge, a little behind the front gable.
    /// </summary>
    public static Mesh Flag(Color color) => new Mesh()
        .Add(Houses.Flag(1f, color), new(0f, FLOOR + WALL + RIDGE, -DEPTH / 2f + 0.2f), default, 1.2f);

    /// <summary>
    /// The cross is built lying flat around an upright hub, then turned by -90 degrees so that the
    /// hub points out of the front gable. The result includes the flag, as a house takes just one
    /// last part.
    /// </summary>
    public static Mesh Sails(Color color)
    {
        Mesh sails = Solids.Drum(0.14f, 0.2f, Paint.DarkWood).Add(Forms.Ball(0.1f, 0.16f, Paint.Gold), new(0f, 0.14f, 0f));
        for (int i = 0; i < 4; i++)
            sails.Add(new Mesh().Add(Solids.Block(0.07f, 0.06f, 1.25f, Paint.DarkWood), new(0f, 0.04f, 0.62f))
                .Add(Solids.Block(0.34f, 0.04f, 0.86f, color), new(0.16f, 0.06f, 0.78f)), default, new(0f, 45f + i * 90f, 0f));
        return new Mesh().Add(sails, new(0f, FLOOR + WALL + 0.42f, -DEPTH / 2f - 0.14f), new(-90f, 0f, 0f))
            .Add(Flag(color), default);
    }

    /// <summary>
    /// A bale on its side: the drum is raised by its radius of 0.36 to rest on the ground, and a
    /// thin light disc covers its front end.
    /// </summary>
    private static Mesh Hay() => new Mesh().Add(Solids.Drum(0.36f, 0.5f, Paint.Yellow.Darker(0.08f)), new(0f, 0.36f, -0.25f),
        new(90f, 0f, 0f))
        .Add(Solids.Drum(0.28f, 0.02f, Paint.Light), new(0f, 0.36f, -0.26f), new(-90f, 0f, 0f));

    private static Mesh Frame()
    {
        Mesh frame = new();
        // The signs of x and z choose the four corners. The posts are 0.04 higher than the walls.
        foreach ((float x, float z) in ((float, float)[])[(-1f, -1f), (1f, -1f), (1f, 1f), (-1f, 1f)])
            frame.Add(Solids.Block(0.15f, WALL + 0.04f, 0.15f, Paint.White),
                new(x * (WIDTH / 2f - 0.02f), FLOOR, z * (DEPTH / 2f - 0.02f)));
        foreach (float side in (float[])[-1f, 1f])
            frame.Add(Solids.Block(0.1f, 0.1f, DEPTH, Paint.PaleWood),
                new(side * (WIDTH / 2f - 0.03f), FLOOR + WALL - 0.08f, 0f))
                .Add(Solids.Block(WIDTH, 0.1f, 0.1f, Paint.PaleWood),
                new(0f, FLOOR + WALL - 0.08f, side * (DEPTH / 2f - 0.03f)));
        return frame;
    }

    private static Mesh Row(float height, Color color)
    {
        Mesh row = new();
        // The boards are 0.02 lower than a row, which leaves a seam, and 0.1 shorter than the
        // house, so their ends disappear in the corner posts.
        foreach (float side in (float[])[-1f, 1f])
            row.Add(Solids.Block(WIDTH - 0.1f, ROW - 0.02f, 0.08f, color, 0.02f), new(0f, height, side * (DEPTH / 2f - 0.02f)))
                .Add(Solids.Block(0.08f, ROW - 0.02f, DEPTH - 0.1f, color, 0.02f),
                new(side * (WIDTH / 2f - 0.02f), height, 0f));
        return row;
    }

    private static Mesh Gable(Color wall, float side)
    {
        float half = WIDTH / 2f;
        Mesh gable = new Mesh().Add(Solids.Slab(0.08f, wall.Lighter(0.06f), new(-half, 0f), new(half, 0f),
            new(BREAK_X, BREAK_Y), new(0f, RIDGE), new(-BREAK_X, BREAK_Y)),
            new(0f, FLOOR + WALL, side * (DEPTH / 2f - 0.02f)));
        for (int i = 1; i < 4; i++)
        {
            // Fits each strip to the slanted edge. At y = 0.2 half the width is about 0.94,
            // between 1.05 at the wall and 0.72 at the break. This holds only below BREAK_Y, and
            // the last strip, at 0.6, is just under it.
            float y = i * 0.2f, width = float.Lerp(half, BREAK_X, y / BREAK_Y);
            gable.Add(new Mesh().Box(new(2f * width, 0.025f, 0.02f), 0f, wall.Darker(0.18f)),
                new(0f, FLOOR + WALL + y, side * (DEPTH / 2f + 0.025f)));
        }

        return side > 0f ? gable : gable.Add(Houses.Window(0.34f, 0.34f, glass: Paint.Ink),
            new(0f, FLOOR + WALL + 0.16f, -DEPTH / 2f - 0.02f));
    }

    private static Mesh Rafters()
    {
        Mesh rafters = new();
        for (int i = 0; i < 4; i++)
        {
            // Spreads four rafters evenly from z = -1.05 to 1.05. Each follows the outline of the
            // gables.
            float z = (i / 3f - 0.5f) * (DEPTH - 0.2f), y = FLOOR + WALL;
            rafters.Add(Solids.Rail(0.045f, Paint.PaleWood, new(-WIDTH / 2f, y, z), new(-BREAK_X, y + BREAK_Y, z),
                new(0f, y + RIDGE, z), new(BREAK_X, y + BREAK_Y, z), new(WIDTH / 2f, y, z)), default);
        }

        return rafters;
    }

    /// <summary>A strip of one half of the roof, from its lower to its upper edge.</summary>
    private static Mesh Slope(float side, Vector2 low, Vector2 high, Color color)
    {
        Vector2 way = high - low, middle = (low + high) / 2f;
        Mesh slope = new Mesh().Box(new(way.Length() + 0.06f, 0.09f, DEPTH + 0.36f), 0.03f, color);
        // The way leads inwards, so its x is negative and is turned round to get an angle below 90
        // degrees: about 59 for the lower strip and 24 for the upper. The side then mirrors both
        // place and tilt.
        float tilt = float.RadiansToDegrees(MathF.Atan2(way.Y, -way.X));
        return new Mesh().Add(slope, new(side * middle.X, FLOOR + WALL + middle.Y + 0.05f, 0f), new(0f, 0f, -side * tilt));
    }

    private static Mesh Door(Color wall)
    {
        Mesh door = Solids.Block(0.86f, 0.9f, 0.08f, Paint.White)
            .Add(Solids.Block(0.74f, 0.82f, 0.1f, wall.Darker(0.1f)), default);
        // The two passes draw the two diagonals of a cross, slightly in front of the panel.
        foreach (float side in (float[])[-1f, 1f])
            door.Add(Solids.Stick(new(-0.33f * side, 0.05f, -0.06f), new(0.33f * side, 0.77f, -0.06f), 0.035f, Paint.White),
                default);
        return new Mesh().Add(door, new(0f, FLOOR, -DEPTH / 2f - 0.04f));
    }
}
