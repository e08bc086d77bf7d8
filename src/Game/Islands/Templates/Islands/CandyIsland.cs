/*
 * Builds the six-building island of sweets and passes it to the base class as the function `Plan`,
 * which is run lazily and possibly on a worker thread. The building functions merge turned
 * profiles, drums and balls into one mesh each, and several reuse `Lollipop`, `Cane` and `Drop`,
 * which also decorate the shore. Repeated details take their colours from `sweets` by index.
 * Heights are written as plain numbers that depend on each other, so a change to a lower layer
 * must be carried to those above it.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Candy")]
internal sealed class CandyIsland() : IslandLayout(Plan)
{
    private static readonly Color icing = new(255, 190, 214), chocolate = new(134, 78, 56), waffle = new(240, 184, 110);
    /// <summary>
    /// The loops below index this with `i % 6` or with i up to 4, so it must keep at least six
    /// colours; colours after the sixth would not be used.
    /// </summary>
    private static readonly Color[] sweets = [Paint.Red, Paint.Yellow, Paint.Mint, Paint.Sky, Paint.Purple, Paint.Orange];

    /// <summary>
    /// The order decides number and place: the gingerbread house and the cake palace, as fifth and
    /// sixth, go to the back. This plan sets its own `Sky` and `Haze`, but keeps `Shade` from the
    /// constructor of `IslandPlan`.
    /// </summary>
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(waffle, chocolate, icing)
            .Add(Land.Path(Paint.White, new(0f, -3.6f), new(0.15f, 0f), new(0f, 3f)), default)
            .Edge(Lollipop(Paint.Red, 1.4f), 306f).Edge(Lollipop(Paint.Teal, 1.2f), 54f).Edge(Drop(Paint.Purple), 106f)
            .Edge(Drop(Paint.Mint), 252f).Edge(Lollipop(Paint.Yellow, 1f), 328f),
        Feast = new Mesh().Rim(Cane(), 12).Rim(Drop(Paint.Yellow), 12, 0.5f),
        Buildings =
        [
            new(Lollipops()), new(IceCone()), new(DoughnutArch()), new(Cupcake()), new(GingerbreadHouse(), 8f),
            new(CakePalace())
        ],
        Life = ["duck", "bee", "butterfly"],
        Sea = new(120, 130, 230),
        Shallows = new(180, 220, 255),
        Sky = new(170, 150, 240),
        Haze = new(255, 220, 240)
    };

    /// <summary>
    /// The disc is turned around an upright axis, so an inner mesh first tips it by 90 degrees to
    /// stand on edge, and the outer one lifts it. White bands are only on one face, which the
    /// negative angle turns to the front. With a radius of 0.33 and its centre 0.2 above the stick,
    /// the disc hides the end of the stick.
    /// </summary>
    private static Mesh Lollipop(Color color, float height) => Forms.Pole(0.04f, height, Paint.White)
        .Add(new Mesh().Add(new Mesh()
        .Lathe(24, (0f, -0.06f, color), (0.3f, -0.05f, color), (0.33f, 0f, color), (0.3f, 0.05f, color),
        (0.24f, 0.06f, Paint.White), (0.17f, 0.065f, Paint.White), (0.16f, 0.066f, color), (0.09f, 0.07f, color),
            (0.08f, 0.07f, Paint.White), (0f, 0.07f, Paint.White)), default, new(-90f, 0f, 0f)), new(0f, height + 0.2f, 0f));

    private static Mesh Cane()
    {
        Mesh cane = new();
        // Five pieces of 0.12 end exactly at 0.6, where the bend starts. The last piece is red, so
        // the white rail that follows continues the stripes.
        for (int i = 0; i < 5; i++)
            cane.Add(Solids.Drum(0.045f, 0.12f, i % 2 == 0 ? Paint.Red : Paint.White, -1f, 10), new(0f, i * 0.12f, 0f));
        return cane.Add(Solids.Rail(0.045f, Paint.White, new(0f, 0.6f, 0f), new(0.06f, 0.7f, 0f)), default)
            .Add(Solids.Rail(0.045f, Paint.Red, new(0.06f, 0.7f, 0f), new(0.17f, 0.7f, 0f), new(0.2f, 0.6f, 0f)), default);
    }

    private static Mesh Drop(Color color) => Forms.Ball(0.18f, 0.28f, color, color.Lighter(0.5f), 12);

    private static Mesh Lollipops() => Land.Patch(0.85f, chocolate, 0.05f).Add(Lollipop(Paint.Pink, 1.2f), new(0f, 0f, 0.2f))
        .Add(Lollipop(Paint.Teal, 0.8f), new(-0.5f, 0f, -0.1f)).Add(Lollipop(Paint.Orange, 0.7f), new(0.5f, 0f, -0.15f))
        .Add(Drop(Paint.Yellow), new(0.1f, 0f, -0.5f));

    private static Mesh IceCone()
    {
        // The profile goes up from a chocolate foot, narrows to 0.28, widens to the rim at 0.92
        // and ends at radius 0 to close the top.
        Mesh cone = new Mesh()
            .Lathe(20, (0.56f, 0f, chocolate), (0.5f, 0.12f, chocolate), (0.28f, 0.12f, waffle), (0.44f, 0.8f, waffle),
            (0.48f, 0.82f, waffle.Lighter()), (0.48f, 0.92f, waffle.Lighter()), (0f, 0.92f, waffle));
        // Each swirl is 0.1 narrower and 0.19 higher than the one before and is 0.24 high, so they
        // overlap by 0.05. Four is the limit for these numbers: the inner radius 0.34 - i * 0.1 is
        // 0.04 for the last and would be negative for a fifth.
        for (int i = 0; i < 4; i++)
            cone.Add(new Mesh().Lathe(20, (0.42f - i * 0.1f, 0f, Paint.White),
                (0.46f - i * 0.1f, 0.1f, i % 2 == 0 ? icing : Paint.White), (0.34f - i * 0.1f, 0.22f, Paint.White),
                    (0f, 0.24f, Paint.White)), new(0f, 0.88f + i * 0.19f, 0f));
        return cone.Add(Forms.Ball(0.1f, 0.18f, Paint.Red), new(0f, 1.62f, 0f))
            .Add(Solids.Stick(new(0.2f, 1.3f, 0f), new(0.5f, 1.9f, 0f), 0.05f, Paint.Wood), default);
    }

    private static Mesh DoughnutArch()
    {
        // The pink ring is thinner than the waffle but moved forward by 0.045, so it shows as
        // icing in front (0.28 against 0.25) and stays hidden at the back.
        Mesh ring = Solids.Hoop(0.56f, 0.25f, waffle, 30).Add(Solids.Hoop(0.56f, 0.235f, Paint.Pink, 30), new(0f, 0f, -0.045f));
        // The step of 0.2856 is a full circle divided by 22; change both together, or the
        // sprinkles leave a gap or overlap.
        for (int i = 0; i < 22; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 0.2856f);
            // `i % 3 - 1` gives -1, 0 and 1 in turn, so the sprinkles lie at radii 0.44, 0.56 and
            // 0.68.
            float radius = 0.56f + (i % 3 - 1) * 0.12f;
            ring.Add(new Mesh().Capsule(0.022f, 0.07f, sweets[i % 6]), new(cos * radius, 0.56f + sin * radius, -0.27f),
                new(0f, 0f, i * 47f));
        }

        return ring.Add(Solids.Block(0.9f, 0.14f, 0.7f, chocolate), new(0f, -0.02f, 0f))
            .Add(Drop(Paint.Mint), new(-0.75f, 0f, -0.3f)).Add(Drop(Paint.Yellow), new(0.75f, 0f, -0.3f));
    }

    private static Mesh Cupcake()
    {
        // Each layer starts below the top of the previous one: the icing at 0.5 in a case 0.55
        // high, then 0.78, 1 and the cherry at 1.34.
        Mesh cake = new Mesh().Lathe(22, (0.48f, 0f, Paint.Teal), (0.66f, 0.55f, Paint.Mint), (0f, 0.55f, Paint.Cream))
            .Add(new Mesh().Lathe(22, (0.7f, 0f, Paint.White), (0.76f, 0.14f, Paint.White), (0.6f, 0.32f, icing),
            (0f, 0.34f, icing)), new(0f, 0.5f, 0f))
            .Add(new Mesh().Lathe(22, (0.52f, 0f, Paint.White), (0.55f, 0.12f, Paint.White), (0.38f, 0.28f, icing),
            (0f, 0.3f, icing)), new(0f, 0.78f, 0f)).Add(Forms.Ball(0.3f, 0.4f, Paint.White, icing), new(0f, 1f, 0f))
                .Add(Forms.Ball(0.13f, 0.24f, Paint.Red), new(0f, 1.34f, 0f));
        return cake.Add(Houses.Door(chocolate, 0.26f, 0.4f), new(0f, 0f, -0.6f))
            .Around(Forms.Ball(0.05f, 0.08f, Paint.Yellow), 9, 0.62f, 0.76f);
    }

    private static Mesh GingerbreadHouse()
    {
        Mesh house = Houses.House(1.4f, 0.85f, 1f, waffle.Darker(0.15f), Paint.White, 0.75f);
        // `i / 5` is a whole-number division and gives the row. The first row has five sweets from
        // x = -0.56 to 0.56; the second has four, shifted by half a step, from -0.42 to 0.42. The
        // second row is also 0.3 higher and 0.2 further back, to follow the slope of the roof.
        for (int i = 0; i < 9; i++)
            house.Add(Forms.Ball(0.08f, 0.14f, sweets[i % 6]),
                new(-0.56f + i % 5 * 0.28f + i / 5 * 0.14f, 1.06f + i / 5 * 0.3f, -0.54f + i / 5 * 0.2f));
        return house.Add(Houses.Door(chocolate, 0.3f, 0.54f), new(0f, 0f, -0.52f))
            .Add(Houses.Window(0.24f, 0.24f, Paint.White, Paint.Light), new(-0.44f, 0.34f, -0.52f))
            .Add(Houses.Window(0.24f, 0.24f, Paint.White, Paint.Light), new(0.44f, 0.34f, -0.52f))
            .Add(Cane(), new(-0.76f, 0f, -0.56f)).Add(Cane(), new(0.76f, 0f, -0.56f))
            .Add(Houses.Chimney(0.6f, chocolate), new(0.4f, 1.2f, 0.2f));
    }

    private static Mesh CakePalace()
    {
        Mesh cake = new();
        Color[] tiers = [Paint.Pink, Paint.Cream, Paint.Mint];
        for (int i = 0; i < 3; i++)
        {
            // The radii are 0.95, 0.71 and 0.47. Each tier's white rim ends 0.6 above its foot,
            // exactly where the next tier starts, and the balls decrease from 14 to 11 and 8 with
            // the radius.
            float radius = 0.95f - i * 0.24f, foot = i * 0.6f;
            cake.Add(Solids.Drum(radius, 0.56f, tiers[i]), new(0f, foot, 0f))
                .Add(Solids.Drum(radius + 0.04f, 0.1f, Paint.White), new(0f, foot + 0.5f, 0f))
                .Around(Forms.Ball(0.11f, 0.2f, Paint.White), 14 - i * 3, radius, foot + 0.38f);
        }

        for (int i = 0; i < 5; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 5f);
            // The candles stand at 1.8, the top of the third tier (1.2 + 0.6), and their flames at
            // 2.06, where the candles end. Another number of tiers needs new heights here and for
            // the cherry below.
            cake.Add(Solids.Drum(0.04f, 0.26f, sweets[i], -1f, 8), new(cos * 0.28f, 1.8f, sin * 0.28f))
                .Add(Forms.Ball(0.04f, 0.12f, Paint.Orange, Paint.Yellow, 7), new(cos * 0.28f, 2.06f, sin * 0.28f));
        }

        return cake.Add(Houses.Door(chocolate, 0.32f, 0.48f), new(0f, 0f, -0.94f))
            .Add(Houses.Window(0.2f, 0.22f, Paint.White, Paint.Light), new(0f, 0.76f, -0.72f))
            .Add(Forms.Ball(0.14f, 0.26f, Paint.Red), new(0f, 1.8f, 0f));
    }
}
