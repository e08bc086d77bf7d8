namespace Kestrane.Ombrix;

/// <summary>The meshes for a building's place before the building is finished.</summary>
internal static class Sites
{
    private const float FLOOR = 0.75f;
    private const float LARGEST_PLOT = 0.95f;
    private const int PEGS = 7;

    /// <summary>The distance from the plot's middle to the rope around it.</summary>
    public static float PlotReach(float half) => MathF.Min(half, LARGEST_PLOT);

    /// <summary>A plot with a rope around it, building materials and a sign.</summary>
    public static Mesh Plot(float half) => Soil(half).Add(Supplies(half), default);

    /// <summary>An empty plot with pegs and a rope around it.</summary>
    public static Mesh Soil(float half)
    {
        float reach = PlotReach(half);
        Mesh plot = Land.Patch(reach * 1.1f, Paint.Soil.Lighter(0.1f), 0.05f, 20)
            .Add(Land.Patch(reach * 0.9f, Paint.Soil.Lighter(0.25f), 0.02f, 20), new Vector3(0f, 0.05f, 0f));
        for (int i = 0; i < PEGS; i++)
        {
            Vector3 at = OnCircle(i, reach), next = OnCircle(i + 1, reach);
            plot.Add(Forms.Pole(0.035f, 0.3f, Paint.Wood), at)
                .Add(Solids.Stick(at with { Y = 0.24f }, next with { Y = 0.24f }, 0.014f, Paint.White), default);
        }

        return plot;

        static Vector3 OnCircle(int peg, float reach)
        {
            (float sin, float cos) = MathF.SinCos((peg + 0.5f) * MathF.Tau / PEGS);
            return new Vector3(cos * reach, 0f, sin * reach);
        }
    }

    /// <summary>Planks, bricks and the sign. They lie on the place of the building.</summary>
    public static Mesh Supplies(float half)
    {
        float reach = PlotReach(half);
        Mesh supplies = new();
        for (int i = 0; i < 6; i++)
            supplies.Add(Solids.Block(0.42f, 0.09f, 0.12f, i % 2 == 0 ? Paint.PaleWood : Paint.Wood),
                new Vector3(-reach * 0.5f, 0.06f + i / 3 * 0.09f, -0.3f + i % 3 * 0.13f), new Vector3(0f, 24f, 0f));
        return supplies.Add(Plants.Rock(0.2f, Paint.Brick), new Vector3(reach * 0.5f, 0.05f, -reach * 0.4f))
            .Add(Sign(), new Vector3(0f, 0.05f, reach * 0.2f), default, 1.25f);
    }

    /// <summary>A scaffold of poles and planks around a growing building.</summary>
    public static Mesh Scaffold(float half, float height)
    {
        Mesh scaffold = new();
        float top = MathF.Max(height, FLOOR) + 0.2f;
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            scaffold.Add(Forms.Pole(0.045f, top, Paint.Wood), new Vector3(x * half, 0f, z * half));

        Mesh along = new Mesh().Box(new Vector3(half * 2.2f, 0.05f, 0.16f), 0.01f, Paint.PaleWood);
        for (float floor = FLOOR; floor < top; floor += FLOOR)
        {
            // The front is open, so that the growing building is visible.
            scaffold.Add(along, new Vector3(0f, floor, half))
                .Add(along, new Vector3(-half, floor - 0.06f, 0f), new Vector3(0f, 90f, 0f))
                .Add(along, new Vector3(half, floor - 0.06f, 0f), new Vector3(0f, 90f, 0f));
        }

        return scaffold;
    }

    /// <summary>The ring around the selected building.</summary>
    public static Mesh Ring(float half)
    {
        float radius = half * 1.36f;
        return new Mesh().Lathe(40, (radius, 0.02f, Paint.Yellow), (radius, 0.08f, Paint.White),
            (radius - 0.1f, 0.08f, Paint.White), (radius - 0.1f, 0.02f, Paint.Yellow));
    }

    private static Mesh Sign() => Forms.Pole(0.04f, 0.5f, Paint.DarkWood)
        .Add(Solids.Block(0.52f, 0.34f, 0.06f, Paint.PaleWood), new Vector3(0f, 0.4f, -0.03f))
        .Add(Solids.Block(0.07f, 0.22f, 0.03f, Paint.DarkWood, 0.01f), new Vector3(0f, 0.45f, -0.07f))
        .Add(Solids.Block(0.24f, 0.08f, 0.04f, Paint.Slate, 0.01f), new Vector3(0f, 0.61f, -0.075f));
}
