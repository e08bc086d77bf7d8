namespace Kestrane.Ombrix;

/// <summary>The standard animations, so that all elements appear, react and rest alike.</summary>
internal static class Gestures
{
    public const float POP_SECONDS = 0.25f;

    /// <summary>The pause before something appears by itself, in which the player can look around.</summary>
    public const float MOMENT_TO_LOOK = 0.6f;
    private const float VANISH_SECONDS = 0.12f;
    private const float BEAT_SECONDS = 0.22f;
    private const float BEAT_GROWTH = 0.16f;
    private const float BREATH_SECONDS = 2.4f;
    private const float BREATH_GROWTH = 0.035f;
    private const float TURN_SECONDS = 24f;
    private const float HAND_SIZE = 120f;
    private const float TAP_SECONDS = 0.9f;
    private const float TAP_DEPTH = 0.15f;
    private const float STIR_SECONDS = 0.7f;
    private const float STIR_DEGREES = 11f;

    public static void SetScale(this Component what, float scale) => what.Transform.LocalScale = new Vector3(scale);

    /// <summary>Lets the element grow with a slight overshoot each time it is shown.</summary>
    public static T PopsIn<T>(this T what) where T : Component
    {
        Animator animator = what.With<Animator>();
        animator.State("In", POP_SECONDS).Track(what.SetScale, new Curve((0f, 0.6f), (0.65f, 1.06f), (1f, 1f)));
        animator.State("Out", VANISH_SECONDS).Track(what.SetScale, new Curve((0f, 1f), (1f, 0f))).At(VANISH_SECONDS, what.Hide);
        return what;
    }

    /// <summary>Shows an element with the animation of <see cref="PopsIn"/>.</summary>
    public static void PopIn(this Component what)
    {
        what.Show();
        what.SceneObject.Get<Animator>()?.Play("In");
    }

    /// <summary>Hides an element with the animation of <see cref="PopsIn"/>.</summary>
    public static void PopOut(this Component what)
    {
        if (what.SceneObject is { IsActiveInScene: true } && what.SceneObject.Get<Animator>() is { } animator)
            animator.Play("Out");
        else
            what.Hide();
    }

    /// <summary>Makes an element pressable that also shows something by itself, such as a balance.</summary>
    public static void LeadsTo(this Component sign, Action way) => sign.WithOne<Button>().OnClick.Add(() =>
    {
        sign.Beat();
        way();
    });

    /// <summary>Lets the element swell once, as a reaction to something that arrived.</summary>
    public static void Beat(this Component what)
    {
        if (!what.Exists())
            return;

        Swelling size = what.WithOne<Swelling>();
        what.Animate(BEAT_SECONDS, t => size.Beat = BEAT_GROWTH * MathF.Sin(t * MathF.PI), Curve.Linear);
    }

    /// <summary>Lets the element swell and shrink slightly all the time, which invites a press. Each one starts at another phase.</summary>
    public static T Breathes<T>(this T what) where T : Component
    {
        float start = what.Host.Luck.For(nameof(Breathes)).NextSingle();
        Swelling size = what.WithOne<Swelling>();
        what.With<Animator>().State("Rest", BREATH_SECONDS).Loop()
            .Track(t => size.Breath = BREATH_GROWTH * MathF.Sin((t + start) * MathF.Tau), Curve.Linear);
        return what;
    }

    /// <summary>Shakes the element now and then, as a hint that it contains something.</summary>
    public static T Stirs<T>(this T what) where T : Component
    {
        RandomAnimationIntervals shaking = what.With<RandomAnimationIntervals>();
        (shaking.minInterval, shaking.maxInterval) = (4f, 12f);
        shaking.play = () => what.Animate(STIR_SECONDS, t => what.Transform.LocalAngles = new Vector3(0f, 0f, Shake(t)), Curve.Linear);
        return what;
    }

    /// <summary>A hand that taps on the element below it, to show where to press.</summary>
    public static Image TappingHand(this Component parent)
    {
        Image hand = parent.Image("hand").Sized(HAND_SIZE, HAND_SIZE);
        hand.IgnoresPresses = true;
        hand.With<Animator>().State("Tap", TAP_SECONDS).Loop()
            .Track(t => hand.SetScale(1f - TAP_DEPTH * MathF.Sin(t * MathF.Tau)), Curve.Linear);
        return hand;
    }

    /// <summary>Turns the element slowly, like the rays behind a prize.</summary>
    public static T Turns<T>(this T what) where T : Component
    {
        UIImageSpin spin = what.With<UIImageSpin>();
        (spin.degreesPerSecond, spin.clockwise) = (360f / TURN_SECONDS, false);
        return what;
    }

    /// <summary>The angle in degrees, which decreases to 0 at the end.</summary>
    private static float Shake(float t) => STIR_DEGREES * MathF.Sin(t * 3f * MathF.Tau) * (1f - t);
}
