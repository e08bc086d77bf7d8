namespace Kestrane.Ombrix;

/// <summary>The meshes of the raccoon's little theatre. Everything looks to the front, along -z.</summary>
internal static class TheatreForms
{
    /// <summary>The height of the table.</summary>
    public const float TABLE = 1.7f;

    /// <summary>The height of the beam that carries the curtain.</summary>
    private const float TOP = 7.6f;

    /// <summary>How far back the curtain hangs.</summary>
    private const float CURTAIN = 1.35f;

    private static readonly Color wine = new(206, 50, 78), lamp = new(255, 217, 138), silk = new(66, 46, 112);

    /// <summary>The stage under the table, with the sea at its edge.</summary>
    public static Mesh Stage()
    {
        const int PLANKS = 12;
        const float DEPTH = 0.66f;
        Mesh stage = new Mesh().Add(Solids.Block(8.6f, 0.5f, 7.6f, Paint.DarkWood.Darker(0.3f)), new Vector3(0f, -0.78f, 0.9f));
        for (int i = 0; i < PLANKS; i++)
            stage.Add(
                Solids.Block(8.9f - i % 3 * 0.12f, 0.26f, DEPTH - 0.04f, i % 2 == 0 ? Paint.Wood : Paint.Wood.Lighter(0.14f),
                    0.06f),
                new Vector3(i % 2 * 0.08f, -0.26f, (i - 4) * DEPTH));
        return stage;
    }

    /// <summary>The backdrop: a painted night, brighter behind the raccoon.</summary>
    public static Mesh Backdrop(Color cloth)
    {
        const int RINGS = 7;
        Color edge = cloth.Darker(0.35f), middle = Forms.Mix(cloth.Lighter(0.45f), lamp, 0.22f);
        Mesh night = Solids.Block(8.4f, TOP + 1f, 0.2f, edge);
        for (int i = 1; i <= RINGS; i++)
            night.Add(Disc(4.1f - 0.42f * i, Forms.Mix(edge, middle, (float)i / RINGS)),
                new Vector3(0f, 4.5f, -0.08f - 0.02f * i));
        foreach ((float x, float y, float size) in ((float, float, float)[])
            [(-1.6f, 6.1f, 0.26f), (1.75f, 6f, 0.2f), (-2.2f, 4.7f, 0.16f), (2.3f, 4.6f, 0.22f), (-1.9f, 3.4f, 0.13f),
                (1.9f, 3.3f, 0.14f)])
            night.Add(Solids.Star(size, 0.08f, lamp), new Vector3(x, y, -0.3f), new Vector3(0f, 0f, x * 12f));
        return new Mesh().Add(night, new Vector3(0f, 0f, 4.2f));
    }

    /// <summary>The frame of the theatre.</summary>
    public static Mesh House(Color cloth)
    {
        Mesh house = new();
        foreach (float side in (float[])[-1f, 1f])
            house.Add(Solids.Drum(0.3f, TOP, cloth.Lighter(0.1f)), new Vector3(side * 3.95f, 0f, CURTAIN))
                .Add(Solids.Drum(0.42f, 0.3f, Paint.Gold), new Vector3(side * 3.95f, 0f, CURTAIN))
                .Add(Solids.Drum(0.4f, 0.24f, Paint.Gold), new Vector3(side * 3.95f, TOP - 0.24f, CURTAIN));

        return house.Add(Solids.Block(8.7f, 0.5f, 0.9f, cloth.Lighter(0.06f), 0.1f), new Vector3(0f, TOP, CURTAIN))
            .Add(Solids.Block(8.8f, 0.12f, 1f, Paint.Gold), new Vector3(0f, TOP - 0.06f, CURTAIN))
            .Add(Solids.Block(8.8f, 0.12f, 1f, Paint.Gold), new Vector3(0f, TOP + 0.48f, CURTAIN))
            .Add(Gable(cloth), new Vector3(0f, TOP + 0.55f, CURTAIN));
    }

    public static Mesh WineCurtain { get; } = Curtain(wine);

    /// <summary>The curtain: two halves in folds, held back by cords, and a row of swags above.</summary>
    public static Mesh Curtain(Color velvet)
    {
        const int FOLDS = 7, PARTS = 24;
        Mesh curtain = new();
        foreach (float side in (float[])[-1f, 1f])
        {
            for (int fold = 0; fold < FOLDS; fold++)
            {
                float share = fold / (FOLDS - 1f);
                Curve way = new((0f, 0.9f + 2.8f * share), (0.62f, 2.72f + 0.8f * share), (1f, 2.35f + 1.35f * share));
                var points = new Vector3[PARTS + 1];
                for (int i = 0; i <= PARTS; i++)
                    points[i] = new Vector3(side * way.At((float)i / PARTS), TOP * (1f - (float)i / PARTS),
                        CURTAIN + fold % 2 * 0.12f);
                curtain.Add(Solids.Rail(0.26f, fold % 2 == 0 ? velvet : velvet.Darker(0.14f), points), default);
            }

            curtain.Add(Solids.Rail(0.1f, Paint.Gold, new(side * 2.4f, 3.05f, 1f), new(side * 2.9f, 2.86f, 0.92f),
                new(side * 3.8f, 3.1f, 1f)), default)
                .Add(Tassel(), new Vector3(side * 2.9f, 2.84f, 0.86f));
        }

        const int SWAGS = 5;
        for (int i = 0; i < SWAGS; i++)
            curtain.Add(Swag(velvet), new Vector3((i - 2) * 1.56f, TOP, CURTAIN - 0.34f - i % 2 * 0.1f));
        for (int i = 1; i < SWAGS; i++)
            curtain.Add(Tassel(), new Vector3((i - 2.5f) * 1.56f, TOP - 0.1f, CURTAIN - 0.66f), scale: 1.3f);
        return curtain;
    }

    /// <summary>A row of glowing lamps along the beam.</summary>
    public static Mesh Lamps()
    {
        const int BULBS = 13;
        Mesh lamps = new(), bulb = Forms.Ball(0.11f, 0.22f, lamp, Color.White, 10);
        for (int i = 0; i < BULBS; i++)
            lamps.Add(bulb, new Vector3((i - BULBS / 2) * 0.66f, TOP + 0.14f, CURTAIN - 0.48f));
        return lamps;
    }

    public static Mesh Table(Color cloth)
    {
        const float WIDTH = 5.9f, DEPTH = 2.3f;
        const int FOLDS = 19;
        Mesh table = Solids.Block(WIDTH - 0.16f, TABLE - 0.1f, DEPTH - 0.16f, cloth);
        for (int i = 0; i < FOLDS; i++)
            table.Add(
                Forms.Pole(0.19f, TABLE - 0.1f, i % 2 == 0 ? cloth.Lighter(0.08f) : cloth.Darker(0.1f), 0.14f),
                new Vector3((i - FOLDS / 2) * (WIDTH - 0.3f) / (FOLDS - 1f), 0f, -DEPTH / 2f + 0.06f));

        // A smaller cloth lies over the first one, and hangs down in rounds.
        const int ROUNDS = 7;
        for (int i = 0; i < ROUNDS; i++)
        {
            Vector3 middle = new((i - ROUNDS / 2) * WIDTH / ROUNDS, TABLE - 0.04f, -DEPTH / 2f - 0.12f);
            table.Add(Round(0.43f, Paint.Gold), middle).Add(Round(0.37f, Paint.Cream), middle with { Z = middle.Z - 0.03f })
                .Add(Solids.Star(0.13f, 0.05f, wine), middle + new Vector3(0f, -0.17f, -0.1f));
        }

        return table.Add(Solids.Block(WIDTH, 0.12f, DEPTH, Paint.Gold, 0.05f), new Vector3(0f, TABLE - 0.16f, 0f))
            .Add(Solids.Block(WIDTH - 0.04f, 0.1f, DEPTH - 0.04f, Paint.Cream, 0.05f), new Vector3(0f, TABLE - 0.1f, 0f));
    }

    /// <summary>A hat that stands on its brim. The raccoon wears the same one.</summary>
    public static Mesh Hat(Color silk, Color band) => new Mesh().Lathe(
        36, (0f, 0f, silk), (0.62f, 0f, silk), (0.74f, 0.05f, silk), (0.75f, 0.09f, silk.Lighter()),
        (0.7f, 0.12f, silk.Lighter(0.2f)),
        (0.49f, 0.09f, silk), (0.48f, 0.1f, band), (0.47f, 0.36f, band), (0.46f, 0.37f, silk), (0.45f, 0.76f, silk),
        (0.52f, 1.12f, silk.Lighter(0.12f)), (0.5f, 1.18f, silk.Lighter()), (0.44f, 1.2f, silk.Lighter(0.2f)),
        (0f, 1.18f, silk.Lighter(0.1f)));

    public static Mesh Bow(Color silk) => new Mesh()
        .Add(Forms.Ball(0.05f, 0.1f, silk.Lighter(0.2f)), new Vector3(0f, -0.05f, 0.02f))
        .Add(Solids.Slab(0.07f, silk, new(0f, 0.03f), new(0.15f, 0.1f), new(0.15f, -0.1f), new(0f, -0.03f)), default)
        .Add(Solids.Slab(0.07f, silk, new(0f, 0.03f), new(-0.15f, 0.1f), new(-0.15f, -0.1f), new(0f, -0.03f)), default);

    /// <summary>The coin lies flat, with a sprout on its upper side and a sun on the lower one.</summary>
    public static Mesh Coin { get; } = MakeCoin();

    public static Mesh Cushion { get; } = Forms.Ball(0.95f, 0.42f, wine.Darker(0.1f), wine.Lighter(0.1f), 28)
        .Add(Solids.Hoop(0.93f, 0.045f, Paint.Gold, 36), new Vector3(0f, 0.2f, -0.93f), new Vector3(90f, 0f, 0f));

    private static Mesh MakeCoin()
    {
        Color gold = Paint.Gold, light = Paint.Yellow.Lighter(), meadow = new(38, 158, 120), noon = new(255, 128, 52);
        Mesh coin = new Mesh().Lathe(
            48, (0f, -0.08f, noon), (0.72f, -0.08f, noon), (0.73f, -0.08f, light), (0.77f, -0.13f, light),
            (0.95f, -0.13f, gold),
            (1f, -0.08f, gold), (1f, 0.08f, gold), (0.95f, 0.13f, gold), (0.77f, 0.13f, light), (0.73f, 0.08f, light),
            (0.72f, 0.08f, meadow),
            (0f, 0.08f, meadow));
        for (int i = 0; i < 32; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 32f);
            coin.Add(new Mesh().Box(new Vector3(0.05f, 0.15f, 0.05f), 0f, Paint.Orange), new Vector3(sin, 0f, cos) * 0.99f,
                new Vector3(0f, i * 11.25f, 0f));
        }

        return coin.Add(Sprout(), new Vector3(0f, 0.07f, 0f)).Add(Sun(), new Vector3(0f, -0.07f, 0f),
            new Vector3(0f, 0f, 180f));
    }

    private static Mesh Sprout()
    {
        Color leaf = new(186, 240, 92);
        Vector2[] blade = [new(-0.3f, -0.02f), new(-0.2f, 0.12f), new(0f, 0.17f), new(0.2f, 0.1f), new(0.32f, -0.04f),
            new(0.14f, -0.13f), new(-0.12f, -0.14f)];
        return new Mesh().Add(new Mesh().Box(new Vector3(0.1f, 0.09f, 0.62f), 0.03f, leaf), new Vector3(0f, 0.03f, -0.16f))
            .Add(new Mesh().Prism(0.1f, leaf, blade, bevel: 0.03f), new Vector3(0.26f, 0f, 0.24f), new Vector3(0f, -26f, 0f))
            .Add(new Mesh().Prism(0.1f, leaf.Lighter(), [.. blade.Select(at => at with { X = -at.X })], bevel: 0.03f),
                new Vector3(-0.27f, 0f, 0.12f), new Vector3(0f, 22f, 0f));
    }

    private static Mesh Sun()
    {
        Mesh sun = new Mesh().Add(Solids.Star(0.62f, 0.08f, Paint.Yellow, 10), new Vector3(0f, 0.04f, 0f),
            new Vector3(90f, 0f, 0f))
            .Add(Land.Patch(0.4f, Paint.Light, 0.12f), default);
        foreach (float side in (float[])[-1f, 1f])
            sun.Add(Forms.Ball(0.05f, 0.06f, silk), new Vector3(side * 0.14f, 0.09f, 0.06f))
                .Add(Forms.Ball(0.06f, 0.05f, Paint.Orange), new Vector3(side * 0.25f, 0.09f, -0.06f));
        return sun.Add(Solids.Rail(0.025f, silk, new(-0.1f, 0.12f, -0.08f), new(0f, 0.12f, -0.14f), new(0.1f, 0.12f, -0.08f)),
            default);
    }

    /// <summary>A flat disc that stands upright.</summary>
    private static Mesh Disc(float radius, Color color) =>
        new Mesh().Add(Land.Patch(radius, color, 0.03f, 40), default, new Vector3(-90f, 0f, 0f));

    /// <summary>The lower half of a disc.</summary>
    private static Mesh Round(float radius, Color color)
    {
        var outline = new Vector2[13];
        for (int i = 0; i < outline.Length; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * i / (outline.Length - 1f));
            outline[i] = new Vector2(cos, -sin) * radius;
        }

        return Solids.Slab(0.06f, color, outline);
    }

    /// <summary>A cloth that hangs between two points, in overlapping folds.</summary>
    private static Mesh Swag(Color velvet)
    {
        Mesh swag = new();
        for (int layer = 0; layer < 4; layer++)
        {
            float width = 0.98f - 0.05f * layer, drop = 1.3f - 0.3f * layer;
            var outline = new Vector2[17];
            var edge = new Vector3[17];
            for (int i = 0; i < outline.Length; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.PI * i / (outline.Length - 1f));
                outline[i] = new Vector2(cos * width, -sin * drop);
                edge[i] = new Vector3(outline[i], -0.1f * layer - 0.04f);
            }

            swag.Add(Solids.Slab(0.12f, layer % 2 == 0 ? velvet.Lighter(0.05f) : velvet.Darker(0.12f), outline),
                new Vector3(0f, 0f, -0.1f * layer))
                .Add(Solids.Rail(layer == 0 ? 0.055f : 0.05f, layer == 0 ? Paint.Gold : velvet.Lighter(0.14f), edge), default);
        }

        return swag;
    }

    private static Mesh Tassel() => new Mesh()
        .Add(Forms.Ball(0.1f, 0.18f, Paint.Gold), new Vector3(0f, -0.16f, 0f))
        .Add(new Mesh().Lathe(12, (0f, -0.56f, Paint.Gold.Darker()), (0.13f, -0.56f, Paint.Gold),
            (0.06f, -0.16f, Paint.Yellow)), default);

    private static Mesh Gable(Color cloth)
    {
        const int STEPS = 24;
        Vector2[] Arc(float size) => [.. Enumerable.Range(0, STEPS + 1).Select(i => OnGable((float)i / STEPS, size))];
        return Solids.Slab(0.5f, Paint.Gold, Arc(1.06f))
            .Add(Solids.Slab(0.56f, cloth.Lighter(0.06f), Arc(1f)), default)
            .Add(Solids.Slab(0.62f, cloth.Darker(0.12f), Arc(0.8f)), default);
    }

    private static Vector2 OnGable(float share, float size)
    {
        (float sin, float cos) = MathF.SinCos(MathF.PI * share);
        return new Vector2(-cos * 3.5f, sin * 1.5f) * size;
    }
}
