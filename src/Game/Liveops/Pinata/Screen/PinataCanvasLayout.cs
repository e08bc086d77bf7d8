/*
 * Builds the controls over a stage and fills in the references that PinataCanvas works with. Build
 * first adds the stage to the scene, because the press area needs it to find where a tap lands.
 * The controls for play then go under one CanvasGroup, which PinataHit checks before it accepts a
 * press, while the popups get an area outside that group. The kind supplies the pictures, sounds
 * and colours.
 */
namespace Kestrane.Ombrix;

/// <summary>The progress on top, the map of all toys below it, and the tools within reach of the thumb. The middle is left to the toy.</summary>
internal sealed class PinataCanvasLayout(HitKind kind, WorldLayout<HitStage> world) : CanvasLayout<PinataCanvas>
{
    private const float MARGIN = 32f;

    protected override void Build(Rect root, PinataCanvas canvas)
    {
        root.Fill();
        // The canvas and the press area share this one stage: PinataHit asks it for the aim, and
        // the canvas passes the resulting hits back to it.
        canvas.stage = root.SceneObject.Scene.Add(world).Behind(canvas);
        (canvas.stage.Knock, canvas.stage.Opening) = (root.Sound(kind.Sound), root.Sound("maracas"));
        canvas.controls = root.Area().Fill().With<CanvasGroup>();
        canvas.hit = canvas.controls.Area().Fill().With<PinataHit>();
        (canvas.hit.stage, canvas.hit.controls) = (canvas.stage, canvas.controls);

        canvas.hand = canvas.controls.Area().At(Spot.Middle, 60f, 20f).Hidden();
        canvas.hand.TappingHand().Sized(190f, 190f).At(Spot.Middle);
        canvas.rain = canvas.controls.Area().Fill().With<SweetRain>();
        canvas.rain.pictures = kind.Rain;
        AddHead(canvas.controls.Rect, canvas);
        AddTools(canvas.controls.Rect, canvas);
        AddPrize(canvas.controls.Rect, canvas);
        // Starts 10 below the map, which ends at 188 + 132 = 320, so the bar and the map stay
        // uncovered. It is hidden until PinataCanvas.Open shows it.
        canvas.fastForward = canvas.controls.Area().Fill(new(Top: 330f)).With<FastForward>().Hidden();
        canvas.popUps = root.Area().Fill().With<Popups>();
    }

    private void AddHead(Rect screen, PinataCanvas canvas)
    {
        canvas.bar = screen.Add(new PrizeBarLayout(kind.Dye, sign: kind.Thing, width: 800f)).At(Spot.TopLeft, MARGIN, 4f);
        canvas.filling = canvas.bar.fillAnimation.rect!.SceneObject.Get<Image>()!;
        // Must be read before the first Prepare, which puts the golden picture in its place for
        // the last toy and this one back for others.
        canvas.usual = canvas.filling.Picture;
        canvas.crown = canvas.bar.Image("crown").Sized(76f, 76f).At(Spot.TopRight, -16f, -12f).Hidden();
        canvas.back = screen.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 24f, 28f);
        canvas.info = screen.RoundButton(Look.Info, 96f).At(Spot.TopRight, 30f, 152f);
        canvas.time = screen.Countdown().At(Spot.TopRight, 150f, 206f);
        canvas.time.isBrief = true;

        canvas.map = screen.Add(new PinataMapLayout()).At(Spot.TopLeft, MARGIN + 8f, 188f);
    }

    private void AddTools(Rect screen, PinataCanvas canvas)
    {
        Rect counter = screen.Row(gap: 4f, padding: new(10f, 2f, 44f, 12f)).Background("chip").At(Spot.BottomRight, MARGIN, MARGIN);
        Image picture = counter.Image(kind.Tool).Sized(150f, 150f);
        Label number = counter.Text("0", Look.BigNumber);
        canvas.batAmount = counter.With<Counter>();
        (canvas.batAmount.text, canvas.batAmount.picture) = (number, picture.Transform);
        canvas.batAmount.OnDecreaseBeat.Add(picture.Beat);
    }

    private static void AddPrize(Rect screen, PinataCanvas canvas)
    {
        Rect won = canvas.won = screen.Area().Sized(700f, 500f).At(Spot.Middle, y: 150f).PopsIn();
        won.Image("rays").Sized(900f, 900f).At(Spot.Middle).Turns().IgnoresPresses = true;
        canvas.prize = won.Prizes(300f);
        canvas.prize.At(Spot.Middle);
        // Stays hidden until Open pops it in; Hang pops it out again before the next toy.
        won.Hide();
    }
}
