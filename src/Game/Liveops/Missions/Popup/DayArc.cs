namespace Kestrane.Ombrix;

/// <summary>The sun's path from morning to evening. The sun moves with the bar's progress.</summary>
internal sealed class DayArc : Component
{
    public const float WIDTH = 860f, HEIGHT = 370f;

    /// <summary>The sun's angle above the horizon at sunrise and sunset, in degrees.</summary>
    private const float LOWEST = 14f;

    /// <summary>Seconds for which the sun rests in the evening, before a new day begins.</summary>
    private const float SECONDS_TO_REST = 1.6f;

    [SceneData] internal Rect sun = null!;

    /// <summary>The bar's filling. The sun follows its right edge.</summary>
    [SceneData] internal Rect filling = null!;
    [SceneData] internal List<Image> dots = [];
    [SceneData] internal List<MilestoneBar> stops = [];

    private float reached = -1f;
    private double restsUntil;

    /// <summary>Returns the sun's position, measured from the middle of the horizon.</summary>
    public static Vector2 PlaceAt(float share)
    {
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(float.Lerp(180f - LOWEST, LOWEST, share)));
        return new Vector2(cos * WIDTH / 2f, sin * HEIGHT);
    }

    public void Rest() => restsUntil = Clock.GameTime + SECONDS_TO_REST;

    public override void Enabled()
    {
        base.Enabled();
        restsUntil = 0;
    }

    public override void Update(float deltaTime)
    {
        foreach (Rect stop in stops.Select(stop => stop.milestonePrizeHolder))
        {
            float share = stop.AnchorMax.X;
            stop.AnchoredPosition = PlaceAt(share) - new Vector2((share - 0.5f) * (WIDTH - stop.Size.X), HEIGHT / 2f);
        }

        float filled = filling.AnchorMax.X;
        if (filled == reached || Clock.GameTime < restsUntil)
            return;

        reached = filled;
        sun.AnchoredPosition = PlaceAt(filled);
        for (int i = 0; i < dots.Count; i++)
            dots[i].Color = i < filled * (dots.Count - 1) ? Look.Gold : Color.White * 0.55f;
    }
}
