namespace Kestrane.Ombrix;

/// <summary>An event's sticker whose bar slides out towards the middle of the screen while points fly in, and back again.</summary>
/// <param name="picture">The sticker's picture, unless the event brings a "badge".</param>
/// <param name="dye">The colour of sticker and bar: an event's name, such as "Trail", from assets/dyes.json.</param>
/// <param name="sign">The picture of its points, unless the event brings its own.</param>
/// <param name="isRight">The badge stands at the right edge.</param>
internal sealed class TournamentBadgeLayout(string picture, string dye, string sign = "star", bool isRight = false)
    : CanvasLayout<TournamentBadge>
{
    /// <summary>The bar's size and position: below the mission bar and its clock.</summary>
    private const float BAR_WIDTH = 560f, BAR_X = 150f, BAR_Y = 130f;

    /// <summary>Builds the badge for a layout that adds more to it.</summary>
    public void Dress(Rect root, TournamentBadge badge) => Build(root, badge);

    protected override void Build(Rect root, TournamentBadge badge)
    {
        Rect bar = root.Area().Sized(BAR_WIDTH, 104f).At(isRight ? Spot.TopRight : Spot.TopLeft, BAR_X, BAR_Y).PopsIn().Hidden();
        badge.gaeBar = bar.Add(new GaeBarLayout(dye, sign, BAR_WIDTH)).At(Spot.Middle);
        new StickerLayout(picture, "sticker" + dye, orFirst: false).Dress(root, badge);

        badge.OnBarOpened.Add(bar.PopIn);
        badge.OnBarClosed.Add(bar.PopOut);
        (badge.waitForBarOpenDelay, badge.hideBarDelay) = (Gestures.POP_SECONDS, 0.8f);
    }
}

internal static class BadgePoints
{
    private const float SECONDS = 1.1f, RISE = 34f, BESIDE = -30f;

    /// <summary>Adds the label for new points, which rise beside the badge and are gone before the next bridge.</summary>
    public static void CountsBeside(this TournamentBadge badge, Spot side)
    {
        Label points = badge.Text("", Look.Number with { Size = 40f, Color = Look.Leaf }).At(side, BESIDE).Hidden();
        CanvasGroup light = points.With<CanvasGroup>();
        badge.amountReceived = points.With<TextHolder>();
        (badge.amountReceived.textEl, badge.amountReceived.template) = (points, "+{0}");
        points.With<Animator>().State("In", SECONDS)
            .Track(t => points.At(side, BESIDE, RISE * (t - 0.5f)), Curve.OutQuad)
            .Track(t => light.Alpha = t, new Curve((0f, 0f), (0.15f, 1f), (0.7f, 1f), (1f, 0f)))
            .At(SECONDS, points.Hide);
        badge.OnUpdateAmountReceived.Add(points.PopIn);
    }
}
