/*
 * Builds the scenery of a fairground island, with stalls, rides and a ring of balloons in three
 * colours. Plan goes to the base class as a method and collects the meshes when called. Much of
 * the work is done by loops that set parts on a circle or along a curve with sine and cosine. They
 * share the bright palette, indexed directly by the loop counter, and Stripes, which roofs both
 * the carousel and the big tent.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Fairground")]
internal sealed class FairgroundIsland() : IslandLayout(Plan)
{
    /// <summary>
    /// BalloonStand and FerrisWheel read entries 0 to 7 without wrapping round, so the array must
    /// hold at least eight colours. With fewer, building those meshes would throw an index error.
    /// </summary>
    private static readonly Color[] bright = [
        Paint.Red, Paint.Yellow, Paint.Sky, Paint.Pink, Paint.Mint, Paint.Orange, Paint.Purple, Paint.Teal];

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Cream, Paint.Rose.Darker(0.1f), new(255, 190, 170))
            .Add(Land.Path(Paint.White, new(0f, -3.6f), new(0f, 0.6f)), default)
            .Add(Land.Patch(0.9f, Paint.Yellow.Lighter(), 0.03f), new(0f, 0f, -0.2f))
            .Edge(Plants.Tree(Paint.Mint.Darker(0.15f)), 300f).Edge(Plants.Tree(Paint.Pink), 60f)
            .Edge(Plants.Bush(0.4f, Paint.Yellow), 108f).Edge(Plants.Bush(0.4f, Paint.Purple), 250f),
        Feast = new Mesh().Rim(Balloon(Paint.Red), 6).Rim(Balloon(Paint.Yellow), 6, 0.33f).Rim(Balloon(Paint.Sky), 6, 0.66f),
        Buildings =
        [
            new(BalloonStand()), new(Slide(), 10f), new(Carousel()), new(BigTop()), new(RollerCoaster()),
            new(FerrisWheel(), -10f)
        ],
        Life = ["balloon", "duck", "seagull"],
        Sea = new(40, 140, 220),
        Sky = new(90, 170, 240)
    };

    private static Mesh Balloon(Color color) => Forms.Pole(0.01f, 0.8f, Paint.White)
        .Add(Forms.Ball(0.16f, 0.4f, color, color.Lighter(0.4f), 12), new(0f, 0.76f, 0f));

    private static Mesh BalloonStand()
    {
        Mesh stand = Solids.Block(0.8f, 0.55f, 0.6f, Paint.Red)
            .Add(Solids.Block(0.9f, 0.08f, 0.7f, Paint.White), new(0f, 0.55f, 0f))
            .Add(Solids.Star(0.18f, 0.05f, Paint.Yellow), new(0f, 0.3f, -0.33f));
        // Each balloon turns 2.4 radians, about 137.5 degrees, from the last one while moving
        // outwards from 0.14 to 0.455. That is close to the golden angle, so the balloons spread
        // out instead of lining up in spokes.
        for (int i = 0; i < 8; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2.4f);
            float away = 0.14f + i * 0.045f;
            stand.Add(Balloon(bright[i]), new(cos * away, 0.5f + i % 3 * 0.16f, sin * away), default, 1.15f);
        }

        return stand;
    }

    private static Mesh Slide()
    {
        Mesh slide = Houses.Tower(0.36f, 1.5f, Paint.Yellow, Paint.Red, 0.6f);
        // Gives a point on the spiral: turn 1 is one full circle and lowers the point by 0.95 from
        // its start at 1.3. Values above 1 are valid and carry on below the first lap.
        Vector3 At(float turn, float radius)
        {
            (float sin, float cos) = MathF.SinCos(turn * MathF.Tau + 0.6f);
            return new Vector3(cos * radius, 1.3f - turn * 0.95f, sin * radius);
        }

        for (int i = 0; i < 26; i++)
        {
            // Twenty steps make a lap and 26 are drawn, so turn ends at 1.25 and the last slat is
            // at y 0.11. The red rail reaches 0.05 further, which is one step, so it meets the
            // next slat's angle. Change the 20 and that 0.05 together.
            float turn = i / 20f;
            slide.Add(Solids.Stick(At(turn, 0.42f), At(turn, 0.82f), 0.07f, i % 2 == 0 ? Paint.Sky : Paint.White), default)
                .Add(Solids.Stick(At(turn, 0.84f), At(turn + 0.05f, 0.84f) + new Vector3(0f, 0.04f, 0f), 0.06f, Paint.Red),
                default);
        }

        return slide;
    }

    private static Mesh Carousel()
    {
        Mesh carousel = Solids.Drum(0.95f, 0.16f, Paint.Purple).Add(Solids.Drum(0.9f, 0.05f, Paint.Gold), new(0f, 0.15f, 0f))
            .Add(Solids.Drum(0.2f, 1.1f, Paint.Cream), new(0f, 0.18f, 0f));
        // Six riders stand 60 degrees apart, at heights of 0.42 and 0.62 in turn. An even count
        // keeps neighbours at different heights all the way round.
        for (int i = 0; i < 6; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 6f);
            carousel.Add(Forms.Pole(0.025f, 1.05f, Paint.Gold), new(cos * 0.66f, 0.2f, sin * 0.66f))
                .Add(Forms.Ball(0.14f, 0.26f, bright[i], bright[i].Lighter(0.4f), 10),
                new(cos * 0.66f, 0.42f + i % 2 * 0.2f, sin * 0.66f));
        }

        return carousel.Add(Stripes(1.05f, 0.55f, Paint.Pink, Paint.White), new(0f, 1.24f, 0f))
            .Add(Houses.Flag(0.4f, Paint.Yellow), new(0f, 1.76f, 0f));
    }

    /// <summary>A pointed roof with stripes in two colours.</summary>
    private static Mesh Stripes(float radius, float height, Color one, Color other)
    {
        const int COUNT = 12;
        Mesh roof = new();
        // Wedge i is centred on i * 30 degrees, and the half steps give its two edges, so wedge 0
        // runs from -15 to 15 and shares an edge with the next. The count must be even for the
        // colours to alternate at the join. The balls have a radius of 0.26, half the wedge's
        // outer edge of about 0.52 times the radius, so they just touch as a scalloped hem; a new
        // COUNT needs a new factor.
        for (int i = 0; i < COUNT; i++)
        {
            (float sin, float cos) = MathF.SinCos((i - 0.5f) * MathF.Tau / COUNT);
            (float nextSin, float nextCos) = MathF.SinCos((i + 0.5f) * MathF.Tau / COUNT);
            Vector2 left = new Vector2(cos, sin) * radius, right = new Vector2(nextCos, nextSin) * radius;
            roof.Add(new Mesh().Prism(height, i % 2 == 0 ? one : other, [Vector2.Zero, left, right], 0.02f), default)
                .Add(Forms.Ball(radius * 0.26f, 0.14f, i % 2 == 0 ? one : other, segments: 8),
                new((left.X + right.X) / 2f, -0.07f, (left.Y + right.Y) / 2f));
        }

        return roof;
    }

    private static Mesh BigTop() => new Mesh().Lathe(24, (0.95f, 0f, Paint.Cream), (0.9f, 0.7f, Paint.White))
        .Add(Stripes(1.05f, 0.95f, Paint.Red, Paint.White), new(0f, 0.7f, 0f))
        .Add(Solids.Slab(0.1f, Paint.Ink, new(-0.26f, 0f), new(0.26f, 0f), new(0.2f, 0.6f), new(-0.2f, 0.6f)),
        new(0f, 0f, -0.92f)).Add(Houses.Flag(0.5f, Paint.Sky), new(0f, 1.6f, 0f));

    private static Mesh RollerCoaster()
    {
        var way = new Vector3[33];
        // There are 33 points for 32 parts, so t runs from 0 to 1 and the last point falls on the
        // first, closing the track. Doubling the angle in the height gives two hills per lap,
        // between y 0.15 and 1.65.
        for (int i = 0; i < way.Length; i++)
        {
            float t = i / 32f;
            (float sin, float cos) = MathF.SinCos(t * MathF.Tau);
            way[i] = new Vector3(cos * 1.05f, 0.9f + 0.75f * MathF.Sin(t * MathF.Tau * 2f + 0.6f), sin * 0.6f);
        }

        Mesh coaster = Solids.Rail(0.045f, Paint.Red, way).Add(Solids.Rail(0.045f, Paint.Red, way), default, default, 1f);
        // Posts go under every second point and are as tall as the track there. The loop stops
        // before 32, which is the same place as point 0 and would get a second post.
        for (int i = 0; i < 32; i += 2)
            coaster.Add(Forms.Pole(0.025f, way[i].Y, Paint.White), way[i] with { Y = 0f });
        // Cars sit on points 25 to 27, in the dip at the front of the track, close to the platform
        // added below.
        for (int i = 0; i < 3; i++)
            coaster.Add(Solids.Block(0.24f, 0.2f, 0.24f, bright[i + 1]), way[25 + i] + new Vector3(0f, 0.04f, 0f));
        return coaster.Add(Solids.Block(0.8f, 0.1f, 0.4f, Paint.Purple), new(0f, 0f, -0.75f));
    }

    private static Mesh FerrisWheel()
    {
        // The wheel is built with its lowest point at y 0 and its centre at RADIUS, then lifted by
        // HUB - RADIUS = 0.36, so the centre meets the top of the legs. Changing either constant
        // keeps the two joined.
        const float RADIUS = 0.92f, HUB = 1.28f;
        Mesh wheel = Solids.Hoop(RADIUS, 0.04f, Paint.White).Add(Solids.Hoop(RADIUS, 0.04f, Paint.White), new(0f, 0f, 0.3f));
        for (int i = 0; i < 8; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 8f);
            // The point lies on the rim, midway between the hoops at z 0 and 0.3. Cabins are moved
            // straight down from it and are not turned with the angle, so they hang upright.
            // Spokes use the same point brought back to z 0, the front hoop.
            Vector3 at = new(cos * RADIUS, RADIUS + sin * RADIUS, 0.15f);
            wheel.Add(Solids.Stick(new(0f, RADIUS, 0f), at with { Z = 0f }, 0.02f, Paint.Sky), default)
                .Add(Solids.Block(0.28f, 0.2f, 0.26f, bright[i], 0.05f), at - new Vector3(0f, 0.3f, 0f))
                .Add(Houses.Dome(0.18f, 0.1f, Paint.White), at - new Vector3(0f, 0.08f, 0f));
        }

        Mesh legs = Solids.Rail(0.06f, Paint.Purple, new(-0.6f, 0f, -0.1f), new(0f, HUB, -0.1f), new(0.6f, 0f, -0.1f))
            .Add(Solids.Rail(0.06f, Paint.Purple, new(-0.6f, 0f, 0.4f), new(0f, HUB, 0.4f), new(0.6f, 0f, 0.4f)), default);
        return legs.Add(wheel, new(0f, HUB - RADIUS, 0f)).Add(Solids.Star(0.2f, 0.08f, Paint.Yellow), new(0f, HUB, -0.14f))
            .Add(Solids.Block(1.5f, 0.1f, 0.8f, Paint.Cream), new(0f, 0f, 0.15f));
    }
}
