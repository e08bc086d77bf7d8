/*
 * Builds the walls, the speaker with its bubble, and the hand, and stores them in the Guide's
 * fields. All of them start hidden; Guide.Say later brings in the speaker, and Guide.Follow shows
 * and places the hand and the walls.
 */
namespace Kestrane.Ombrix;

[Asset("tutorialGuide", Label = "Gallery")]
internal sealed class GuideLayout : CanvasLayout<Guide>
{
    private const float HAND_GROWTH = 1.5f;
    private const float SECONDS_PER_LETTER = 0.02f;

    private const float FACE_SIZE = 170f, WIDTH = 760f;

    protected override void Build(Rect root, Guide guide)
    {
        root.Fill();
        // Guide.Follow uses these by index, as left, right, above and below, and stretches the
        // first over everything when no target is seen.
        guide.walls = [.. Enumerable.Range(0, 4).Select(_ => root.Button().Hidden())];

        guide.speaker = root.Area().Sized(FACE_SIZE + WIDTH, FACE_SIZE).At(Spot.Top).PopsIn().Hidden();
        guide.face = guide.speaker.Image("fox").Sized(FACE_SIZE, FACE_SIZE).At(Spot.Left);
        guide.face.KeepsAspect = true;
        Rect bubble = guide.speaker.Row(padding: new(40f, 20f, 40f, 28f)).Background("chip").At(Spot.Left, FACE_SIZE + 8f);
        guide.words = bubble.Text("", Look.Number with { Size = 50f, Align = Spot.Left });
        RollingText speech = guide.words.With<RollingText>();
        (speech.textDisplay, speech.typeSpeed) = (guide.words, SECONDS_PER_LETTER);
        // This has to come after the face and the bubble are added, or their images would be
        // missed and could block the target.
        foreach (Image image in guide.speaker.SceneObject.GetAllBelow<Image>())
            image.IgnoresPresses = true;

        guide.hand = root.Area().Hidden();
        Image hand = guide.hand.TappingHand().At(Spot.Middle, 40f, -52f);
        hand.Sized(120f * HAND_GROWTH, 120f * HAND_GROWTH);
    }
}
