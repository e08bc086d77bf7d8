/*
 * Builds the view of the auto-play bar and lets it follow the bar's events. Build creates the
 * button, track, sign and labels, hands the bar the parts that it drives itself, and subscribes
 * local functions for the rest. ShowFull runs when the bar is rendered or becomes full,
 * ShowRunning when auto-play is switched; both end in Call, which lights the sign or darkens it.
 */
namespace Kestrane.Ombrix;

internal sealed class AutoPlayBarLayout : CanvasLayout<AutoPlayBar>
{
    private const float WIDTH = 440f;
    private const float HEIGHT = 64f;
    private const float SIGN_SIZE = 116f;
    private const float LINE_WIDTH = 4f;

    /// <summary>How far the filling begins below the round sign, so that no gap is left beside it.</summary>
    private const float HIDDEN = 12f;

    protected override void Build(Rect root, AutoPlayBar bar)
    {
        root.Sized(WIDTH, SIGN_SIZE);
        Rect light = root.Area().Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.Left);
        light.Sunlight(SIGN_SIZE);
        bar.clickButton = root.Button().Fill();
        bar.clickButton.IsSwitch = true;

        Image track = bar.clickButton.Image("barTrack").Sized(WIDTH - SIGN_SIZE / 2f, HEIGHT).At(Spot.Right);

        // The sign covers the track's beginning. The first perfect bridge has to be seen on the bar, too.
        Insets seen = new(Left: SIGN_SIZE / 2f - HIDDEN, Top: 6f, Right: 6f, Bottom: 6f);
        // The track is 382 wide and starts under the sign's middle, at 58. With a left inset of
        // 46, the filling starts 12 before the sign's right edge and has 330 to grow.
        bar.fill = track.Image("barGold").Fill(seen);
        // Needs the same insets as the filling, because the bar places its lines at fractions of
        // this width: with a goal of 5, at 66, 132, 198 and 264.
        bar.lineContainer = track.Area().Fill(seen);
        bar.line = new LineLayout();
        Label words = track.Text("", Look.Number with { Size = 34f }).At(Spot.Middle, x: 24f);
        bar.amountCounter = words.With<Counter>();
        bar.amountCounter.text = words;
        bar.amountCounter.template = "{0}/{1}";
        Label time = track.Text("", Look.Number with { Size = 34f }).At(Spot.Middle, x: 24f).Hidden();
        bar.timer = time.With<Timer>();
        bar.timer.text = time;

        Image sign = bar.clickButton.Image("buttonRoundPurple").Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.Left);
        Image play = sign.Image("rocket").Sized(72f, 72f).At(Spot.Middle, y: 4f);
        Label call = sign.Text("TAP!", Look.Number with { Size = 42f }).At(Spot.Bottom, y: -14f).Breathes();
        Image hand = root.TappingHand().At(Spot.Left, 40f, -60f).Hidden();

        Tooltip help = AddBubble(root, "Perfect bridges fill it. Then your builder goes on alone!");
        bar.OnTimerStopsInGame.Add(AddBubble(root, "That was it! Perfect bridges fill it again.").Show);
        bar.OnNotActiveClick.Add(help.Show);
        bar.OnBarMode.Add(() => ShowFull(isFull: false));
        bar.OnAvailableMode.Add(() => ShowFull(isFull: true));
        bar.OnReady.Add(sign.Beat);
        bar.OnActivateClick.Add(() => ShowRunning(isRunning: true));
        bar.OnDeactivateClick.Add(() => ShowRunning(isRunning: false));
        // A tap that must wait for its effect shows the pause picture at once; a second tap brings
        // the rocket back.
        bar.OnWanted.Add(ShowRunning);
        bar.OnTutorial.Add(hand.Show);

        void ShowFull(bool isFull)
        {
            // The count and the time share one spot, so the count gives way on a full bar.
            words.SceneObject.SetActive(!isFull);
            ShowRunning(isRunning: false);
            // Must come after ShowRunning, which has just lit the sign; a bar that isn't full has
            // to go dark again.
            Call(isFull);
        }

        void ShowRunning(bool isRunning)
        {
            hand.Hide();
            play.Picture = play.Host.Assets.GetPicture(isRunning ? "pause" : "rocket");
            Call(!isRunning);
        }

        // The time runs from the last perfect bridge on, so the full bar asks for the press that it needs.
        void Call(bool isCalling)
        {
            sign.Picture = sign.Host.Assets.GetPicture(isCalling ? "buttonRoundOrange" : "buttonRoundPurple");
            light.SceneObject.SetActive(isCalling);
            call.SceneObject.SetActive(isCalling);
        }
    }

    private static Tooltip AddBubble(Rect root, string words) => root.Bubble(words, width: 560f).At(Spot.BottomLeft, y: SIGN_SIZE + 20f);

    /// <summary>Separates two perfect bridges on the bar.</summary>
    private sealed class LineLayout : CanvasLayout<Image>
    {
        protected override void Build(Rect root, Image line)
        {
            line.Picture = root.Host.Assets.GetPicture("white");
            line.Color = new Color(0, 0, 0, 60);
            // The bar moves each line to its place from this left edge.
            root.Sized(LINE_WIDTH, HEIGHT - 24f).At(Spot.Left);
        }
    }
}
