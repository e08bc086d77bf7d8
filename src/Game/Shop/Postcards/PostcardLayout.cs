/*
 * Builds the popup that PostcardPopup fills and runs: the card with its picture and writing, a
 * foot below it for the progress bar and button, and a close button at its corner. Build passes
 * the changing parts to the popup's fields and also sets up the fades for opening and closing.
 */
namespace Kestrane.Ombrix;

/// <summary>A postcard: the picture above, the text with a stamp below.</summary>
[Asset("postcardPopup")]
internal sealed class PostcardLayout : CanvasLayout<PostcardPopup>
{
    private const float WIDTH = 900f, VIEW_HEIGHT = 470f, HEIGHT = 900f, CLOSE_SECONDS = 0.15f;

    protected override void Build(Rect root, PostcardPopup popup)
    {
        // The postcard may be the price of an offer that is open.
        (popup.id, popup.isCanBeOverlay) = ("postcardPopup", true);
        popup.canvasGroup = root.With<CanvasGroup>();
        root.Fill().Shade();

        Rect card = root.Area().Sized(WIDTH, HEIGHT).Background("panel").At(Spot.Middle, y: 40f).PopsIn();
        Rect view = card.Area().Sized(WIDTH - 72f, VIEW_HEIGHT).At(Spot.Top, y: 36f);
        // Cuts the picture off at the view's edges; the waves, at 2400 by 1600, are far larger
        // than the view of 828 by 470.
        view.With<Mask>();
        view.Image("sky").Fill();
        view.Image("sunny").Sized(150f, 150f).At(Spot.TopRight, 36f, 24f).Breathes();
        view.Image("cloud").Sized(260f, 120f).At(Spot.TopLeft, 40f, 50f);
        view.Image("waves").Sized(2400f, 1600f).At(Spot.Top, y: VIEW_HEIGHT - 120f);
        popup.island = view.Image("MenuIslands/Beach").Sized(330f, 330f).At(Spot.Bottom, 0f, 44f);

        // The height is 900 - 470 - 90 = 340. With the margins of 36 above and 40 below, that
        // leaves 14 between picture and writing.
        Rect written = card.Area().Sized(WIDTH - 72f, HEIGHT - VIEW_HEIGHT - 90f).At(Spot.Bottom, y: 40f);
        popup.greeting = written.Text("", Look.Strong with { Size = 46f, Align = Spot.Left }).Sized(560f).At(Spot.TopLeft, 20f, 16f);
        popup.signature = written.Text("", Look.Body with { Size = 44f, Align = Spot.Left }).At(Spot.BottomLeft, 20f, 26f);
        Rect stamp = written.Area().Sized(210f, 210f).Background("cardGold").At(Spot.TopRight, 8f, 10f);
        stamp.Transform.LocalAngles = new Vector3(0f, 0f, 6f);
        popup.sender = stamp.Face(160f).At(Spot.Middle);

        Rect foot = root.Area().Sized(WIDTH, 150f).At(Spot.Middle, y: -HEIGHT / 2f - 80f);
        // The bar and the button share one spot, because PostcardPopup hides the bar before it
        // brings in the button.
        popup.reading = foot.Bar("barGold", 460f).At(Spot.Middle);
        popup.thanks = foot.MainButton("How nice!", Look.Green).At(Spot.Middle).PopsIn();
        popup.close = root.RoundButton(Look.Cross).At(Spot.Middle, WIDTH / 2f - 20f, HEIGHT / 2f + 30f);

        SoundSource paper = root.Sound("open");
        popup.OnClose.Add(() =>
        {
            popup.canvasGroup.FadeTo(0f, CLOSE_SECONDS);
            // Waits as long as the fade takes; a shorter time would cut the fade off.
            popup.Deactivate(CLOSE_SECONDS);
        });
        root.With<Animator>().State("In", CLOSE_SECONDS).Track(t => popup.canvasGroup.Alpha = t).At(0f, paper.Play);
    }
}
