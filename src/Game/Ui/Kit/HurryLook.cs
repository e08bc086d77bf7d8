namespace Kestrane.Ombrix;

/// <summary>
/// Shows with a countdown how much time is left: its digits are warm on the last day, and it pulses in the last hours. Both stop when it is
/// started again. Before that, the digits have the colour of the event.
/// </summary>
internal sealed class HurryLook : Component
{
    private const float BREATH_SECONDS = 1.4f, GROWTH = 0.06f;

    /// <summary>The countdown's own timer, or that of the event that it shows.</summary>
    [SceneData] internal Timer? followed;
    [SceneData] internal Label? digits;

    private Color? plain;
    private float time;

    public bool IsHurrying { get; private set; }
    public bool IsLastDay => followed.Exists() && followed is { active: true, displayLastDay: true } && IsWithin(hours: 24);

    public override void Update(float deltaTime)
    {
        if (digits.Exists())
            Paint(digits);

        bool isSoon = followed.Exists() && followed is { active: true, IsFinishingSoon: true } && IsWithin(followed.finishThresholdInHours);
        if (!isSoon && !IsHurrying)
            return;

        IsHurrying = isSoon;
        time = isSoon ? time + deltaTime : 0f;
        this.WithOne<Swelling>().Breath = GROWTH * MathF.Sin(time / BREATH_SECONDS * MathF.Tau);
    }

    private bool IsWithin(int hours) => followed!.GetTimer() <= TimeSpan.FromHours(hours).TotalSeconds;

    private void Paint(Label label)
    {
        plain ??= label.Style.Color;
        Color color = IsLastDay ? Look.Amber : followed?.Color ?? plain.Value;
        if (label.Style.Color != color)
            label.Style = label.Style with { Color = color };
    }
}
