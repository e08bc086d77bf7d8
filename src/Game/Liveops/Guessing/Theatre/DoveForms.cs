namespace Kestrane.Ombrix;

/// <summary>The meshes of the animals under the hats.</summary>
internal static class DoveForms
{
    public static Mesh DoveBody { get; } = MakeDove();

    /// <summary>The left wing. It hangs on the bird's side and points along -x.</summary>
    public static Mesh LeftWing { get; } = Wing(-1f);
    public static Mesh RightWing { get; } = Wing(1f);

    /// <summary>The dove flies along z, with a twig in its beak.</summary>
    private static Mesh MakeDove()
    {
        Color white = new(255, 253, 250), shade = new(222, 226, 246), ink = new(46, 32, 48);
        Mesh dove = new Mesh()
            .Add(new Mesh().Lathe(18, (0f, -0.5f, shade), (0.13f, -0.38f, white), (0.25f, -0.05f, white),
                (0.27f, 0.14f, white), (0.2f, 0.34f, white), (0f, 0.46f, white)), default, new Vector3(78f, 0f, 0f))
            .Add(Forms.Ball(0.19f, 0.36f, white, segments: 16), new Vector3(0f, 0.08f, 0.4f))
            .Add(new Mesh().Lathe(8, (0.06f, 0f, Paint.Orange), (0f, 0.18f, Paint.Orange)), new Vector3(0f, 0.24f, 0.56f),
                new Vector3(96f, 0f, 0f));
        for (int i = -1; i <= 1; i++)
            dove.Add(new Mesh().Prism(0.05f, i == 0 ? white : shade,
                [new(-0.07f, 0.3f), new(0.07f, 0.3f), new(0.13f, -0.3f), new(0f, -0.38f), new(-0.13f, -0.3f)], bevel: 0.01f),
                new Vector3(i * 0.12f, 0f, -0.62f), new Vector3(0f, -i * 24f, 0f));
        foreach (float side in (float[])[-1f, 1f])
            dove.Add(Forms.Ball(0.035f, 0.07f, ink, segments: 8), new Vector3(side * 0.12f, 0.26f, 0.52f));
        return dove.Add(Solids.Stick(new(-0.16f, 0.2f, 0.68f), new(0.2f, 0.22f, 0.68f), 0.02f, Paint.Leaf), default)
            .Add(Forms.Ball(0.07f, 0.06f, Paint.Grass), new Vector3(0.2f, 0.2f, 0.68f))
            .Add(Forms.Ball(0.07f, 0.06f, Paint.Grass), new Vector3(0.08f, 0.24f, 0.7f))
            .Add(Forms.Ball(0.07f, 0.06f, Paint.Grass), new Vector3(-0.14f, 0.2f, 0.68f));
    }

    /// <summary>A long row of feathers, and a short one over it.</summary>
    private static Mesh Wing(float side)
    {
        Color white = new(255, 253, 250), shade = new(206, 216, 248);
        Vector2[] feathers =
        [
            new(-0.46f, 0.16f), new(-0.1f, 0.26f), new(0.24f, 0.22f), new(0.5f, 0.04f), new(0.48f, -0.1f), new(0.36f, -0.12f),
            new(0.34f, -0.24f), new(0.2f, -0.22f),
            new(0.14f, -0.34f), new(0f, -0.28f), new(-0.1f, -0.38f), new(-0.24f, -0.28f), new(-0.42f, -0.32f),
            new(-0.48f, -0.1f),
        ];
        Vector2[] outline = [.. feathers.Select(at => at with { X = at.X * side })];
        return new Mesh().Add(new Mesh().Prism(0.05f, shade, outline, bevel: 0.02f), new Vector3(side * 0.44f, 0f, -0.04f))
            .Add(new Mesh().Prism(0.07f, white, outline, bevel: 0.03f), new Vector3(side * 0.34f, 0.02f, 0.03f), scale: 0.76f);
    }

    /// <summary>The eyes on top of the frog's head.</summary>
    public static Mesh FrogEyes { get; } = MakeFrogEyes();

    private static Mesh MakeFrogEyes()
    {
        Color ink = new(46, 32, 48);
        Mesh eyes = new();
        foreach (float side in (float[])[-1f, 1f])
            eyes.Add(Forms.Ball(0.115f, 0.23f, Paint.White, Color.White, 14), new Vector3(side * 0.19f, -0.1f, 0.04f))
                .Add(Forms.Ball(0.062f, 0.13f, ink, segments: 12), new Vector3(side * 0.185f, -0.05f, 0.115f))
                .Add(Forms.Ball(0.02f, 0.04f, Color.White, segments: 8), new Vector3(side * 0.185f + 0.02f, 0.025f, 0.17f));
        return eyes;
    }
}
