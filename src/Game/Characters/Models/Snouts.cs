namespace Kestrane.Ombrix;

/// <summary>The shapes of muzzle and nose, by which players tell the animals apart.</summary>
internal static class Snouts
{
    private static readonly Color ink = new(46, 32, 48), white = new(255, 250, 242), pink = new(240, 120, 140), mocha = new(110, 62, 48);

    /// <summary>A long muzzle, with the nose at its tip.</summary>
    public static Mesh Pointed(Color fur) => new Mesh()
        .Add(Forms.Ball(0.115f, 0.16f, fur, segments: 14), new(0f, 0.07f, 0.27f))
        .Add(Forms.Ball(0.07f, 0.1f, fur, segments: 12), new(0f, 0.1f, 0.35f))
        .Add(Forms.Ball(0.042f, 0.06f, ink, segments: 10), new(0f, 0.155f, 0.405f));

    /// <summary>A round muzzle, with a broad nose.</summary>
    public static Mesh Broad(Color fur, Color? nose = null) => new Mesh()
        .Add(Forms.Ball(0.145f, 0.19f, fur, segments: 16), new(0f, 0.045f, 0.26f))
        .Add(Flat(0.068f, 0.062f, nose ?? ink), new(0f, 0.18f, 0.375f));

    /// <summary>Two soft halves with a pink nose and whiskers, and with teeth for rodents.</summary>
    public static Mesh Soft(Color fur, bool hasTeeth = false)
    {
        Mesh snout = new Mesh().Add(Flat(0.034f, 0.038f, pink), new(0f, 0.165f, 0.35f));
        if (hasTeeth)
            snout.Add(new Mesh().Box(new(0.03f, 0.05f, 0.014f), 0.004f, white), new(-0.016f, 0.068f, 0.33f))
                .Add(new Mesh().Box(new(0.03f, 0.05f, 0.014f), 0.004f, white), new(0.016f, 0.068f, 0.33f));
        foreach (float side in (float[])[-1f, 1f])
        {
            snout.Add(Forms.Ball(0.064f, 0.1f, fur, segments: 12), new(side * 0.046f, 0.075f, 0.295f));
            if (!hasTeeth)
                for (int i = 0; i < 2; i++)
                    snout.Add(
                        Solids.Stick(new(side * 0.1f, 0.12f - i * 0.03f, 0.32f), new(side * 0.27f, 0.15f - i * 0.06f, 0.3f), 0.006f, ink), default);
        }

        return snout;
    }

    /// <summary>A disc with two holes.</summary>
    public static Mesh Disc(Color skin)
    {
        Mesh snout = new Mesh().Add(Solids.Drum(0.112f, 0.13f, skin, top: 0.1f, segments: 20), new(0f, 0.15f, 0.27f), new(90f, 0f, 0f));
        foreach (float side in (float[])[-1f, 1f])
            snout.Add(Forms.Ball(0.019f, 0.052f, mocha, segments: 8), new(side * 0.036f, 0.124f, 0.392f));
        return snout;
    }

    /// <summary>A wide smile without a nose.</summary>
    public static Mesh Smile(Color skin)
    {
        Mesh snout = new Mesh().Add(Forms.Ball(0.2f, 0.17f, skin, segments: 16), new(0f, 0.03f, 0.165f));
        const int PARTS = 10;
        const float REACH = 62f, RADIUS = 0.345f;
        for (int i = 0; i < PARTS; i++)
            snout.Add(Solids.Stick(At(i), At(i + 1), 0.011f, ink), default);
        foreach (float side in (float[])[-1f, 1f])
            snout.Add(Forms.Ball(0.011f, 0.02f, ink, segments: 6), new(side * 0.035f, 0.235f, 0.322f));
        return snout;

        static Vector3 At(int i)
        {
            float t = 2f * i / PARTS - 1f;
            (float x, float z) = MathF.SinCos(float.DegreesToRadians(t * REACH));
            return new Vector3(x * RADIUS, 0.12f + 0.07f * t * t, z * RADIUS + 0.025f);
        }
    }

    /// <summary>A flattened ball.</summary>
    private static Mesh Flat(float width, float height, Color color) => Forms.Ball(width, height, color, segments: 12);
}
