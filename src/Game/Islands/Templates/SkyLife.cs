/*
 * Builds flying and hovering things from the same simple shapes as SeaLife, and holds the helpers
 * that both share: Head, Lying and Eyes. A ball or pole is placed by its lowest point and grows
 * upwards, so a long body is turned by 90 degrees about x and starts at a negative z. Left and
 * right parts come from loops over side, which multiplies x and the tilt. Eyes and Add change the
 * mesh they are given, while Lying returns a new one.
 */
namespace Kestrane.Ombrix;

/// <summary>The meshes of what flies around islands. They are about half a metre long.</summary>
internal static class SkyLife
{
    private static readonly Color yellow = new(255, 214, 84);

    public static Mesh Bird(Color feathers, Color tips)
    {
        // The body is 0.5 long and runs from z -0.27 to 0.23, so the head at 0.22 covers its front
        // end.
        Mesh bird = new Mesh()
            .Add(Forms.Ball(0.1f, 0.5f, feathers, segments: 12), new(0f, 0f, -0.27f), new(90f, 0f, 0f))
            .Add(Head(0.1f, feathers), new(0f, -0.02f, 0.22f));
        foreach (float side in new[] { -1f, 1f })
        {
            // The coloured tip is joined to the flat wing first, and the two are then tilted as
            // one, so they can't come apart. The tip starts at 0.33, inside the wing's end at
            // 0.36.
            Mesh wing = new Mesh().Prism(
                    0.03f, feathers, [new(0f, -0.11f), new(0f, 0.12f), new(side * 0.28f, 0.14f), new(side * 0.36f, 0.05f), new(side * 0.32f, -0.08f)])
                .Add(new Mesh().Prism(0.025f, tips, [new(0f, -0.07f), new(0f, 0.06f), new(side * 0.2f, -0.12f)]), new(side * 0.33f, 0f, 0f));
            bird.Add(wing, new(0f, 0.02f, 0f), new(0f, 0f, side * 16f));
        }

        return bird;
    }

    /// <summary>
    /// Its height 0 is the bottom of the ball, not the middle. The beak and the eyes' position grow
    /// with the radius, but the eyes' size stays 0.02.
    /// </summary>
    public static Mesh Head(float radius, Color feathers) => new Mesh()
        .Add(Forms.Ball(radius, radius * 2f, feathers, segments: 12), default)
        .Add(Forms.Pole(radius * 0.4f, radius * 1.1f, Paint.Orange, 0f), new(0f, radius * 0.9f, radius * 0.8f), new(90f, 0f, 0f))
        .Eyes(new(radius * 0.7f, radius * 1.3f, radius * 0.6f), 0.02f);

    public static Mesh Butterfly()
    {
        // The body is centred on z 0: it is 0.3 long and starts at -0.15.
        Mesh butterfly = new Mesh().Add(Forms.Ball(0.03f, 0.3f, Paint.Ink, segments: 8), new(0f, 0f, -0.15f), new(90f, 0f, 0f));
        foreach (float side in new[] { -1f, 1f })
            butterfly.Add(Forms.Ball(0.13f, 0.03f, Paint.Orange, segments: 14), new(side * 0.14f, 0.03f, 0.07f), new(0f, 0f, side * 24f))
                .Add(Forms.Ball(0.1f, 0.03f, Paint.Yellow, segments: 14), new(side * 0.11f, 0.02f, -0.1f), new(0f, 0f, side * 24f));
        return butterfly;
    }

    public static Mesh Bee()
    {
        Mesh bee = new Mesh().Add(Forms.Ball(0.1f, 0.28f, yellow, segments: 14), new(0f, 0f, -0.14f), new(90f, 0f, 0f));
        // The dark stripes are open bands, each 0.04 wide. Their radius of 0.1 to 0.104 is
        // slightly more than the body's at the same place; otherwise the body would hide them.
        foreach (float z in new[] { -0.06f, 0.02f })
            bee.Add(
                new Mesh().Lathe(14, (0.1f, 0f, Paint.Ink), (0.104f, 0.02f, Paint.Ink), (0.1f, 0.04f, Paint.Ink)), new(0f, 0f, z), new(90f, 0f, 0f));
        foreach (float side in new[] { -1f, 1f })
            bee.Add(Forms.Ball(0.08f, 0.03f, Paint.White, segments: 10), new(side * 0.1f, 0.1f, 0f), new(0f, 0f, side * 28f));
        return bee.Eyes(new(0.04f, 0.02f, 0.12f), 0.018f);
    }

    /// <summary>A balloon with a basket.</summary>
    public static Mesh Balloon()
    {
        // The basket stands at height 0 and the top is at 1.04. Points that repeat a place with
        // another colour make the sharp edges between the stripes.
        Mesh balloon = new Mesh()
            .Lathe(18, (0.07f, 0.24f, Paint.Red), (0.19f, 0.4f, Paint.Red), (0.25f, 0.5f, Paint.White), (0.3f, 0.64f, Paint.White),
                (0.3f, 0.64f, Paint.Red), (0.31f, 0.72f, Paint.Red), (0.29f, 0.84f, Paint.Red), (0.29f, 0.84f, Paint.Yellow),
                (0.21f, 0.96f, Paint.Yellow), (0.21f, 0.96f, Paint.Red), (0.1f, 1.02f, Paint.Red), (0f, 1.04f, Paint.Red))
            .Add(Solids.Drum(0.07f, 0.11f, Paint.Wood, 0.09f, 12), default)
            .Add(Solids.Drum(0.1f, 0.03f, Paint.DarkWood, segments: 12), new(0f, 0.1f, 0f));
        // The ropes go from 0.1, in the basket's rim, to 0.27, which is just above the balloon's
        // lower edge at 0.24.
        return balloon.Around(Forms.Pole(0.008f, 0.17f, Paint.DarkWood), 4, 0.08f, 0.1f, start: 0.5f);
    }

    public static Mesh Snowflake()
    {
        // The arm stands on its lower end, so that end becomes the middle of the flake. It gets
        // its twigs before the loop below, which uses this one arm six times, 60 degrees apart.
        Mesh arm = Solids.Block(0.05f, 0.3f, 0.05f, Paint.White, 0.015f);
        foreach (float side in new[] { -1f, 1f })
            arm.Add(Solids.Block(0.04f, 0.12f, 0.04f, Paint.White, 0.012f), new(0f, 0.13f, 0f), new(0f, 0f, side * 55f))
                .Add(Solids.Block(0.035f, 0.08f, 0.04f, Paint.White, 0.012f), new(0f, 0.21f, 0f), new(0f, 0f, side * 55f));

        Mesh flake = new();
        for (int i = 0; i < 6; i++)
            flake.Add(arm, default, new(0f, 0f, i * 60f));
        return flake;
    }

    /// <summary>
    /// The glass dome starts at 0.08, inside the saucer, and ends at 0.38, so 0.17 of it shows
    /// above the top at 0.21.
    /// </summary>
    public static Mesh Saucer() => new Mesh()
        .Lathe(24, (0f, 0f, Paint.Slate), (0.14f, 0.01f, Paint.Slate), (0.36f, 0.1f, Paint.Grey), (0.37f, 0.13f, Paint.White),
            (0.2f, 0.2f, Paint.Grey), (0f, 0.21f, Paint.Grey))
        .Add(Forms.Ball(0.17f, 0.3f, Paint.Glass, Paint.Snow, 16), new(0f, 0.08f, 0f))
        .Around(Forms.Ball(0.035f, 0.05f, Paint.Yellow, Paint.Light, 8), 8, 0.29f, 0.13f);

    /// <summary>
    /// Lying comes last because the streaks are also built upright and must turn with the body. The
    /// tail then ends at z -0.75 and the head at 0.16.
    /// </summary>
    public static Mesh Comet() => new Mesh()
        .Lathe(12, (0f, -0.75f, Paint.Orange), (0.06f, -0.4f, Paint.Orange), (0.13f, -0.05f, Paint.Yellow), (0.14f, 0.04f, Paint.Light),
            (0.09f, 0.13f, Paint.White), (0f, 0.16f, Paint.White))
        .Around(Forms.Ball(0.04f, 0.42f, Paint.Yellow, Paint.Orange, 8), 3, 0.12f, -0.5f)
        .Lying();

    /// <summary>Turns an upright mesh so that its top points along z.</summary>
    public static Mesh Lying(this Mesh mesh) => new Mesh().Add(mesh, default, new(90f, 0f, 0f));

    /// <summary>
    /// Takes the middle of the right eye and mirrors it to the left. Each ball is lowered by size
    /// because it is placed by its lowest point. The small white ball sits further out, up and
    /// forward, so that it breaks through the dark one as a glint.
    /// </summary>
    public static Mesh Eyes(this Mesh head, Vector3 right, float size)
    {
        foreach (float side in new[] { -1f, 1f })
            head.Add(Forms.Ball(size, size * 2f, Paint.Ink, segments: 8), right with { X = right.X * side, Y = right.Y - size })
                .Add(Forms.Ball(size * 0.4f, size * 0.8f, Paint.White, segments: 6),
                    right with { X = (right.X + size * 0.5f) * side, Y = right.Y + size * 0.2f, Z = right.Z + size * 0.6f });
        return head;
    }
}
