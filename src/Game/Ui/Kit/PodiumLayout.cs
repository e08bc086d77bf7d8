namespace Kestrane.Ombrix;

internal sealed class PodiumLayout : CanvasLayout<Podium>
{
    private const float WIDTH = 980f, HEIGHT = 420f;
    private const float STEP_WIDTH = 312f;
    private const float FACE_SIZE = 150f;
    private const float SECONDS_APART = 0.4f, RISE_SECONDS = 0.5f;

    /// <summary>The steps reach this far below the window, so that their lower edge stays hidden when they overshoot.</summary>
    private const float BELOW = 60f;

    private static readonly (float X, float Height, Color Color)[] steps =
    [
        (0f, 244f, new(255, 204, 66)), (-320f, 200f, new(196, 214, 232)), (320f, 170f, new(236, 160, 98)),
    ];

    protected override void Build(Rect root, Podium podium)
    {
        root.Sized(WIDTH, HEIGHT);
        Rect window = root.Area().Fill();
        window.With<Mask>().Padding = new Insets(-BELOW, -BELOW * 2f, -BELOW);

        // The winner's step is drawn in front of the others.
        Rect[] columns = [.. steps.Select(_ => window.Area().Sized(STEP_WIDTH, HEIGHT).At(Spot.Middle))];
        columns[0].SiblingIndex = columns.Length - 1;
        for (int i = 0; i < steps.Length; i++)
            podium.places.Add(AddPlace(columns[i], i));

        root.Image("barTrack").Sized(WIDTH + 32f, 36f).At(Spot.Bottom, y: -20f);

        Image crown = podium.places[0].face.Image("crown").Sized(96f, 96f).At(Spot.Top, y: -62f);
        Particles confetti = root.Particles("confettiBit", burst: 60);
        confetti.Colors = Look.Confetti;

        float seconds = SECONDS_APART * (steps.Length - 1) + RISE_SECONDS, crowned = seconds + 0.25f;
        podium.motion = root.With<Animator>();
        podium.motion.State("Stand", 0f).Track(_ => Pose(crowned));
        podium.motion.State("Rise", crowned).Track(t => Pose(t * crowned)).At(seconds, confetti.Play).At(seconds, root.Sound("fanfare").Play);

        void Pose(float time)
        {
            for (int i = 0; i < columns.Length; i++)
            {
                float risen = Curve.OutBack.At((time - SECONDS_APART * (columns.Length - 1 - i)) / RISE_SECONDS);
                columns[i].AnchoredPosition = new Vector2(steps[i].X, (risen - 1f) * (HEIGHT + BELOW * 2f));
            }

            crown.SetScale(Curve.OutBack.At((time - seconds) / (crowned - seconds)));
        }
    }

    private static NamePlate AddPlace(Rect column, int index)
    {
        (_, float height, Color color) = steps[index];
        Image step = column.Image("podium").Sized(STEP_WIDTH, height + BELOW).At(Spot.Bottom, y: -BELOW);
        step.Color = color;

        NamePlate place = column.With<NamePlate>();
        place.face = column.Face(FACE_SIZE).At(Spot.Bottom, y: height - 20f);
        place.name = step.Text("", Look.Number with { Size = 40f }).At(Spot.Top, y: 40f);
        place.line = step.Text("", Look.Caption with { Color = Look.Cream, Size = 36f }).At(Spot.Top, y: 84f);
        place.longestName = STEP_WIDTH - 32f;
        return place;
    }
}
