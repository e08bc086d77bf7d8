namespace Kestrane.Ombrix;

/// <summary>The slot machine at a pillar's front: a window behind which pictures move past.</summary>
internal sealed class SlotLayout : WorldLayout<Slot>
{
    private const float WINDOW = 80f;
    private const float PICTURE = 66f;
    private const int PICTURES = 4;
    private const float SPIN_SECONDS = 0.36f;
    private const float STOP_SECONDS = 0.3f;
    private const float SLOW_STOP_SECONDS = 1f;

    /// <summary>Seconds in which an idle reel shows all possible prizes once.</summary>
    private const float IDLE_SECONDS = 6f;

    private static readonly Color gold = new(255, 196, 66), darkGold = new(222, 132, 30), red = new(240, 84, 76);
    private static readonly Mesh frame = new Mesh()
        .Add(new Mesh().Box(new Vector3(1.02f, 0.98f, 0.2f), 0.08f, gold), default)
        .Add(new Mesh().Box(new Vector3(0.86f, 0.84f, 0.04f), 0f, darkGold), new(0f, 0f, -0.1f))
        .Add(Forms.Ball(0.07f, 0.12f, red, segments: 10), new(-0.36f, 0.47f, 0f))
        .Add(Forms.Ball(0.07f, 0.12f, red, segments: 10), new(0.36f, 0.47f, 0f));

    protected override void Build(Transform root, Slot slot)
    {
        // The reel faces the camera, from half below the pillar's rim.
        root.Standing(0.51f, -0.86f, -0.51f, yaw: -45f);
        root.Mesh(frame);

        Rect canvas = root.Canvas(WINDOW, WINDOW).Standing(0f, 0f, -0.13f);
        canvas.Image("white").Fill().Color = Look.Cream;
        Rect window = canvas.Area().Fill();
        window.With<Mask>();
        Rect reel = window.Area().Fill();
        for (int i = 0; i < PICTURES; i++)
            slot.images.Add(Picture(reel, Treasures.All[i].Picture));
        slot.imageUnder = Picture(window, "coin");
        slot.chosenImages = Picture(window, "coin");

        // The first item is for outcomes that bring only coins.
        foreach ((string name, string picture) in Treasures.All.Prepend(("", "bubble")))
            slot.slotItem.Add(new SlotItem
            {
                id = name,
                sprite = root.Host.Assets.GetPicture(picture),
                delayTimeToContinue = STOP_SECONDS,
                slowDelayTimeToContinue = SLOW_STOP_SECONDS,
            });

        Particles confetti = AddFx(root, slot, "Confetti", "confettiBit"), bubbles = AddFx(root, slot, "Bubbles", "bubble"),
            stars = AddFx(root, slot, "Stars", "star");
        (confetti.Colors, confetti.Size, confetti.Speed, confetti.Spread, confetti.Gravity) = (Look.Confetti, 0.14f, 3.4f, 40f, 6f);
        (bubbles.Size, bubbles.Speed, bubbles.Spread, bubbles.Gravity) = (0.16f, 1.2f, 46f, -1.4f);
        (stars.Size, stars.Speed, stars.Spread, stars.Gravity) = (0.2f, 4.4f, 24f, 8f);

        AddMotions(root, slot, reel);
        root.Parent!.Add(new PrizeLayout(slot));
    }

    /// <summary>Adds an effect that events can play by its name.</summary>
    private static Particles AddFx(Transform root, Slot slot, string name, string picture) =>
        slot.fxs[name] = root.Particles(picture, burst: 14).Standing(0f, 0.5f, -0.1f);

    private static Image Picture(Rect parent, string picture) => parent.Image(picture).Sized(PICTURE, PICTURE).At(Spot.Middle);

    private static void AddMotions(Transform root, Slot slot, Rect reel)
    {
        void Roll(float turns)
        {
            for (int i = 0; i < slot.images.Count; i++)
                slot.images[i].Rect.AnchoredPosition = new Vector2(0f, ((i + 1f - turns * PICTURES % PICTURES + PICTURES) % PICTURES - 1f) * WINDOW);
        }

        void Arrive(float away)
        {
            slot.chosenImages.Rect.AnchoredPosition = new Vector2(0f, away * WINDOW);
            slot.imageUnder.Rect.AnchoredPosition = new Vector2(0f, (away - 1f) * WINDOW);
        }

        void ShowResult(bool isKnown)
        {
            reel.SceneObject.SetActive(!isKnown);
            slot.chosenImages.SceneObject.SetActive(isKnown);
            slot.imageUnder.SceneObject.SetActive(isKnown);
        }

        SoundSource spinning = root.Sound("slotSpin"), stop = root.Sound("slotStop");
        spinning.Loops = true;
        Animator motion = root.With<Animator>();

        // The idle reel rests on each picture, and then moves on quickly.
        motion.State("Idle", IDLE_SECONDS).Loop().At(0f, () => ShowResult(false))
            .Track(t => Roll((MathF.Floor(t * PICTURES) + Curve.InOutCubic.At((t * PICTURES % 1f - 0.8f) / 0.2f)) / PICTURES));
        motion.State("Spin", SPIN_SECONDS).Loop().At(0f, () => ShowResult(false)).Track(Roll);
        motion.State("Stop", STOP_SECONDS).At(0f, () => ShowResult(true)).At(0f, stop.Play)
            .Track(Arrive, new Curve((0f, 1f), (0.55f, -0.14f), (1f, 0f)));

        // The reel seems to stop on the previous picture first.
        motion.State("SlowStop", SLOW_STOP_SECONDS).At(0f, () => ShowResult(true)).At(SLOW_STOP_SECONDS * 0.86f, stop.Play)
            .Track(Arrive, new Curve((0f, 1f), (0.25f, 0.92f), (0.6f, 0.86f), (0.75f, 0.6f), (0.9f, -0.1f), (1f, 0f)));

        slot.OnSpin.Add(() => motion.Play("Spin"));
        slot.OnSpin.Add(spinning.Play);
        slot.OnSlotStop.Add(() => motion.Play("Stop"));
        slot.OnSlotStop.Add(spinning.Stop);
        slot.OnSlotStopSlow.Add(() => motion.Play("SlowStop"));
        slot.OnSlotStopSlow.Add(spinning.Stop);
    }
}
