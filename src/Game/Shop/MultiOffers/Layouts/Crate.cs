namespace Kestrane.Ombrix;

/// <summary>A crate on the rope: swings when the rope moves, and loses its padlock when its section opens.</summary>
internal sealed class Crate : Component
{
    public const float PITCH = 14 * 24f, PULL_SECONDS = 0.4f, UNLOCK_SECONDS = SPRING_SECONDS + FALL_SECONDS;
    private const float SPRING_SECONDS = 0.2f, FALL_SECONDS = 0.35f;
    private const float SWING_SECONDS = 1f, SWING_DEGREES = 9f, SINK = 1100f, COME_SECONDS = 0.6f;

    [SceneData] internal Image light = null!, shadow = null!, padlock = null!, tick = null!, cover = null!, gold = null!, key = null!;
    [SceneData] internal Rect prices = null!;
    [SceneData] internal Vector2 padlockPlace;

    private static readonly Curve arrival = new((0f, 0.5f), (0.6f, 1.1f), (1f, 1f));

    public override void Enabled()
    {
        base.Enabled();
        this.SetScale(1f);
    }

    /// <summary>Lets a new crate grow while the rope brings it.</summary>
    public void Come() => this.Animate(COME_SECONDS, this.SetScale, arrival);

    public void Lock(bool isLocked)
    {
        (padlock.Rect.AnchoredPosition, padlock.Transform.LocalAngles) = (padlockPlace, Vector3.Zero);
        padlock.SetScale(1f);
        padlock.SceneObject.SetActive(isLocked);
        shadow.SceneObject.SetActive(isLocked);
        cover.SceneObject.SetActive(isLocked);
        light.SceneObject.SetActive(!isLocked);
        prices.Show();
        tick.Hide();
        key.Hide();
    }

    /// <summary>The crate with the biggest prize is golden.</summary>
    public void Dress(MultiOfferItemType type) => gold.SceneObject.SetActive(type == MultiOfferItemType.BigPrize);

    public void Empty()
    {
        prices.Hide();
        light.Hide();
        tick.PopIn();
    }

    /// <summary>Shows that this crate has opened others.</summary>
    public void ShowKey()
    {
        tick.Hide();
        key.PopIn();
    }

    /// <summary>Moves the crate off the rope, or drops it into the sea.</summary>
    public void Leave()
    {
        if (Rect.AnchoredPosition.X < PITCH / 2f)
        {
            MoveTo(-1);
            return;
        }

        Vector2 start = Rect.AnchoredPosition;
        this.Animate(PULL_SECONDS, t => Rect.AnchoredPosition = start + new Vector2(0f, t < 1f ? -SINK * t * t : 0f), Curve.Linear);
    }

    /// <summary>Moves the crate with the rope, or at once while it is hidden.</summary>
    public void MoveTo(int place)
    {
        Vector2 start = Rect.AnchoredPosition, to = start with { X = place * PITCH };
        if (!SceneObject.IsActiveInScene)
        {
            Rect.AnchoredPosition = to;
            return;
        }

        if (Vector2.Distance(start, to) < 1f)
            return;

        this.Animate(PULL_SECONDS, t => Rect.AnchoredPosition = Vector2.Lerp(start, to, t), Curve.InOutCubic);
        this.Animate(SWING_SECONDS, t =>
            Transform.LocalAngles = new Vector3(0f, 0f, SWING_DEGREES * MathF.Sin(t * 2f * MathF.Tau) * (1f - t)), Curve.Linear);
    }

    /// <summary>The padlock falls off into the sea.</summary>
    public void Unlock()
    {
        shadow.Hide();
        light.Show();
        this.Beat();
        this.Animate(UNLOCK_SECONDS, t =>
        {
            float seconds = t * UNLOCK_SECONDS, fall = MathF.Max(0f, seconds - SPRING_SECONDS) / FALL_SECONDS;
            padlock.SetScale(1f + 0.35f * Curve.OutBack.At(MathF.Min(1f, seconds / SPRING_SECONDS)));
            padlock.Rect.AnchoredPosition = padlockPlace + new Vector2(120f * fall, 160f * fall - 900f * fall * fall);
            padlock.Transform.LocalAngles = new Vector3(0f, 0f, -140f * fall);
        }, Curve.Linear);
    }
}
