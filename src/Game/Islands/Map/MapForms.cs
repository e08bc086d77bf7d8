namespace Kestrane.Ombrix;

/// <summary>The bridges and buoys between the islands of the map, and the mist that hides islands.</summary>
internal static class MapForms
{
    private const int PLANKS = 11;
    private const float WIDTH = 0.42f;
    public const float RISE = 0.16f;

    /// <summary>The bridge begins at the origin and leads along z.</summary>
    public static Mesh Bridge { get; } = MakeBridge(MapPath.BridgeLength);

    /// <summary>The buoys mark the place of the next bridge.</summary>
    public static Mesh Buoys { get; } = MakeBuoys(MapPath.BridgeLength);

    public static Mesh Puff { get; } = Forms.Ball(0.62f, 0.86f, new Color(206, 226, 246), Color.White, 14)
        .Add(Forms.Ball(0.44f, 0.62f, new Color(212, 230, 248), Color.White, 12), new(0.5f, 0.02f, 0.1f))
        .Add(Forms.Ball(0.38f, 0.54f, new Color(212, 230, 248), Color.White, 12), new(-0.5f, 0.04f, 0.05f));

    private static Mesh MakeBridge(float length)
    {
        Mesh bridge = new();
        for (int i = 0; i < PLANKS; i++)
        {
            float share = (i + 0.5f) / PLANKS;
            bridge.Add(
                Solids.Block(WIDTH, 0.05f, length / PLANKS * 0.86f, i % 2 == 0 ? Paint.Wood : Paint.PaleWood),
                new(0f, HeightAt(share), share * length), new(-26f * (0.5f - share), 0f, 0f));
        }

        foreach (float side in (float[])[-0.5f, 0.5f])
            for (int i = 0; i < 4; i++)
                bridge.Add(Forms.Pole(0.035f, 0.62f, Paint.DarkWood), new(side * WIDTH, HeightAt(i / 3f) - 0.4f, i / 3f * length));
        return bridge;
    }

    private static float HeightAt(float share) => RISE * MathF.Sin(share * MathF.PI);

    private static Mesh MakeBuoys(float length)
    {
        Mesh buoy = Forms.Ball(0.09f, 0.16f, Paint.Red, Paint.White, 10), buoys = new();
        for (int i = 1; i < 5; i++)
            buoys.Add(buoy, new(0f, -0.16f, i / 5f * length));
        return buoys;
    }
}
