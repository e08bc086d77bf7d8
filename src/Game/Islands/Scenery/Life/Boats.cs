namespace Kestrane.Ombrix;

internal static class Boats
{
    private static readonly (Color Hull, Color Sail)[] paints = [(Paint.Red, Paint.White), (Paint.Blue, Paint.Yellow), (Paint.White, Paint.Orange)];

    private static readonly Vector2[] hullOutline =
        [new(-0.2f, -0.46f), new(0.2f, -0.46f), new(0.25f, 0f), new(0.16f, 0.36f), new(0f, 0.56f), new(-0.16f, 0.36f), new(-0.25f, 0f)];

    public static readonly IReadOnlyList<Mesh> All = [.. paints.Select(paint => Sailboat(paint.Hull, paint.Sail))];

    /// <summary>A sailing boat. Its bow points along z.</summary>
    private static Mesh Sailboat(Color hull, Color sail) => new Mesh()
        .Add(new Mesh().Prism(0.36f, hull, hullOutline, top: 1.25f, bevel: 0.03f), new(0f, -0.12f, 0f))
        .Add(new Mesh().Prism(0.03f, Paint.PaleWood, hullOutline, top: 1f), new(0f, 0.23f, 0f))
        .Add(Forms.Pole(0.025f, 1.3f, Paint.DarkWood), new(0f, 0.2f, 0.08f))
        .Add(Solids.Slab(0.03f, sail, new(0f, 0f), new(0.62f, 0.04f), new(0f, 1f)), new(0f, 0.42f, 0.04f), new(0f, 90f, 0f))
        .Add(Solids.Slab(0.03f, sail.Lighter(), new(0f, 0f), new(-0.4f, 0.02f), new(0f, 0.8f)), new(0f, 0.42f, 0.12f), new(0f, 90f, 0f));

    /// <summary>A steamer with space for all neighbours. Its bow points along z.</summary>
    public static Mesh Steamer()
    {
        Mesh ship = new Mesh()
            .Prism(0.3f, Paint.Red, [.. hullOutline.Select(corner => corner * new Vector2(0.9f, 1.3f))], top: 1.12f, bevel: 0.03f)
            .Add(new Mesh().Prism(
                0.06f, Paint.White, [.. hullOutline.Select(corner => corner * new Vector2(1.02f, 1.46f))], bevel: 0.02f), new(0f, 0.28f, 0f))
            .Add(Solids.Block(0.32f, 0.16f, 0.74f, Paint.White), new(0f, 0.33f, -0.06f))
            .Add(Solids.Block(0.26f, 0.13f, 0.48f, Paint.White), new(0f, 0.48f, -0.02f))
            .Add(Solids.Block(0.28f, 0.06f, 0.1f, Paint.Blue, 0.02f), new(0f, 0.52f, 0.19f));
        foreach (float z in new[] { -0.14f, 0.06f })
            ship.Add(Solids.Drum(0.065f, 0.2f, Paint.Orange, segments: 12), new(0f, 0.6f, z))
                .Add(Solids.Drum(0.07f, 0.07f, Paint.Ink, segments: 12), new(0f, 0.78f, z));
        foreach (float side in new[] { -1f, 1f })
            for (int i = 0; i < 4; i++)
                ship.Add(Forms.Ball(0.03f, 0.06f, Paint.Navy, segments: 8), new(side * 0.15f, 0.38f, 0.2f - 0.16f * i));
        return new Mesh().Add(ship, new(0f, -0.1f, 0f));
    }
}
