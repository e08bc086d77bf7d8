namespace Kestrane.Ombrix;

/// <summary>Covers everything until the board is there, and shows how far the start has come.</summary>
public sealed class LoadingScreen : Component
{
    /// <summary>The bar fills at this pace at least, so that unequal phases still look like one way.</summary>
    private const float SHARE_PER_SECOND = 0.4f;
    private const float CATCH_UP = 5f;
    private const float FADE_SECONDS = 0.35f;

    [SceneData] internal CanvasGroup group = null!;
    [SceneData] internal fillAnimation bar = null!;

    /// <summary>A light that runs along the bar for as long as something happens.</summary>
    [SceneData] internal Animator motion = null!;

    public readonly SceneEvent<float> OnProgress = new();

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; set; }

    /// <summary>What the bar shows, on its way there.</summary>
    public float Shown { get; private set; }

    public override void Update(float deltaTime)
    {
        if (Shown >= Progress)
            return;

        Shown = Math.Min(Progress, Shown + deltaTime * (SHARE_PER_SECOND + CATCH_UP * (Progress - Shown)));
        bar.Set(Shown);
        OnProgress.Raise(Shown);
    }

    /// <summary>Makes way for what lies behind it.</summary>
    public IEnumerator<Wait> Leave()
    {
        group.FadeTo(0f, FADE_SECONDS);
        yield return Wait.Seconds(FADE_SECONDS);
    }
}
