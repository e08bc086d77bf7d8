namespace Kestrane.Ombrix;

internal static class Boats
{
    private static readonly (Color Hull, Color Sail)[] paints = [(Paint.Red, Paint.White), (Paint.Blue, Paint.Yellow), (Paint.White, Paint.Orange)];

    public static readonly IReadOnlyList<Mesh> All = [.. paints.Select(paint => Sailboat(paint.Hull, paint.Sail))];

    /// <summary>Sails along z.</summary>
    private static Mesh Sailboat(Color hull, Color sail) => new Mesh()
        .Add(Forms.Ball(0.3f, 0.5f, hull.Darker(), hull, 12), new(0f, -0.22f, -0.25f)).Add(Forms.Ball(0.26f, 0.46f, hull.Darker(), hull, 12), new(0f, -0.18f, 0.1f))
        .Add(Forms.Ball(0.16f, 0.36f, hull.Darker(), hull, 12), new(0f, -0.1f, 0.38f)).Add(Solids.Block(0.3f, 0.05f, 0.74f, Paint.PaleWood), new(0f, 0.2f, -0.02f))
        .Add(Forms.Pole(0.025f, 1.3f, Paint.DarkWood), new(0f, 0.2f, 0.08f))
        .Add(Solids.Slab(0.03f, sail, new(0f, 0f), new(0.62f, 0.04f), new(0f, 1f)), new(0f, 0.42f, 0.04f), new(0f, 90f, 0f))
        .Add(Solids.Slab(0.03f, sail.Lighter(), new(0f, 0f), new(-0.4f, 0.02f), new(0f, 0.8f)), new(0f, 0.42f, 0.12f), new(0f, 90f, 0f));
}
