/*
 * Builds the shapes of the rocket scene in code, from turned profiles, solids and smaller meshes
 * that are added together. The properties are built once, when the class is initialised, while
 * Planet builds a new mesh on each call. The private methods return parts, such as a fin or a
 * canopy, which the properties then place. A profile lists radius, height and colour from point to
 * point. Hull, Frame and Glass share one origin, and RIM and TIP are the heights at which they
 * meet.
 */
namespace Kestrane.Ombrix;

/// <summary>The meshes of the rocket: a barrel with a window, and a parasol for its tip.</summary>
internal static class RocketForms
{
    /// <summary>The heights of the pilot's floor and of the tip.</summary>
    public const float FLOOR = 0.84f, TIP = 3.06f;

    /// <summary>
    /// The height at which the rocket stands on the island. RocketFlight lifts the rocket by it and
    /// Island builds the launch ring from it, so both follow a change.
    /// </summary>
    public const float PAD_HEIGHT = 0.62f;

    /// <summary>The size of the island.</summary>
    private const float WIDTH = 7.4f, DEPTH = 5.2f;

    /// <summary>
    /// RIM is the height of the hull's open top; WAIST and NECK are radii, at its widest part and
    /// at that top.
    /// </summary>
    private const float RIM = 1.78f, WAIST = 0.84f, NECK = 0.74f;
    /// <summary>
    /// Has to be even: Canopy alternates two colours around the circle, and with an odd number the
    /// last gore would have the colour of the first. Lines hangs a cord on every second rib, so 14
    /// gores get 7 cords.
    /// </summary>
    private const int GORES = 14;

    /// <summary>
    /// These stay above the meshes, because static initialisers run in the order of the text.
    /// Further down, they would still be default colours when Hull is built.
    /// </summary>
    private static readonly Color night = new(59, 63, 168), brass = new(255, 196, 84), coral = new(240, 78, 84);

    /// <summary>The hull, open at the top so that the pilot can look out.</summary>
    public static Mesh Hull { get; } = new Mesh()
        .Lathe(
            36, (0.34f, 0.06f, Paint.Slate), (0.44f, 0f, Paint.Slate), (0.46f, 0.05f, Paint.Grey), (0.3f, 0.3f, Paint.Grey))
        .Lathe(
            40, (0.3f, 0.26f, coral.Darker()), (0.56f, 0.28f, coral), (0.72f, 0.54f, coral), (0.76f, 0.62f, coral), (0.76f, 0.62f, Paint.White),
            (WAIST, 1.02f, Paint.White), (WAIST - 0.01f, 1.36f, Paint.White), (0.8f, 1.66f, Paint.White), (NECK + 0.04f, RIM, Paint.White),
            (NECK - 0.06f, RIM, night.Darker()), (NECK - 0.08f, RIM - 0.2f, night.Darker()), (0f, RIM - 0.24f, night.Darker()))
        .Add(Solids.Hoop(NECK + 0.01f, 0.06f, brass, 40), new(0f, RIM + 0.01f, NECK + 0.01f), new(-90f, 0f, 0f))
        .Add(Solids.Hoop(0.77f, 0.045f, brass, 40), new(0f, 0.64f, 0.77f), new(-90f, 0f, 0f))
        .Around(Forms.Ball(0.035f, 0.07f, brass, segments: 8), 16, 0.82f, 1.5f)
        .Add(Solids.Star(0.24f, 0.08f, brass), new(0f, 1.14f, -0.84f))
        .Around(Fin(), 4, 0f, 0f);

    /// <summary>The frame that holds the tip over the pilot's head.</summary>
    public static Mesh Frame { get; } = new Mesh().Around(Forms.Pole(0.035f, TIP - RIM, brass), 4, NECK - 0.03f, RIM, start: 0.5f);

    /// <summary>
    /// Reaches from the rim to the tip and bulges by 0.05 halfway, at height (1.78 + 3.06) / 2 =
    /// 2.42.
    /// </summary>
    public static Mesh Glass { get; } =
        new Mesh().Lathe(36, (NECK, RIM, Color.White), (NECK + 0.05f, (RIM + TIP) / 2f, Color.White), (NECK, TIP, Color.White));

    /// <summary>The parasol. Closed it is the tip; open, it carries the pilot down.</summary>
    public static Mesh Tip { get; } = Canopy(0.86f, 0.62f, 0.5f, 1.36f).Add(Forms.Ball(0.09f, 0.18f, brass), new(0f, 1.3f, 0f))
        .Add(Solids.Hoop(0.8f, 0.05f, brass, 40), new(0f, 0f, 0.8f), new(-90f, 0f, 0f));

    /// <summary>
    /// The cords start at radius 1.44, a little inside the cloth's edge at 1.5.
    /// </summary>
    public static Mesh Parachute { get; } = Canopy(1.5f, 0.42f, 0.66f, 0.78f)
        .Add(Forms.Ball(0.1f, 0.2f, brass), new(0f, 0.72f, 0f)).Add(Lines(1.44f, -1.9f), default);

    public static Mesh Umbrella { get; } = Canopy(0.78f, 0.22f, 0.62f, 0.42f)
        .Add(Solids.Stick(new(0.36f, -1.5f, -0.24f), new(0f, 0.3f, 0f), 0.03f, Paint.DarkWood), default)
        .Add(Forms.Ball(0.05f, 0.12f, brass), new(0f, 0.4f, 0f));

    /// <summary>The flame, which hangs from its upper end. Each layer lies before the one around it.</summary>
    public static Mesh Flame { get; } = new Mesh()
        .Add(Tongue(0.44f, 2.5f, new Color(255, 106, 52)), default)
        .Add(Tongue(0.31f, 1.8f, new Color(255, 168, 44)), new(0f, 0f, -0.2f))
        .Add(Tongue(0.19f, 1.1f, new Color(255, 240, 160)), new(0f, 0f, -0.38f));

    public static Mesh Puff { get; } = new Mesh().Capsule(0.5f, 0f, Color.White);

    /// <summary>Clouds with a flat base, each of a different shape.</summary>
    public static IReadOnlyList<Mesh> Clouds { get; } =
    [
        Cloud((-1.9f, 0.62f), (-0.95f, 1.05f), (0.25f, 1.4f), (1.35f, 0.95f), (2.15f, 0.5f)),
        Cloud((-1.3f, 0.72f), (-0.2f, 1.2f), (0.95f, 0.8f), (1.7f, 0.42f)),
        Cloud((-2.5f, 0.5f), (-1.7f, 0.9f), (-0.5f, 1.15f), (0.6f, 1.5f), (1.9f, 0.85f), (2.7f, 0.55f)),
    ];

    /// <summary>A sheet for a picture of the ground, just above the grass.</summary>
    public static Mesh Ground { get; } = new Mesh().Add(new Mesh().Sheet(WIDTH * 0.84f, DEPTH * 0.84f, Color.White), new(0f, 0.03f, 0f));

    /// <summary>
    /// The third barrel stands at 0.72, on top of the other two, which are 0.7 high.
    /// </summary>
    public static Mesh Island { get; } = Land.Board(WIDTH, DEPTH, 2f, Paint.Grass)
        .Add(Land.Patch(1.9f, Paint.Grass.Lighter(0.24f), 0.02f), default)
        .Add(Solids.Drum(1.42f, 0.24f, Paint.PaleWood, 1.36f, 32), default)
        .Around(Solids.Block(0.3f, 0.12f, 0.08f, coral), 14, 1.4f, 0.07f)
        .Around(Solids.Stick(new(0f, 0f, 0.2f), new(0f, PAD_HEIGHT - 0.2f, -0.3f), 0.07f, Paint.Wood), 6, 0.86f, 0.22f, start: 0.5f)
        .Add(Solids.Hoop(0.62f, 0.08f, Paint.DarkWood, 32), new(0f, PAD_HEIGHT - 0.02f, 0.62f), new(-90f, 0f, 0f))
        .Add(Tower(), new(-2.05f, 0f, 0.5f)).Add(Barrel(Paint.Sky), new(2.1f, 0f, 0.7f)).Add(Barrel(coral), new(2.66f, 0f, 0.3f))
        .Add(Barrel(brass), new(2.34f, 0.72f, 0.5f), new(0f, 30f, 0f))
        .Add(Plants.Bush(0.7f), new(-3f, 0f, 1.7f)).Add(Plants.Bush(0.6f, Paint.Pink), new(3f, 0f, 1.6f))
        .Add(Plants.Flower(Paint.White, 0.2f), new(-3f, 0f, -0.9f), default, 1.6f)
        .Add(Plants.Flower(Paint.Pink, 0.2f), new(-2.7f, 0f, -1.3f), default, 1.6f)
        .Add(Plants.Flower(Paint.White, 0.2f), new(3f, 0f, -0.8f), default, 1.6f);

    /// <summary>The sea from very far away, with islands and clouds. Its top is at height 0.</summary>
    public static Mesh Planet(float radius)
    {
        const int RINGS = 40;
        Color water = new(30, 132, 232), shallows = new(84, 206, 250);
        var outline = new (float, float, Color)[RINGS];
        // Goes a quarter of a circle, from the equator at height -radius up to the pole at height
        // 0. The lower half of the globe is left out.
        for (int i = 0; i < RINGS; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.PI / 2f / (RINGS - 1));
            // The last radius is set to exactly 0, because the cosine of a quarter turn isn't
            // quite 0 in floats. The cube keeps the second colour near the top: halfway up the arc
            // its share is only about 0.35.
            outline[i] = (i == RINGS - 1 ? 0f : cos * radius, sin * radius - radius, Forms.Mix(water, shallows, sin * sin * sin));
        }

        Mesh planet = new Mesh().Lathe(96, outline);
        for (int i = 0; i < 34; i++)
        {
            // The islands lie in a spiral around the top, like the seeds of a sunflower.
            float away = 31f * MathF.Sqrt((i + 0.5f) / 34f), size = radius * (0.028f + 0.016f * (i % 4));
            // Every third patch is an island, which makes 12 of the 34; the others are white
            // clouds.
            Color color = i % 3 == 0 ? Paint.Grass : Color.White;
            Mesh patch = new Mesh().Lathe(18, (size, radius - 0.1f, color), (size * 0.9f, radius + 0.04f, color), (0f, radius + 0.14f, color));
            // The sand is wider than the grass but ends lower, at 0.1 instead of 0.14 above the
            // sea, so it shows only as a beach around it.
            if (i % 3 == 0)
                patch.Lathe(18, (size * 1.24f, radius - 0.12f, Paint.Sand), (size * 1.16f, radius, Paint.Sand), (0f, radius + 0.1f, Paint.Sand));
            // The patch was built at height radius, so the inner tilt moves it along the globe's
            // surface, from about 3.8 degrees for the first to 30.8 for the last. The outer step
            // turns it around the axis and lowers it by the radius, like the sea.
            planet.Add(new Mesh().Add(patch, default, new(away, 0f, 0f)), new(0f, -radius, 0f), new(0f, i * 137.5f, 0f));
        }

        return planet;
    }

    /// <param name="heaps">The position and size of each heap, from left to right.</param>
    private static Mesh Cloud(params ReadOnlySpan<(float Side, float Size)> heaps)
    {
        Color low = new(214, 230, 255);
        Mesh cloud = new();
        // The lowest two heights don't grow with the heap, which gives all heaps one flat base.
        // Sizes 0.5 and 1.5 both begin at -0.12, but end at about 0.6 and 1.79.
        foreach ((float side, float size) in heaps)
            cloud.Add(new Mesh().Lathe(
                26, (0f, -0.12f, low), (size * 0.8f, -0.1f, low), (size, 0.12f * size, low),
                (size * 0.99f, 0.34f * size, Color.White), (size * 0.87f, 0.7f * size, Color.White),
                (size * 0.6f, 0.99f * size, Color.White), (size * 0.3f, 1.14f * size, Color.White),
                (0f, 1.19f * size, Color.White)), new(side, 0f, 0.3f * size));
        return cloud;
    }

    /// <summary>
    /// The origin is at the upper end, so stretching the mesh lengthens it downwards. With length
    /// 2.5, it is widest at -0.45 and ends in a point at -2.5.
    /// </summary>
    private static Mesh Tongue(float radius, float length, Color color) => new Mesh().Lathe(
        20, (0f, -length, color), (radius * 0.34f, -length * 0.74f, color), (radius * 0.8f, -length * 0.42f, color), (radius, -length * 0.18f, color),
        (radius * 0.72f, 0f, color), (0f, 0.04f, color));

    /// <summary>
    /// The outline already contains the distance from the rocket's axis, 0.62 to 1.22, so Hull
    /// spreads the fins with radius 0. The turn by 45 degrees sets them diagonally, away from the
    /// star on the front.
    /// </summary>
    private static Mesh Fin()
    {
        Mesh fin = Solids.Slab(0.12f, coral, new(0.62f, 0.36f), new(0.74f, 1.02f), new(0.98f, 0.82f),
            new(1.2f, 0.3f), new(1.22f, -0.14f), new(1.04f, -0.1f), new(0.9f, 0.16f));
        return new Mesh().Add(fin, default, new(0f, 45f, 0f));
    }

    /// <summary>Cloth between ribs, in two colours.</summary>
    private static Mesh Canopy(float radius, float shoulder, float narrowing, float height)
    {
        Mesh canopy = new();
        for (int i = 0; i < GORES; i++)
        {
            Color color = i % 2 == 0 ? coral : Paint.Cream;
            Vector2 one = Rib(i), other = Rib(i + 1);
            // Two prisms make each gore: the lower one narrows up to the shoulder, and the upper
            // one goes on from that same width to a point. For the parachute, the radius is 1.5 at
            // the edge, 0.99 at height 0.42 and 0 at 0.78.
            canopy.Add(new Mesh().Prism(shoulder, color, [default, one * radius, other * radius], top: narrowing), default)
                .Add(new Mesh().Prism(
                    height - shoulder, color, [default, one * radius * narrowing, other * radius * narrowing], top: 0f), new(0f, shoulder, 0f));
        }

        return canopy;

        // Index GORES is a full turn after index 0, so the last gore closes the circle.
        static Vector2 Rib(int index)
        {
            (float sin, float cos) = MathF.SinCos((index + 0.5f) * MathF.Tau / GORES);
            return new(cos, sin);
        }
    }

    private static Mesh Lines(float radius, float length)
    {
        Mesh lines = new();
        for (int i = 0; i < GORES / 2; i++)
        {
            (float sin, float cos) = MathF.SinCos((2 * i + 0.5f) * MathF.Tau / GORES);
            // The length is negative, as the cords hang down. They meet close to the axis, 0.4
            // above that depth: -1.9 ends them at -1.5.
            lines.Add(Solids.Stick(new(cos * radius, 0f, sin * radius), new(cos * 0.16f, length + 0.4f, sin * 0.16f), 0.014f, Paint.Cream), default);
        }

        return lines;
    }

    /// <summary>A tower of planks that reaches up to the window.</summary>
    private static Mesh Tower()
    {
        // This WIDTH hides the island's constant of the same name within the method.
        const float WIDTH = 0.8f, FLOOR_HEIGHT = 0.85f;
        const int FLOORS = 4;
        Mesh tower = new();
        for (int corner = 0; corner < 4; corner++)
            tower.Add(
                Solids.Block(0.12f, FLOORS * FLOOR_HEIGHT, 0.12f, Paint.Wood), new((corner % 2 - 0.5f) * WIDTH, 0f, (corner / 2 - 0.5f) * WIDTH));
        for (int floor = 0; floor < FLOORS; floor++)
        {
            // The side changes with each floor, so the braces zigzag: the first runs from -0.4 to
            // 0.4, and the next starts there and runs back.
            float low = floor * FLOOR_HEIGHT, high = low + FLOOR_HEIGHT, side = floor % 2 == 0 ? 0.5f : -0.5f;
            tower.Add(Solids.Block(WIDTH + 0.2f, 0.08f, WIDTH + 0.2f, Paint.PaleWood), new(0f, high - 0.06f, 0f))
                .Add(Solids.Stick(new(-side * WIDTH, low, -WIDTH / 2f), new(side * WIDTH, high, -WIDTH / 2f), 0.04f, Paint.PaleWood), default)
                .Add(Solids.Stick(new(WIDTH / 2f, low, -side * WIDTH), new(WIDTH / 2f, high, side * WIDTH), 0.04f, Paint.PaleWood), default);
        }

        // The gangway lies at 4 * 0.85 - 1 = 2.4, which is the height of the hull's rim on the
        // pad, PAD_HEIGHT + RIM. It is derived from the tower alone, so a change to either
        // constant needs one here too.
        return tower.Add(Solids.Block(0.9f, 0.07f, 0.44f, Paint.PaleWood), new(0.74f, FLOORS * FLOOR_HEIGHT - 1f, -0.1f))
            .Add(Houses.Flag(1f, coral), new(-0.3f, FLOORS * FLOOR_HEIGHT, 0f));
    }

    /// <summary>
    /// Each hoop is laid flat and moved by its own radius to be centred on the axis, so radius and
    /// offset have to change together.
    /// </summary>
    private static Mesh Barrel(Color color) => new Mesh()
        .Lathe(20, (0.24f, 0f, color), (0.32f, 0.34f, color), (0.24f, 0.7f, color), (0f, 0.7f, Paint.PaleWood))
        .Add(Solids.Hoop(0.29f, 0.025f, Paint.Slate, 20), new(0f, 0.16f, 0.29f), new(-90f, 0f, 0f))
        .Add(Solids.Hoop(0.29f, 0.025f, Paint.Slate, 20), new(0f, 0.54f, 0.29f), new(-90f, 0f, 0f));
}
