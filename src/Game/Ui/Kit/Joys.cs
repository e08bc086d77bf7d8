namespace Kestrane.Ombrix;

/// <summary>Joy in three sizes, so that the great moments stay great: one big one for each visit, at its end.</summary>
internal static class Joys
{
    private const int PICTURES = 11;
    private const float FLIGHT_SECONDS = 0.55f;

    /// <summary>How far flying pictures swing out to the side, as a share of their way.</summary>
    private const float ARC = 0.24f;

    private const float LIGHT_SECONDS = 0.35f;
    private const float SHINE_SECONDS = 1.6f;
    private const float FADE_SECONDS = 0.4f;
    private const float LIGHT_SIZE = 1300f;

    /// <summary>Metres that the camera comes closer.</summary>
    private const float NEARER = 0.4f;
    private const int CONFETTI = 55;

    /// <summary>Below the middle and beside the screen, and turned towards it.</summary>
    private const float CONFETTI_DEPTH = 420f, CONFETTI_ASIDE = 60f, CONFETTI_TILT = 22f;

    private static readonly Color sunlight = new(255, 226, 140, 230), beams = new(255, 255, 255, 150);

    /// <summary>A beat and a note. Count the notes up for joys that follow each other.</summary>
    public static void SmallJoy(this Component what, int note = 0)
    {
        what.Beat();
        SoundSource voice = what.Voice("note");
        voice.Note = note;
        voice.Play();
    }

    /// <summary>
    /// Pictures fly to a counter, which counts while they arrive; ends with the last one. The player's balances have their
    /// <see cref="PrizeGranter"/>. What stands in the world behind sends them over the counter's screen.
    /// </summary>
    public static Task MiddleJoy(this Component from, string picture, long amount, Counter counter) =>
        Fly([.. Enumerable.Repeat(from, (int)Math.Min(amount, PICTURES))], picture, amount, counter);

    /// <summary>The same from several places at once, with one picture for each.</summary>
    public static async Task Fly(IReadOnlyList<Component> from, string picture, long amount, Counter counter)
    {
        if (from.Count == 0)
            return;

        Rect screen = (from[0].Transform as Rect ?? counter.Rect).Outermost;
        UiMove flight = screen.Add(new UiMoveLayout(picture));
        (flight.movementTime, flight.amountVfxDup) = (FLIGHT_SECONDS, from.Count);
        flight.OnFirstOne = () => counter.IncreaseValue(amount, Math.Max(1, amount / from.Count));
        Vector3[] starts = [.. from.Select(each => screen.FromWindow(each.Transform.WindowPoint))];
        Vector3 end = counter.Target.Position;
        await flight.MoveToRoutine(starts, counter.Target, [.. starts.Select(start => FindBend(end - start))]);
        flight.SceneObject.Destroy();
    }

    /// <summary>
    /// Everything else stops for a moment; then light breaks out behind it, there is confetti, and the camera of the world
    /// behind comes closer. Ends when the light has gone.
    /// </summary>
    public static async Task BigJoy(this Component what, string sound = "fanfare")
    {
        Rect light = AddLight(what), confetti = what.Rect.Outermost.Area().Fill();
        try
        {
            await what.Clock.HoldStill();
            if (what.Host.Scenes.FindAll<Camera>() is [.., Camera inFront])
                inFront.Feel().ComeCloser(NEARER);
            light.Voice(sound).Play();
            AddConfetti(confetti);
            await light.Animate(LIGHT_SECONDS, light.SetScale, Curve.OutBack);
            await light.Clock.GameDelay(SHINE_SECONDS, light.UntilDestroyed);
            await light.With<CanvasGroup>().FadeTo(0f, FADE_SECONDS);
        }
        finally
        {
            light.SceneObject.Destroy();
            confetti.SceneObject.Destroy();
        }
    }

    /// <summary>From its end: halfway, and to the outer side of the screen, where there is less to be hidden.</summary>
    private static Vector3 FindBend(Vector3 way) =>
        new Vector3(way.Y, -way.X, 0f) * (way.X * way.Y > 0f ? -ARC : ARC) - way * 0.5f;

    /// <summary>Right behind it, wherever it goes.</summary>
    private static Rect AddLight(Component what)
    {
        Rect light = what.Transform.Parent!.Area().At(Spot.Middle);
        light.SiblingIndex = what.Transform.SiblingIndex;
        light.SetScale(0f);
        light.Image("glow").Sized(LIGHT_SIZE, LIGHT_SIZE).At(Spot.Middle).Color = sunlight;
        light.Image("rays").Sized(LIGHT_SIZE, LIGHT_SIZE).At(Spot.Middle).Turns().Color = beams;
        foreach (Image each in light.SceneObject.GetAllBelow<Image>())
            each.IgnoresPresses = true;

        light.Animate(LIGHT_SECONDS + SHINE_SECONDS, _ =>
        {
            if (what.Exists())
                light.Position = what.Transform.Position;
        });
        return light;
    }

    /// <summary>From both sides of the screen towards its middle.</summary>
    private static void AddConfetti(Rect screen)
    {
        foreach (Spot side in (Spot[])[Spot.Left, Spot.Right])
        {
            Particles confetti = screen.Particles("confettiBit", CONFETTI).At(side, -CONFETTI_ASIDE, -CONFETTI_DEPTH);
            confetti.Transform.LocalAngles = new Vector3(0f, 0f, side == Spot.Left ? -CONFETTI_TILT : CONFETTI_TILT);
            (confetti.Spread, confetti.Speed, confetti.Colors) = (20f, 2600f, Look.Confetti);
            (confetti.MinLifetime, confetti.MaxLifetime) = (1.4f, LIGHT_SECONDS + SHINE_SECONDS);
            confetti.Play();
        }
    }

    private static SoundSource Voice(this Component what, string name)
    {
        Sound sound = what.Host.Assets.GetSound(name);
        return what.SceneObject.GetAllBelow<SoundSource>().FirstOrDefault(each => each.Sound == sound) ?? what.Sound(name);
    }
}
