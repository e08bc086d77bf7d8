namespace Kestrane.Ombrix;

/// <summary>Lets a countdown pulse while little time is left, and stops that when it is started again.</summary>
internal sealed class HurryLook : Component
{
    private const float BREATH_SECONDS = 1.4f, GROWTH = 0.06f;

    /// <summary>The countdown's own timer, or that of the event that it shows.</summary>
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
