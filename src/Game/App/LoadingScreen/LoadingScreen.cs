namespace Kestrane.Ombrix;

/// <summary>Covers everything until the board is there, and shows how far the start has come.</summary>
public sealed class LoadingScreen : Component
{
    /// <summary>The line fills at this pace at least, so that unequal phases still look like one way.</summary>
    private const float SHARE_PER_SECOND = 0.6f;
    private const float FADE_SECONDS = 0.3f;

    [SceneData] internal CanvasGroup group = null!;
    [SceneData] internal Image line = null!;

    public readonly SceneEvent<float> OnProgress = new();

    private float shown;

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; set; }

    public override void Update(float deltaTime)
    {
        if (shown >= Progress)
            return;

        // The more it lags behind, the faster it catches up.
        shown = Math.Min(Progress, shown + deltaTime * (SHARE_PER_SECOND + 4f * (Progress - shown)));
        line.FillAmount = shown;
        OnProgress.Raise(shown);
    }

    /// <summary>Makes way for what lies behind it.</summary>
    public IEnumerator<Wait> Leave()
    {
        group.FadeTo(0f, FADE_SECONDS);
        yield return Wait.Seconds(FADE_SECONDS);
    }
}
