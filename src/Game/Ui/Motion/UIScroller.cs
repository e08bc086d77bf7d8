namespace Kestrane.Ombrix;

/// <summary>Moves a rectangle between given positions.</summary>
public sealed class UIScroller : Component
{
    private const float SECONDS_IF_THERE_ALREADY = 1f;

    /// <summary>A shorter movement isn't visible, so it isn't animated.</summary>
    private const float SHORTEST_WAY = 1f;

    [SceneData] internal Rect rectTransform = null!;

    /// <summary>Anchored positions. At least one is needed.</summary>
    [SceneData] internal List<Vector2> points = [];
    [SceneData] internal int defaultIndex;

    /// <summary>Keep that coordinate unchanged.</summary>
    [SceneData] internal bool freezeX, freezeY;

    /// <summary>The delay between the end of a movement and <see cref="onAnimateDone"/>.</summary>
    [SceneData] internal float animationDoneDelayInSeconds = 0.1f;

    /// <summary>A state without settings uses the defaults.</summary>
    [SceneData] internal List<UIScrollerAnimationStateSettings> uiScrollerAnimationStateSettings = [];

    public readonly SceneEvent onAnimateStart = new(), onAnimateDone = new();

    /// <summary>Moves at once, without events. An index beyond the last position means the default one.</summary>
    public void SetPosition(int index) => rectTransform.AnchoredPosition = FindTarget(index < points.Count ? index : defaultIndex);

    public void SetToDefault() => SetPosition(defaultIndex);

    public void SetPositionWithoutAnimation(int index)
    {
        SetPosition(index);
        onAnimateDone.Raise();
    }

    /// <summary>Moves with an animation. An index beyond the last position means the last one.</summary>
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
