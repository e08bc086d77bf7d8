namespace Kestrane.Ombrix;

/// <summary>
/// An event's bar with the picture of its points, as flat as its prize. What was just given pops up over its beginning.
/// </summary>
/// <param name="dye">The event's colour.</param>
/// <param name="sign">The picture of the points, unless the event brings its own.</param>
/// <param name="stops">More than any mission has.</param>
internal sealed class GaeBarLayout(string dye = "Gold", string sign = "star", float width = 600f, int stops = 5, bool isFlat = true)
    : CanvasLayout<GaeBar>
{
    private const float GIVEN_SECONDS = 1.4f, GIVEN_RISE = 46f;

    protected override void Build(Rect root, GaeBar bar)
    {
        new PrizeBarLayout(dye, stops, sign, width, isFlat: isFlat).Dress(root, bar);
        root.PopsIn();
        bar.clickButton = root.With<Button>();
        bar.OnClick.Add(root.Sound("tap").Play);

        Image points = bar.amountCounter.picture!.SceneObject.Get<Image>()!;
        bar.dynamicImageHolder = root.With<DynamicImageHolder>();
        DynamicImage place = points.With<DynamicImage>();
        place.image = points;
        bar.dynamicImageHolder.dynamicImages.Add(place);

        AddGiven(points, bar);
        bar.timeText = root.Text("", Look.Caption with { Size = 30f, OutlineWidth = 4f }).At(Spot.Bottom, y: -34f);

        (bar.timeUntilNewAnimation, bar.timeUntilBarActive, bar.beforeReloadDelay) = (0f, Gestures.POP_SECONDS, 0.2f);
        bar.OnExit.Add(root.PopOut);
    }

    private static void AddGiven(Image points, GaeBar bar)
    {
        Rect given = points.Area().At(Spot.Top).Hidden();
        CanvasGroup group = given.With<CanvasGroup>();
        bar.amountGivenText = given.Text("", Look.Heading);
        given.With<Animator>().State("Rise", GIVEN_SECONDS)
            .Track(t => given.AnchoredPosition = new Vector2(0f, GIVEN_RISE * t), Curve.OutQuad)
            .Track(t => group.Alpha = t, new Curve((0f, 1f), (0.7f, 1f), (1f, 0f)))
            .At(GIVEN_SECONDS, given.Hide);
    }
}
