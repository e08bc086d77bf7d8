namespace Kestrane.Ombrix;

/// <summary>The particles for celebrations, and for things that break.</summary>
internal static class Bursts
{
    /// <summary>The drawing order on a canvas: above everything else.</summary>
    private const int OVER_ALL = 45;
    private const float UNITS_PER_METRE = 240f;

    /// <summary>The number of bursts of one kind that can fly at the same time.</summary>
    private const int TIMES = 6;

    private static readonly Burst sparks = new(
        "Sparks", "spark", 6, Size: 0.18f, Speed: 4.6f, Spread: 70f, Gravity: 1f, Drag: 2.6f)
    {
        Colors = [Paint.Light, Paint.Yellow],
        IsGlowing = true,
    };

    private static readonly Burst flash = new(
        "Flash", "glow", 1, Size: 3.4f, Speed: 0f, Spread: 0f, Gravity: 0f, MinSeconds: 0.22f, MaxSeconds: 0.22f)
    {
        Colors = [Paint.Light],
        IsGlowing = true,
    };

    public static Burst Coins { get; } = new(
        "Coins", "coin", 14, Size: 0.36f, Speed: 5.4f, Spread: 30f, Gravity: 11f, MinSeconds: 0.8f, MaxSeconds: 1.1f)
    {
        Flutters = true,
        With = sparks,
    };

    public static Burst Confetti { get; } = new(
        "Confetti", "confettiBit", 54, Size: 0.27f, Speed: 8f, Spread: 42f, Gravity: 5f, Drag: 2.1f, MinSeconds: 1.3f, MaxSeconds: 2.2f)
    {
        Colors = Look.Confetti,
        Flutters = true,
    };

    /// <summary>Scraps of a paper thing that breaks.</summary>
    public static Burst Paper { get; } = new(
        "Paper", "paperBit", 22, Size: 0.34f, Speed: 4.4f, Spread: 95f, Gravity: 3.6f, Drag: 2.2f, Reach: 0.25f, MinSeconds: 0.9f, MaxSeconds: 1.6f)
    {
        Colors = [new(183, 226, 60), new(53, 195, 240), new(255, 201, 60), new(230, 57, 155)],
        Flutters = true,
    };

    /// <summary>Crumbs of sand, earth or cake.</summary>
    public static Burst Crumbs { get; } = new(
        "Crumbs", "crumb", 26, Size: 0.22f, Speed: 3.8f, Spread: 62f, Gravity: 12f, Reach: 0.2f, MinSeconds: 0.4f, MaxSeconds: 0.75f)
    {
        Colors = [Paint.Soil, Paint.Soil.Lighter(0.25f), Paint.Soil.Darker(), Paint.Sand],
    };

    public static Burst Splinters { get; } = new(
        "Splinters", "splinter", 16, Size: 0.46f, Speed: 5f, Spread: 64f, Gravity: 12f, Reach: 0.2f, MinSeconds: 0.5f, MaxSeconds: 0.9f)
    {
        Colors = [Paint.PaleWood, Paint.Wood, Paint.PaleWood.Lighter()],
    };

    public static Burst Bubbles { get; } = new(
        "Bubbles", "bubble", 16, Size: 0.28f, Speed: 3.4f, Spread: 100f, Gravity: -2.6f, Drag: 2.2f,
        Reach: 0.35f, MinSeconds: 0.9f, MaxSeconds: 1.8f);

    public static Burst Petals { get; } = new(
        "Petals", "petal", 18, Size: 0.3f, Speed: 5.4f, Spread: 80f, Gravity: 2f, Drag: 2.4f, Reach: 0.25f, MinSeconds: 1.2f, MaxSeconds: 2.2f)
    {
        Flutters = true,
    };

    /// <summary>The burst of one rocket, in a random colour each time.</summary>
    public static Burst Fireworks { get; } = new(
        "Fireworks", "dot", 64, Size: 0.07f, Speed: 6.4f, Spread: 180f, Gravity: 1.6f, Drag: 2.6f, MinSeconds: 0.8f, MaxSeconds: 1.3f, Trail: 0.07f)
    {
        Colors = Look.Confetti,
        IsOfOneColor = true,
        With = flash,
    };

    /// <summary>Plays a burst at a place in the world or on a canvas. The particles stay when the place is destroyed.</summary>
    public static void Burst(this Component place, Burst burst, float size = 1f)
    {
        Transform top = place.Transform;
        while (top.Parent != null)
            top = top.Parent;

        Vector3 middle = place.Transform is Rect rect ? (rect.Corners[0] + rect.Corners[2]) / 2f : place.Transform.Position;
        for (Burst? each = burst; each != null; each = each.With)
        {
            Particles particles = top.Find(each.Name)?.SceneObject.Get<Particles>() ?? Add(top, each);
            Fit(particles, each, size, isOnCanvas: top is Rect);
            particles.Transform.Position = middle;
            particles.Play();
        }
    }

    private static Particles Add(Transform top, Burst burst)
    {
        Particles particles = top.Particles(burst.Picture, burst.Count);
        particles.SceneObject.Name = burst.Name;
        particles.MaxCount = burst.Count * TIMES;
        (particles.Spread, particles.Drag, particles.Trail) = (burst.Spread, burst.Drag, burst.Trail);
        (particles.MinLifetime, particles.MaxLifetime) = (burst.MinSeconds, burst.MaxSeconds);
        (particles.IsGlowing, particles.Flutters) = (burst.IsGlowing, burst.Flutters);
        if (top is Rect)
            particles.Rect.Order = OVER_ALL;
        return particles;
    }

    private static void Fit(Particles particles, Burst burst, float size, bool isOnCanvas)
    {
        float metre = isOnCanvas ? size * UNITS_PER_METRE : size;
        (particles.Size, particles.Speed, particles.Gravity) = (burst.Size * metre, burst.Speed * metre, burst.Gravity * metre);

        // Particles on a canvas stay in its plane.
        particles.Reach = new Vector3(1f, 1f, isOnCanvas ? 0f : 1f) * burst.Reach * metre;
        particles.Colors = burst.IsOfOneColor ? [burst.Colors[particles.Luck.Next(burst.Colors.Count)]] : burst.Colors;
    }
}
