/*
 * Builds both login screens as columns on the same root, with the second one hidden, and fills in
 * the panel's fields. The panel itself only raises events; the handlers added at the end of Build
 * swap the columns.
 */
namespace Kestrane.Ombrix;

/// <param name="hint">The style of the text that stands on whatever is behind the buttons.</param>
internal sealed class LoginPanelLayout(TextStyle hint) : CanvasLayout<LoginPanel>
{
    private const float BUTTON_WIDTH = 560f;
    private const float GIFT_SIZE = 72f;
    private const float SECOND_SCREEN_SECONDS = 0.2f;

    protected override void Build(Rect root, LoginPanel panel)
    {
        Rect first = root.Column(gap: 28f);
        panel.FacebookButton = first.MainButton("Play with an account", Look.Blue).Sized(BUTTON_WIDTH);
        panel.AppleButton = first.MainButton("Play with Apple", Look.Grey).Sized(BUTTON_WIDTH);
        panel.PlayButton = first.MainButton("Play", Look.Green).Sized(BUTTON_WIDTH);
        panel.GuestButton = first.MainButton("Play as a guest", Look.Green).Sized(BUTTON_WIDTH);

        // Built on the Facebook button, which must therefore exist already. It stays hidden until
        // RenderFacebookTooltip shows it.
        Rect gift = panel.FacebookButton.Row(padding: new(20f, 12f, 20f, 20f)).Background("tooltip").At(Spot.TopRight, -32f, -56f).Hidden();
        panel.FacebookTooltip = gift;
        gift.Image("gift").Sized(GIFT_SIZE, GIFT_SIZE).PictureId("");

        Rect second = root.Column(gap: 28f).Hidden();
        second.Text("With an account your island can't get lost.", hint);
        panel.FacebookSecondButton = second.MainButton("Play with an account", Look.Blue).Sized(BUTTON_WIDTH);
        panel.GuestSecondButton = second.MainButton("Continue as a guest", Look.Grey).Sized(BUTTON_WIDTH);

        // For these 0.2 seconds neither column is visible, since the first hides before the wait
        // and the second shows after it.
        panel.openFacebookPopupDelay = SECOND_SCREEN_SECONDS;
        // Render raises OnActive each time, so a panel left on its second screen starts again with
        // the first.
        panel.OnActive.Add(second.Hide);
        panel.OnActive.Add(first.Show);
        panel.BeforeOpenFacebookPopupDelay.Add(first.Hide);
        panel.AfterOpenFacebookPopupDelay.Add(second.Show);
    }
}
