namespace Kestrane.Ombrix;

/// <summary>Celebrations in three sizes. The big one is reserved for the end of a visit, so that it stays special.</summary>
internal static class Joys
{
    private const int PICTURES = 11;
    private const float FLIGHT_SECONDS = 0.55f;

    /// <summary>How far flying pictures swing to the side, as a share of the distance.</summary>
    private const float ARC = 0.24f;

    private const float LIGHT_SECONDS = 0.35f;
    private const float SHINE_SECONDS = 1.6f;
    private const float FADE_SECONDS = 0.4f;
    private const float LIGHT_SIZE = 1300f;

    /// <summary>How far the camera moves closer, in metres.</summary>
    private const float NEARER = 0.4f;
    private const int CONFETTI = 55;

    /// <summary>The confetti's start below the middle and beside the screen, and its angle.</summary>
    private const float CONFETTI_DEPTH = 420f, CONFETTI_ASIDE = 60f, CONFETTI_TILT = 22f;

    private static readonly Color sunlight = new(255, 226, 140, 230), beams = new(255, 255, 255, 150);

    /// <summary>A beat and a note. For several in a row, raise the note each time.</summary>
    public static void SmallJoy(this Component what, int note = 0)
    {
        what.Beat();
        SoundSource voice = what.Voice("note");
        voice.Note = note;
        voice.Play();
    }

    /// <summary>
    /// Pictures fly to a counter, which counts as they arrive. Completes with the last one. For the player's balances, use
    /// <see cref="PrizeGranter"/>. From an element in the world, the pictures fly over the counter's screen.
    /// </summary>
    public static Task MiddleJoy(this Component from, string picture, long amount, Counter counter) =>
        Fly([.. Enumerable.Repeat(from, (int)Math.Min(amount, PICTURES))], picture, amount, counter);

    /// <summary>Like <see cref="MiddleJoy"/>, but from several places, with one picture for each.</summary>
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
    /// The game pauses for a moment; then light and confetti appear around the element, and the world's camera moves closer. Completes when
    /// the light has faded.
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

    /// <summary>The bend of the flight path, seen from its end: halfway, and towards the edge of the screen, where less is covered.</summary>
    private static Vector3 FindBend(Vector3 way) =>
        new Vector3(way.Y, -way.X, 0f) * (way.X * way.Y > 0f ? -ARC : ARC) - way * 0.5f;

    /// <summary>Adds the light directly behind the element, and moves it along.</summary>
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

    /// <summary>Throws confetti from both sides towards the middle.</summary>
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
