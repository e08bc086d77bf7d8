namespace Kestrane.Ombrix;

internal static class Boats
{
    private static readonly (Color Hull, Color Sail)[] paints = [(Paint.Red, Paint.White), (Paint.Blue, Paint.Yellow), (Paint.White, Paint.Orange)];

    private static readonly Vector2[] hullOutline = [new(-0.2f, -0.46f), new(0.2f, -0.46f), new(0.25f, 0f), new(0.16f, 0.36f), new(0f, 0.56f), new(-0.16f, 0.36f), new(-0.25f, 0f)];

    public static readonly IReadOnlyList<Mesh> All = [.. paints.Select(paint => Sailboat(paint.Hull, paint.Sail))];

    /// <summary>Sails along z.</summary>
    private static Mesh Sailboat(Color hull, Color sail) => new Mesh()
        .Add(new Mesh().Prism(0.36f, hull, hullOutline, top: 1.25f, bevel: 0.03f), new(0f, -0.12f, 0f))
        .Add(new Mesh().Prism(0.03f, Paint.PaleWood, hullOutline, top: 1f), new(0f, 0.23f, 0f))
        .Add(Forms.Pole(0.025f, 1.3f, Paint.DarkWood), new(0f, 0.2f, 0.08f))
        .Add(Solids.Slab(0.03f, sail, new(0f, 0f), new(0.62f, 0.04f), new(0f, 1f)), new(0f, 0.42f, 0.04f), new(0f, 90f, 0f))
        .Add(Solids.Slab(0.03f, sail.Lighter(), new(0f, 0f), new(-0.4f, 0.02f), new(0f, 0.8f)), new(0f, 0.42f, 0.12f), new(0f, 90f, 0f));
}
