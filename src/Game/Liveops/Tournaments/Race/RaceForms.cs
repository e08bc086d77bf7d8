namespace Kestrane.Ombrix;

/// <summary>The meshes of the regatta. Boats sail along z.</summary>
internal static class RaceForms
{
    /// <summary>The width of all lanes together.</summary>
    public const float WIDTH = 9.3f;

    /// <summary>With more lanes than this, the boats are shrunk.</summary>
    public const int LANES_AT_FULL_SIZE = 5;
    private const float LEAN = 32f;

    /// <summary>The colours of the sails. The first one is the player's.</summary>
    private static readonly Color[] paints = [Paint.Gold, new(240, 84, 96), new(72, 158, 244), new(92, 196, 108), new(168, 116, 236)];

    public static IReadOnlyList<Mesh> Boats { get; } = [.. paints.Select(Boat)];

    /// <summary>The pedestals for the prizes, by rank. Further ranks use the last one.</summary>
    public static IReadOnlyList<Mesh> Pedestals { get; } = [.. Enumerable.Range(1, LANES_AT_FULL_SIZE).Select(Pedestal)];
    public static Mesh FinishLine { get; } = DrawFinishLine();
    public static Mesh Jetty { get; } = BuildJetty();

    /// <summary>A boat with a deck and a striped sail, which leans back so that it can be seen from above.</summary>
    private static Mesh Boat(Color color) => new Mesh()
        .Add(Solids.Hull(2.5f, 1.16f, 0.46f, color.Darker(0.2f), color.Lighter(0.12f)), default, new(0f, -90f, 0f))
        .Add(Solids.Block(0.86f, 0.07f, 0.24f, Paint.PaleWood), new(0f, 0.46f, -0.5f))
        .Add(Forms.Pole(0.05f, 1.6f, Paint.DarkWood), new(0f, 0.4f, 0.1f), new(LEAN, 0f, 0f))
        .Add(Sail(color), new(0f, 0.56f, -0.06f), new(LEAN, 0f, 0f));

    private static Mesh Sail(Color color)
    {
        const int STRIPES = 7;
        const float BELLY = 50f, RADIUS = 1.04f, HEIGHT = 1.26f;
        Mesh sail = Solids.Stick(new(-0.9f, HEIGHT, -0.2f), new(0.9f, HEIGHT, -0.2f), 0.05f, Paint.DarkWood);
        for (int i = 0; i < STRIPES; i++)
        {
            float degrees = (i - (STRIPES - 1) / 2f) * 2f * BELLY / STRIPES;
            (float x, float z) = MathF.SinCos(float.DegreesToRadians(degrees));
            Mesh stripe = Solids.Block(0.275f, HEIGHT, 0.05f, i % 2 == 0 ? color : Paint.White, 0.015f);
            sail.Add(stripe, new(x * RADIUS, 0f, (z - 0.9f) * RADIUS), new(0f, degrees, 0f));
        }

        return sail;
    }

    /// <summary>Lines of buoys between the lanes. They hover, because a mesh that stands in the water gets a shore around it.</summary>
    public static Mesh LineUpBuoys(int lanes)
    {
        const float LENGTH = RaceStageLayout.COURSE + 6f;
        const float PITCH = 1.15f;
        Mesh red = Forms.Ball(0.13f, 0.24f, Paint.Red.Darker(), Paint.Red), white = Forms.Ball(0.13f, 0.24f, Paint.Stone, Paint.White);
        Mesh buoys = new();
        for (int line = 0; line <= lanes; line++)
            for (int i = 0; i * PITCH < LENGTH; i++)
                buoys.Add((line + i) % 2 == 0 ? red : white, new(line * WIDTH / lanes - WIDTH / 2f, 0f, -i * PITCH));
        return buoys;
    }

    /// <summary>A black and white line across all lanes.</summary>
    private static Mesh DrawFinishLine()
    {
        const float SIDE = 0.31f;
        Mesh line = Solids.Block(WIDTH + 0.2f, 0.08f, 2f * SIDE + 0.12f, Paint.White);
        Mesh square = Solids.Block(SIDE, 0.03f, SIDE, Paint.Ink, 0.005f);
        for (int i = 0; i < (int)(WIDTH / SIDE); i++)
            line.Add(square, new((i + 0.5f) * SIDE - WIDTH / 2f, 0.07f, (i % 2 - 0.5f) * SIDE));
        return line;
    }

    /// <summary>The jetty: planks on piles, with a carpet and flags.</summary>
    private static Mesh BuildJetty()
    {
        const float DEPTH = 2.1f, PLANK = 0.46f;
        Mesh jetty = new();
        int planks = (int)((WIDTH + 1.5f) / PLANK);
        for (int i = 0; i < planks; i++)
        {
            float x = (i - (planks - 1) / 2f) * PLANK;
            jetty.Add(Solids.Block(
                PLANK - 0.04f, 0.14f, DEPTH + 0.08f * (i * 3 % 4), i % 2 == 0 ? Paint.Wood : Paint.Wood.Lighter(0.14f)), new(x, 0.3f, 0f));
            if (i % 5 == 0)
                jetty.Add(Solids.Drum(0.15f, 1f, Paint.DarkWood), new(x, -0.35f, -DEPTH / 2f));
        }

        jetty.Add(Solids.Block(WIDTH - 0.8f, 0.03f, 1.5f, Paint.Cherry), new(0f, 0.44f, 0.1f));
        foreach (float side in (float[])[-1f, 1f])
            jetty.Add(Houses.Flag(2.4f, side < 0f ? Paint.Red : Paint.Blue), new(side * (WIDTH / 2f + 0.5f), 0.44f, 0.8f));
        return jetty;
    }

    private static Mesh Pedestal(int rank)
    {
        (Color color, float height) = rank switch
        {
            1 => (Paint.Gold, 0.86f),
            2 => (new Color(206, 220, 236), 0.58f),
            3 => (new Color(236, 160, 98), 0.42f),
            _ => (Paint.Cream, 0.22f),
        };
        return Solids.Drum(0.74f, height, color).Add(Solids.Drum(0.63f, 0.05f, color.Lighter(0.4f)), new(0f, height, 0f));
    }
}
