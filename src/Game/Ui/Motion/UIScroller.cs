namespace Kestrane.Ombrix;

/// <summary>Moves a rectangle between the places that its layout has set for it.</summary>
public sealed class UIScroller : Component
{
    private const float SECONDS_IF_THERE_ALREADY = 1f;

    /// <summary>Nobody sees a way that is shorter than this.</summary>
    private const float SHORTEST_WAY = 1f;

    [SceneData] internal Rect rectTransform = null!;

    /// <summary>Anchored positions; at least one.</summary>
    [SceneData] internal List<Vector2> points = [];
    [SceneData] internal int defaultIndex;

    /// <summary>Keep one of its coordinates as it is.</summary>
    [SceneData] internal bool freezeX, freezeY;

    /// <summary>From the end of a movement until <see cref="onAnimateDone"/>.</summary>
    [SceneData] internal float animationDoneDelayInSeconds = 0.1f;

    /// <summary>A state without settings takes the common ones.</summary>
    [SceneData] internal List<UIScrollerAnimationStateSettings> uiScrollerAnimationStateSettings = [];

    public readonly SceneEvent onAnimateStart = new(), onAnimateDone = new();

    /// <summary>At once and silently. Past the last place it is the default one.</summary>
    public void SetPosition(int index) => rectTransform.AnchoredPosition = FindTarget(index < points.Count ? index : defaultIndex);

    public void SetToDefault() => SetPosition(defaultIndex);

    public void SetPositionWithoutAnimation(int index)
    {
        SetPosition(index);
        onAnimateDone.Raise();
    }

    /// <summary>Past the last place it is the last one. Done when all is.</summary>
    public async Task SetPositionWithAnimation(int index, UIScrollerState key)
    {
        onAnimateStart.Raise();
        Vector2 target = FindTarget(index);
        if (Vector2.Distance(target, rectTransform.AnchoredPosition) <= SHORTEST_WAY)
        {
            rectTransform.AnchoredPosition = target;
            await Clock.Delay(SECONDS_IF_THERE_ALREADY, UntilDestroyed);
        }
        else
        {
            UIScrollerAnimationStateSettings pace = uiScrollerAnimationStateSettings.Find(each => each.State == key) ?? new(key);
            await Clock.Delay(pace.DelayBeforeAnimateStart, UntilDestroyed);
            await rectTransform.SlideTo(target, pace.MovementTimeInSeconds, pace.AnimationCurve);
            await Clock.Delay(animationDoneDelayInSeconds, UntilDestroyed);
        }
        onAnimateDone.Raise();
    }

    private Vector2 FindTarget(int index)
    {
        Vector2 now = rectTransform.AnchoredPosition, target = points[Math.Min(index, points.Count - 1)];
        return new Vector2(freezeX ? now.X : target.X, freezeY ? now.Y : target.Y);
    }
}
