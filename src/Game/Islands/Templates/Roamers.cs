namespace Kestrane.Ombrix;

/// <summary>Small life around an island. They look along z, and are half a metre long.</summary>
internal static class Roamers
{
    private static readonly Color brown = new(150, 104, 66), yellow = new(255, 214, 84);

    private static readonly Dictionary<string, Lazy<Mesh>> forms = new()
    {
        ["seagull"] = new(() => Bird(Paint.White, Paint.Slate)),
        ["dove"] = new(() => Bird(Paint.White, Paint.White)),
        ["bird"] = new(() => Bird(Paint.Blue, Paint.Blue.Lighter())),
        ["parrot"] = new(() => Bird(Paint.Red, Paint.Yellow)),
        ["eagle"] = new(() => Bird(brown, brown.Lighter())),
        ["owl"] = new(() => Bird(brown.Lighter(), brown)),
        ["duck"] = new(() => Swimmer(yellow, neck: 0f)),
        ["swan"] = new(() => Swimmer(Paint.White, neck: 0.16f)),
        ["butterfly"] = new(Butterfly),
        ["bee"] = new(Bee),
        ["boat"] = new(() => new Mesh().Add(Boats.All[0], default, default, 0.6f)),
    };

    /// <summary>Nothing for those that there are only pictures of.</summary>
    public static Mesh? Find(string name) => forms.GetValueOrDefault(name)?.Value;

    private static Mesh Bird(Color feathers, Color tips)
    {
        Mesh bird = new Mesh()
            .Add(Forms.Ball(0.1f, 0.5f, feathers, segments: 12), new(0f, 0f, -0.27f), new(90f, 0f, 0f))
            .Add(Head(0.1f, feathers), new(0f, -0.02f, 0.22f));
        foreach (float side in new[] { -1f, 1f })
        {
            Mesh wing = new Mesh().Prism(
                    0.03f, feathers, [new(0f, -0.11f), new(0f, 0.12f), new(side * 0.28f, 0.14f), new(side * 0.36f, 0.05f), new(side * 0.32f, -0.08f)])
                .Add(new Mesh().Prism(0.025f, tips, [new(0f, -0.07f), new(0f, 0.06f), new(side * 0.2f, -0.12f)]), new(side * 0.33f, 0f, 0f));
            bird.Add(wing, new(0f, 0.02f, 0f), new(0f, 0f, side * 16f));
        }

        return bird;
    }

    private static Mesh Swimmer(Color feathers, float neck) => new Mesh()
        .Add(Forms.Ball(0.17f, 0.25f, feathers, segments: 14), new(0f, -0.1f, 0f))
        .Add(Forms.Ball(0.08f, 0.2f, feathers, segments: 10), new(0f, 0f, -0.1f), new(-50f, 0f, 0f))
        .Add(Forms.Pole(0.05f, 0.12f + neck, feathers), new(0f, 0.04f, 0.12f))
        .Add(Head(0.11f, feathers), new(0f, 0.1f + neck, 0.14f));

    private static Mesh Head(float radius, Color feathers) => new Mesh()
        .Add(Forms.Ball(radius, radius * 2f, feathers, segments: 12), default)
        .Add(Forms.Pole(radius * 0.4f, radius * 1.1f, Paint.Orange, 0f), new(0f, radius * 0.9f, radius * 0.8f), new(90f, 0f, 0f))
        .Add(Forms.Ball(0.02f, 0.04f, Paint.Ink, segments: 6), new(-radius * 0.7f, radius * 1.1f, radius * 0.6f))
        .Add(Forms.Ball(0.02f, 0.04f, Paint.Ink, segments: 6), new(radius * 0.7f, radius * 1.1f, radius * 0.6f));

    private static Mesh Butterfly()
    {
        Mesh butterfly = new Mesh().Add(Forms.Ball(0.03f, 0.3f, Paint.Ink, segments: 8), new(0f, 0f, -0.15f), new(90f, 0f, 0f));
        foreach (float side in new[] { -1f, 1f })
            butterfly.Add(Forms.Ball(0.13f, 0.03f, Paint.Orange, segments: 14), new(side * 0.14f, 0.03f, 0.07f), new(0f, 0f, side * 24f))
                .Add(Forms.Ball(0.1f, 0.03f, Paint.Yellow, segments: 14), new(side * 0.11f, 0.02f, -0.1f), new(0f, 0f, side * 24f));
        return butterfly;
    }

    private static Mesh Bee()
    {
        Mesh bee = new Mesh().Add(Forms.Ball(0.1f, 0.28f, yellow, segments: 14), new(0f, 0f, -0.14f), new(90f, 0f, 0f));
        foreach (float z in new[] { -0.06f, 0.02f })
            bee.Add(new Mesh().Lathe(14, (0.1f, 0f, Paint.Ink), (0.104f, 0.02f, Paint.Ink), (0.1f, 0.04f, Paint.Ink)), new(0f, 0f, z), new(90f, 0f, 0f));
        foreach (float side in new[] { -1f, 1f })
            bee.Add(Forms.Ball(0.08f, 0.03f, Paint.White, segments: 10), new(side * 0.1f, 0.1f, 0f), new(0f, 0f, side * 28f))
                .Add(Forms.Ball(0.018f, 0.036f, Paint.Ink, segments: 6), new(side * 0.04f, 0f, 0.12f));
        return bee;
    }
}
