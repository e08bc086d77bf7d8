namespace Kestrane.Ombrix;

/// <summary>A page of the social menu: a list on a cream panel over the whole screen.</summary>
/// <param name="sign">The picture beside the title.</param>
internal abstract class VillageLayout<TPopup>(string title, string sign) : PopupLayout<TPopup> where TPopup : PopUp, new()
{
    private const float WIDTH = 1016f, TOP = 250f;

    /// <summary>How far the panel's lower edge lies outside the screen.</summary>
    private const float BELOW = 60f;

    private const float VILLAGE_HEIGHT = 444f, RIM = 18f;

    private static readonly Color haze = new(255, 255, 255, 120);
    private static readonly (float X, float Y, float Size)[] clouds = [(-400f, 210f, 1f), (380f, 150f, 1.3f), (60f, 270f, 0.8f)];

    protected override Rect AddPanel(Rect root, TPopup popup)
    {
        root.Image("sky").Fill(Panels.BEYOND).With<Curtain>();
        foreach ((float x, float y, float size) in clouds)
            root.Image("cloud").Sized(300f * size, 200f * size).At(Spot.Top, x, y).Color = haze;

        // The page is at most as wide as the canvas; wider windows show more sky.
        Rect page = root.Area().Dock(Side.Left, WIDTH, new(-WIDTH / 2f));
        (page.AnchorMin, page.AnchorMax) = (new Vector2(0.5f, 0f), new Vector2(0.5f, 1f));
        page.Banner(title, "ribbonBlue", 700f).At(Spot.Top, y: 44f);
        page.Image(sign).Sized(150f, 150f).At(Spot.TopLeft, 6f, 52f);
        popup.close = page.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 0f, 32f);

        // A short list leaves the village in sight, a long one covers it.
        Image panel = page.Image("panel").Fill(new(0f, TOP, 0f, -BELOW));
        panel.Image("village").Dock(Side.Bottom, VILLAGE_HEIGHT, new(RIM, 0f, RIM, BELOW)).IgnoresPresses = true;
        return panel.Rect;
    }
}
