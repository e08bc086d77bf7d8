namespace Kestrane.Ombrix;

/// <summary>Lets a countdown breathe while little time is left. When it is started again for longer, it rests.</summary>
internal sealed class HurryLook : Component
{
    private const float BREATH_SECONDS = 1.4f, GROWTH = 0.06f;

    /// <summary>Its own, or that of the event which it shows.</summary>
    [SceneData] internal Timer? followed;

    private float time;

    public bool IsHurrying { get; private set; }

    public override void Update(float deltaTime)
    {
        bool isSoon = followed.Exists() && followed.active && followed.IsFinishingSoon
            && followed.GetTimer() <= TimeSpan.FromHours(followed.finishThresholdInHours).TotalSeconds;
        if (!isSoon && !IsHurrying)
            return;

        IsHurrying = isSoon;
        time = isSoon ? time + deltaTime : 0f;
        this.WithOne<Swelling>().Breath = GROWTH * MathF.Sin(time / BREATH_SECONDS * MathF.Tau);
    }
}
