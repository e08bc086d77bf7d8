namespace Kestrane.Ombrix;

/// <summary>Layout helpers for popups that show players.</summary>
internal static class Portraits
{
    private const float FACE_SIZE = 320f;

    /// <summary>The size and distance of two faces side by side, and how far each slides in.</summary>
    private const float PAIR_SIZE = 270f, PAIR_PLACE = 128f, WAY = 190f;
    private const float MEETING_SECONDS = 0.3f, SIGN_SIZE = 140f;

    public static Card Portrait(this Rect panel)
    {
        Rect place = panel.Area().Sized(FACE_SIZE * 1.3f, FACE_SIZE + 24f);
        place.Sunlight(FACE_SIZE);
        return place.Face(FACE_SIZE).At(Spot.Middle);
    }

    /// <summary>Two faces that slide together whenever the panel is shown. The sign then appears between them.</summary>
    public static (Card Left, Card Right, Image Sign) Pair(this Rect panel, string sign)
    {
        Rect place = panel.Area().Sized(PAIR_SIZE * 2f, PAIR_SIZE + 40f);
        place.Sunlight(FACE_SIZE);
        Card left = place.Face(PAIR_SIZE).At(Spot.Middle), right = place.Face(PAIR_SIZE).At(Spot.Middle);
        left.SetImage(place.Host.Assets.GetPicture("fox"));
        Image between = place.Image(sign).Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.Bottom, y: -20f).PopsIn();
        place.With<Animator>().State("Meet", Gestures.POP_SECONDS + MEETING_SECONDS)
            .Track(t =>
            {
                float distance = PAIR_PLACE + WAY * (1f - t);
                left.Rect.AnchoredPosition = new Vector2(-distance, 0f);
                right.Rect.AnchoredPosition = new Vector2(distance, 0f);
            }, Curve.OutBack)
            .At(0f, between.Hide)
            .At(Gestures.POP_SECONDS + MEETING_SECONDS, between.PopIn)
            .At(Gestures.POP_SECONDS + MEETING_SECONDS, place.Sound("chord").Play);
        return (left, right, between);
    }

    public static Label PortraitName(this Rect panel)
    {
        Label name = panel.Text("", Look.Strong with { Size = 60f });
        name.IsOneLine = true;
        return name;
    }

    public static BaseButton Answer(this Component parent, string id, string text, ButtonStyle style) =>
        parent.SmallButton(text, style, 340f).Named(id);

    /// <summary>Throws confetti whenever the panel is shown. Elements that are added later cover it.</summary>
    public static void Cheers(this Rect panel) =>
        panel.Area().At(Spot.Middle).With<Animator>().State("Cheer", Gestures.POP_SECONDS).At(Gestures.POP_SECONDS, panel.Confetti().Play);

    public static Particles Confetti(this Rect panel)
    {
        Particles confetti = panel.Area().At(Spot.Middle).Particles("confettiBit", burst: 60);
        confetti.Colors = Look.Confetti;
        return confetti;
    }
}
