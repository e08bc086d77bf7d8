namespace Kestrane.Ombrix;

/// <summary>Covers the screen until the board is ready, and shows the progress of the start.</summary>
public sealed class LoadingScreen : Component
{
    /// <summary>The bar's speed. It smooths the uneven phases of the start.</summary>
    private const float SHARE_PER_SECOND = 0.4f;
    private const float CATCH_UP = 5f;
    private const float FADE_SECONDS = 0.35f;

    [SceneData] internal CanvasGroup group = null!;
    [SceneData] internal fillAnimation bar = null!;

    /// <summary>A light that moves along the bar while the game loads.</summary>
    [SceneData] internal Animator motion = null!;

    public readonly SceneEvent<float> OnProgress = new();

    /// <summary>The progress of the start, from 0 to 1.</summary>
    public float Progress { get; set; }

    /// <summary>The share that the bar shows. It follows <see cref="Progress"/>.</summary>
    public float Shown { get; private set; }

    public override void Update(float deltaTime)
    {
        if (Shown >= Progress)
            return;

        Shown = Math.Min(Progress, Shown + deltaTime * (SHARE_PER_SECOND + CATCH_UP * (Progress - Shown)));
        bar.Set(Shown);
        OnProgress.Raise(Shown);
    }

    /// <summary>Fades the loading screen out.</summary>
    public IEnumerator<Wait> Leave()
    {
        group.FadeTo(0f, FADE_SECONDS);
        yield return Wait.Seconds(FADE_SECONDS);
    }
}
