namespace Kestrane.Ombrix;

/// <summary>The meshes of the lotus river, which flows along z. Its water is at height 0.</summary>
internal static class TrailForms
{
    /// <summary>Metres from stone to stone.</summary>
    public const float STEP = 1.15f;

    /// <summary>The height of the surface of stones and leaves.</summary>
    public const float TOP = 0.13f;

    /// <summary>The height of the banks.</summary>
    public const float LAND = -Land.SEA_LEVEL;

    /// <summary>How far the river's middle swings out, and the length of a usual tile.</summary>
    private const float BEND = 1.1f, USUAL_LENGTH = 6f * STEP;
    private const float BANK = 2.25f, PIECE = USUAL_LENGTH / 4f;

    private static readonly Color pink = new(255, 138, 192), blush = new(255, 226, 238);
    private static readonly Color lacquer = new(224, 70, 62);

    public static Mesh Stone { get; } = Disc(0.54f, new Color(136, 146, 164), new Color(196, 202, 212), 11);

    /// <summary>The leaf that doubles the player's steps.</summary>
    public static Mesh DoubleLeaf { get; } = Pad(0.62f, pink);

    /// <summary>The stone of a milestone, in the water before its post.</summary>
    public static Mesh GoldenStone { get; } = Disc(0.6f, new Color(226, 142, 30), Paint.Yellow, 24)
        .Add(Disc(0.42f, Paint.Gold, Paint.Light, 24), new(0f, 0.03f, 0f));

    public static Mesh Flower { get; } = Lotus(0.32f);

    /// <summary>A wave that spreads where something has landed.</summary>
    public static Mesh Wave { get; } = new Mesh()
        .Lathe(48, (1f, 0f, Color.White), (0.93f, 0.06f, Color.White), (0.82f, 0f, Color.White));

    /// <summary>The post that holds a milestone's prize.</summary>
    public static Mesh Post { get; } = Forms.Pole(0.09f, 1.3f, Paint.DarkWood)
        .Add(new Mesh().Add(Solids.Drum(0.66f, 0.12f, Paint.Wood, segments: 32), default)
            .Add(Solids.Drum(0.55f, 0.08f, Paint.Cream, segments: 32), new(0f, 0.08f, 0f)), new(0f, 1.55f, -0.04f),
            new(-52f, 0f, 0f));

    /// <summary>Balloons, with their origin at the end of the strings.</summary>
    public static Mesh Balloons { get; } = MakeBalloons();

    /// <summary>A leaf on which the player can stand.</summary>
    public static Mesh Leaf(RiverLook look) => Pad(0.6f, look.Leaf);

    /// <summary>Returns the position of the river's middle, which is the same at both ends of each tile.</summary>
    /// <param name="bend">1 to the right, -1 to the left, 0 straight on.</param>
    /// <param name="length">The length of the tile.</param>
    public static float MiddleAt(float z, float bend, float length) =>
        bend * BEND * length / USUAL_LENGTH * MathF.Sin(z / length * MathF.PI);

    /// <summary>One side of a tile, with its plants. Each side is a separate mesh, because water within a mesh would be drawn as land.</summary>
    /// <param name="side">-1 for the left bank, 1 for the right one.</param>
    public static Mesh Bank(RiverLook look, float bend, float side, int stones)
    {
        float length = stones * STEP;
        int count = Math.Max(2, (int)MathF.Round(length / PIECE));
        List<Vector3> pieces = [];
        for (int i = 0; i < count; i++)
        {
            float z = (i + 0.5f) * length / count, radius = 1.55f + 0.2f * (i % 2);
            pieces.Add(new(MiddleAt(z, bend, length) + side * (BANK + radius), z, radius));
        }

        Mesh bank = new Mesh().Add(Land.Ground(Paint.Sand, look.Moss, look.Meadow, [.. pieces]), new(0f, LAND, 0f));
        for (int i = 0; i < stones; i++)
            Plant(look, bank, MiddleAt((i + 0.5f) * STEP, bend, length), side, i);
        return bank;
    }

    /// <summary>The land behind a bank.</summary>
    public static Mesh Meadow(RiverLook look, float side, int stones)
    {
        float length = stones * STEP;
        Mesh land = new();
        foreach ((float x, float z, float radius) in ((float, float, float)[])[(7.2f, 0.5f, 4.5f), (13f, 0.5f, 5f),
            (17f, 0f, 5f)])
            land.Add(Land.Patch(radius, look.Meadow, 0.1f), new(side * x, LAND - 0.1f, z * length));
        foreach ((float x, float z, float radius) in ((float, float, float)[])[(4.7f, 0.2f, 0.8f), (6.6f, 0.62f, 1.1f),
            (4.2f, 0.8f, 0.5f)])
            land.Add(Land.Patch(radius, look.Meadow.Lighter(0.22f), 0.03f), new(side * x, LAND, z * length));
        return land.Add(Plants.Tree(look.Tree, 2.4f), new(side * 7.4f, LAND, 0.2f * length))
            .Add(Plants.Tree(look.Blossom.Lighter(), 2.1f), new(side * 9f, LAND, 0.7f * length))
            .Add(Plants.Bush(1f, look.Tree), new(side * 6.2f, LAND, 0.9f * length));
    }

    /// <summary>The river's spring, as separate meshes that each stand in the water. The first one holds the prize.</summary>
    public static IReadOnlyList<Mesh> Source(RiverLook look)
    {
        Mesh flower = Pad(1.9f, look.Leaf).Add(Lotus(1.5f), new(0f, 0.1f, 0f));
        Mesh back = new Mesh().Add(Land.Ground(Paint.Sand, look.Moss, look.Meadow, new(-1.7f, 4.6f, 2f), new(1.7f, 4.6f, 2f),
            new(0f, 5.3f, 2.2f)), new(0f, LAND, 0f))
            .Add(Gate(), new(0f, LAND, 4f)).Add(Land.Patch(9f, look.Meadow, 0.1f), new(0f, LAND - 0.1f, 13f));
        List<Mesh> parts = [flower, back];
        foreach (float side in (float[])[-1f, 1f])
        {
            parts.Add(new Mesh()
                .Add(Land.Ground(Paint.Sand, look.Moss, look.Meadow, new(side * 4.7f, -1f, 2.1f), new(side * 5f, 1.2f, 2.1f),
                new(side * 4f, 3.2f, 2.1f)), new(0f, LAND, 0f))
                .Add(Land.Patch(7f, look.Meadow, 0.1f), new(side * 10.6f, LAND - 0.1f, 2f))
                .Add(Plants.Tree(look.Blossom, 2.3f), new(side * 4.2f, LAND, 3f))
                .Add(Plants.Tree(look.Blossom.Lighter(), 1.9f), new(side * 5.4f, LAND, 1f))
                .Add(Reeds(look), new(side * 2.4f, 0f, 2f)).Add(Lantern(), new(side * 3.1f, LAND, 0.4f))
                .Add(Reeds(look), new(side * 2.9f, 0f, -1f)));
            back.Add(Plants.Tree(look.Blossom, 2.7f), new(side * 3.4f, LAND, 6f));
        }

        return parts;
    }

    /// <param name="middle">The position of the river's middle at that place.</param>
    private static void Plant(RiverLook look, Mesh bank, float middle, float side, int i)
    {
        // Both banks have the same plants, but never opposite each other.
        int kind = (side > 0f ? i : i + 3) % 6;
        float z = (i + 0.5f) * STEP;
        Vector3 edge = new(middle + side * BANK, 0f, z);
        Vector3 land = new(edge.X + side * 1f, LAND, z);
        _ = kind switch
        {
            0 => bank.Add(Reeds(look), edge, new(0f, i * 50f, 0f), 1.1f).Add(Bamboo(look), land + new Vector3(side * 1.1f, 0f, 0.3f)),
            1 => bank.Add(Pad(0.34f, look.Leaf.Darker(0.1f)), edge - new Vector3(side * 0.5f, 0f, 0f))
                .Add(Flower, edge - new Vector3(side * 0.5f, -0.05f, 0f))
                .Add(Plants.Bush(0.8f, look.Tree), land + new Vector3(side * 0.3f, 0f, 0f)),
            2 => bank.Add(Reeds(look), edge, new(0f, i * 70f, 0f))
                .Add(Plants.Tree(look.Blossom, 1.9f), land + new Vector3(side * 1.2f, 0f, 0f)),
            3 => bank.Add(Plants.Rock(0.7f), edge).Add(Plants.Flower(Paint.White, 0.3f), land)
                .Add(Plants.Flower(Paint.Yellow, 0.24f), land + new Vector3(0.3f, 0f, 0.3f)),
            4 => bank.Add(Reeds(look), edge, new(0f, i * 30f, 0f), 1.2f)
                .Add(Reeds(look), edge + new Vector3(side * 0.3f, 0f, 0.6f), new(0f, 90f, 0f)),
            _ => bank.Add(Pad(0.3f, look.Leaf.Darker(0.1f)), edge - new Vector3(side * 0.3f, 0f, 0f))
                .Add(Plants.Tree(look.Tree, 1.8f), land + new Vector3(side * 0.9f, 0f, 0f)),
        };
    }

    private static Mesh Disc(float radius, Color side, Color top, int segments) => new Mesh().Lathe(
        segments, (radius * 0.9f, -0.3f, side.Darker()), (radius, 0f, side), (radius * 0.97f, TOP * 0.6f, top),
            (radius * 0.84f, TOP, top), (0f, TOP, top));

    /// <summary>A lotus leaf: its rim stands up a little, and it is open on one side.</summary>
    private static Mesh Pad(float radius, Color color)
    {
        const int CORNERS = 26;
        const float OPEN = 0.34f;
        Vector2[] Outline(float share)
        {
            List<Vector2> outline = [new Vector2(0.16f, 0.16f) * radius];
            for (int i = 0; i <= CORNERS; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.PI / 4f + OPEN + (MathF.Tau - 2f * OPEN) * i / CORNERS);
                outline.Add(new Vector2(cos, sin) * radius * share);
            }

            return [.. outline];
        }

        Mesh pad = new Mesh().Add(new Mesh().Prism(0.14f, color.Darker(0.18f), Outline(1f), bevel: 0.02f), new(0f, -0.04f, 0f))
            .Add(new Mesh().Prism(0.03f, color.Lighter(0.12f), Outline(0.88f)), new(0f, 0.09f, 0f));
        for (int i = 0; i < 7; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI / 4f + (i + 1f) * MathF.Tau / 8f);
            pad.Add(new Mesh().Box(new(radius * 0.66f, 0.012f, radius * 0.045f), 0f, color.Lighter(0.42f)),
                new(cos * radius * 0.42f, 0.122f, sin * radius * 0.42f),
                    new(0f, -float.RadiansToDegrees(MathF.Atan2(sin, cos)), 0f));
        }

        return pad;
    }

    private static Mesh Lotus(float size)
    {
        Mesh petal = new Mesh().Lathe(
            9, (0f, 0f, blush), (size * 0.2f, size * 0.2f, blush), (size * 0.27f, size * 0.5f, Forms.Mix(blush, pink, 0.5f)),
            (size * 0.15f, size * 0.82f, pink), (0f, size, pink.Darker(0.08f)));
        return new Mesh().Around(petal, 9, size * 0.12f, 0.02f * size, 66f)
            .Around(petal, 7, size * 0.08f, 0.04f * size, 40f, 0.5f)
            .Around(petal, 4, size * 0.1f, 0.04f * size, 14f)
            .Add(Forms.Ball(size * 0.2f, size * 0.4f, Paint.Gold, Paint.Light), new(0f, size * 0.1f, 0f));
    }

    private static Mesh Reeds(RiverLook look)
    {
        Mesh reeds = new();
        for (int i = 0; i < 11; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2.4f);
            float away = 0.09f * MathF.Sqrt(i), height = 1.25f - 0.05f * i + 0.2f * (i % 3);
            Vector3 foot = new(cos * away, -0.2f, sin * away), lean = new(sin * away * 50f, 0f, -cos * away * 50f);
            reeds.Add(new Mesh().Lathe(5, (0.05f, 0f, look.Leaf.Darker(0.2f)), (0.06f, height * 0.5f, look.Reed),
                (0f, height, look.Reed.Lighter(0.35f))), foot, lean);
            if (i % 4 == 0)
                reeds.Add(Forms.Pole(0.018f, height + 0.2f, look.Reed), foot, lean)
                    .Add(new Mesh().Add(Forms.Ball(0.068f, 0.38f, new Color(150, 88, 48), segments: 8), new(0f, height - 0.09f, 0f)),
                    foot, lean);
        }

        return reeds;
    }

    private static Mesh Bamboo(RiverLook look)
    {
        Mesh grove = new(), frond = new Mesh().Lathe(5, (0f, 0f, look.Moss), (0.1f, 0.3f, Paint.Leaf), (0f, 0.85f, look.Reed));
        foreach ((float x, float z, float height) in ((float, float, float)[])[(0f, 0f, 2.5f), (0.26f, 0.14f, 2f),
            (-0.22f, 0.2f, 2.8f)])
        {
            for (float at = 0f; at < height; at += 0.36f)
                grove.Add(Solids.Drum(0.075f, 0.34f, look.Reed.Darker(0.1f), -1f, 9), new(x, at, z));
            for (int i = 0; i < 9; i++)
                grove.Add(frond, new(x, height * (0.55f + 0.05f * i), z), new(100f - 7f * i, i * 137f, 0f));
        }

        return grove;
    }

    private static Mesh Lantern() => Forms.Pole(0.05f, 1f, Paint.DarkWood)
        .Add(Forms.Ball(0.26f, 0.46f, lacquer, Paint.Orange, 14), new(0f, 0.9f, 0f))
        .Add(Solids.Drum(0.13f, 0.08f, Paint.Gold), new(0f, 1.32f, 0f));

    private static Mesh Gate()
    {
        Mesh gate = new();
        foreach (float side in (float[])[-1f, 1f])
            gate.Add(Solids.Drum(0.26f, 0.3f, Paint.Stone), new(side * 2f, 0f, 0f))
                .Add(Forms.Pole(0.17f, 2.7f, lacquer), new(side * 2f, 0f, 0f))
                .Add(Solids.Block(1.6f, 0.24f, 0.5f, Paint.Navy), new(side * 1.95f, 2.82f, 0f), new(0f, 0f, side * 9f));
        return gate.Add(Solids.Block(4.6f, 0.26f, 0.3f, lacquer), new(0f, 2.1f, 0f))
            .Add(Solids.Block(3f, 0.24f, 0.5f, Paint.Navy), new(0f, 2.7f, 0f))
            .Add(Solids.Block(0.9f, 0.7f, 0.14f, Paint.Gold), new(0f, 2.2f, -0.14f))
            .Add(Lotus(0.3f), new(0f, 2.45f, -0.24f), new(-70f, 0f, 0f));
    }

    private static Mesh MakeBalloons()
    {
        Mesh balloons = new();
        Color[] colors = [pink, Paint.Yellow, Paint.Sky, Paint.Mint, Paint.Orange];
        Vector3[] places = [new(0f, 1.5f, 0f), new(-0.5f, 1.1f, 0.1f), new(0.5f, 1.16f, 0.06f), new(-0.24f, 1f, -0.4f),
            new(0.3f, 0.94f, -0.42f)];
        for (int i = 0; i < places.Length; i++)
        {
            Color color = colors[i];
            balloons.Add(Solids.Stick(default, places[i], 0.012f, Paint.White), default).Add(new Mesh().Lathe(
                18, (0f, 0f, color.Darker()), (0.05f, 0.02f, color.Darker()), (0.03f, 0.05f, color), (0.2f, 0.2f, color),
                    (0.33f, 0.44f, color),
                (0.32f, 0.64f, color.Lighter(0.12f)), (0.19f, 0.82f, color.Lighter(0.3f)), (0f, 0.87f, color.Lighter(0.4f))),
                    places[i], new(0f, 0f, -places[i].X * 30f));
        }

        return balloons;
    }
}
