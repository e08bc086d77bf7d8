namespace Kestrane.Ombrix;

/// <summary>Parts of pillars. Their tops are at height 0, and the water is 1.8 metres below.</summary>
internal static class Pillars
{
    private const float FOOT = -2.5f;

    /// <summary>The plate on top of every pillar. Its marked middle is the best place for a bridge to end.</summary>
    public static Mesh Top(Color side, Color top, Color line, Color goal) => new Mesh().Lathe(
        32, (0.70f, -0.26f, side), (0.84f, -0.22f, side), (0.88f, -0.12f, side), (0.87f, -0.05f, top), (0.80f, 0f, top), (0.56f, 0f, top),
        (0.55f, 0.004f, line), (0.46f, 0.004f, line), (0.45f, 0f, top), (0.21f, 0f, top), (0.2f, 0.006f, goal), (0f, 0.008f, goal));

    /// <summary>Adds grass, snow or cream that hangs over the rim.</summary>
    public static Mesh Drips(this Mesh pillar, Color low, Color high, int count = 11, float length = 0.3f) =>
        pillar.Around(Forms.Ball(0.13f, length, low, high, 8), count, 0.79f, -0.06f - length);

    /// <summary>A round pillar of stones, whose rows get lighter from one to the next.</summary>
    public static Mesh Drum(Color foot, Color low, Color high, int segments = 28)
    {
        Color joint = foot.Darker(0.1f);
        return new Mesh().Lathe(
            segments, (0.82f, FOOT, foot), (0.80f, -1.62f, foot), (0.77f, -1.58f, low), (0.76f, -1.12f, low), (0.73f, -1.09f, joint),
            (0.76f, -1.06f, low), (0.75f, -0.62f, high), (0.72f, -0.59f, joint), (0.75f, -0.56f, high), (0.75f, -0.2f, high));
    }

    /// <summary>A barrel with hoops.</summary>
    public static Mesh Barrel(Color wood, Color hoop)
    {
        Color dark = wood.Darker(0.2f);
        return new Mesh()
            .Lathe(24, (0.62f, FOOT, dark), (0.78f, -1.5f, wood), (0.82f, -1.0f, wood), (0.78f, -0.5f, wood), (0.70f, -0.15f, wood))
            .Around(new Mesh().Box(new Vector3(0.03f, 1.5f, 0.03f), 0f, dark), 16, 0.79f, -1f)
            .Add(Hoop(0.83f, hoop), new(0f, -0.62f, 0f)).Add(Hoop(0.84f, hoop), new(0f, -1.42f, 0f));
    }

    /// <summary>A ring of posts in two alternating colours.</summary>
    public static Mesh Posts(int count, float radius, Color one, Color other, Color? band = null)
    {
        float away = 0.76f - radius * 0.7f;
        Mesh posts = new Mesh()
            .Around(Forms.Pole(radius, -FOOT - 0.1f, one), count / 2, away, FOOT)
            .Around(Forms.Pole(radius, -FOOT - 0.1f, other), count / 2, away, FOOT, start: 0.5f);
        return band is { } color ? posts.Add(Hoop(0.84f, color), new(0f, -0.5f, 0f)).Add(Hoop(0.84f, color), new(0f, -1.45f, 0f)) : posts;
    }

    private static Mesh Hoop(float radius, Color color) => new Mesh().Lathe(
        24, (radius - 0.04f, -0.06f, color), (radius, -0.05f, color), (radius, 0.05f, color.Lighter()), (radius - 0.04f, 0.06f, color));
}
