namespace Kestrane.Ombrix;

/// <summary>What stands on the place of a building before it is there.</summary>
internal static class Sites
{
    private const float FLOOR = 0.75f;

    /// <summary>Bare soil with four pegs, a rope and a sign.</summary>
    public static Mesh Plot(float half)
    {
        float peg = half * 0.86f;
        Mesh plot = new Mesh().Add(Solids.Block(half * 1.9f, 0.05f, half * 1.9f, Paint.Soil), default)
            .Add(Solids.Block(half * 1.6f, 0.02f, half * 1.6f, Paint.Soil.Lighter(0.18f)), new Vector3(0f, 0.05f, 0f));
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
        {
            Vector3 at = new(x * peg, 0f, z * peg), next = new(-z * peg, 0f, x * peg);
            plot.Add(Forms.Pole(0.04f, 0.34f, Paint.Wood), at)
                .Add(Solids.Stick(at with { Y = 0.27f }, next with { Y = 0.27f }, 0.014f, Paint.White), default);
        }

        return plot.Add(Sign(), new Vector3(0f, 0f, half * 0.1f));
    }

    /// <summary>Poles and planks around a growing building.</summary>
    public static Mesh Scaffold(float half, float height)
    {
        Mesh scaffold = new();
        float top = MathF.Max(height, FLOOR) + 0.2f;
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            scaffold.Add(Forms.Pole(0.045f, top, Paint.Wood), new Vector3(x * half, 0f, z * half));

        Mesh along = new Mesh().Box(new Vector3(half * 2.2f, 0.05f, 0.16f), 0.01f, Paint.PaleWood);
        for (float floor = FLOOR; floor < top; floor += FLOOR)
        {
            scaffold.Add(along, new Vector3(0f, floor, -half)).Add(along, new Vector3(0f, floor, half))
                .Add(along, new Vector3(-half, floor - 0.06f, 0f), new Vector3(0f, 90f, 0f)).Add(along, new Vector3(half, floor - 0.06f, 0f), new Vector3(0f, 90f, 0f))
                .Add(Solids.Stick(new Vector3(-half, floor - FLOOR, -half), new Vector3(half, floor, -half), 0.025f, Paint.DarkWood), default);
        }

        return scaffold;
    }

    /// <summary>Lies around what is selected.</summary>
    public static Mesh Ring(float half)
    {
        float radius = half * 1.36f;
        return new Mesh().Lathe(40, (radius, 0.02f, Paint.Yellow), (radius, 0.08f, Paint.White), (radius - 0.1f, 0.08f, Paint.White), (radius - 0.1f, 0.02f, Paint.Yellow));
    }

    private static Mesh Sign() => Forms.Pole(0.04f, 0.5f, Paint.DarkWood)
        .Add(Solids.Block(0.52f, 0.34f, 0.06f, Paint.PaleWood), new Vector3(0f, 0.4f, -0.03f))
        .Add(Solids.Block(0.07f, 0.22f, 0.03f, Paint.DarkWood, 0.01f), new Vector3(0f, 0.45f, -0.07f))
        .Add(Solids.Block(0.24f, 0.08f, 0.04f, Paint.Slate, 0.01f), new Vector3(0f, 0.61f, -0.075f));
}
