using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A marker on a track, with its prize on a plate. The next one to reach is larger than the others.</summary>
public sealed class Milestone : MenuTab
{
    private const float GROW_SECONDS = 0.35f;

    /// <summary>The number of the level, for milestones without a prize.</summary>
    [SceneData] internal Label level = null!;

    /// <summary>Shows the number of missing points, on the next milestone only.</summary>
    [SceneData] internal TextHolder? distanceToMilestone;

    /// <summary>Places that number, for the last milestone or another one.</summary>
    [SceneData] internal Action<bool>? placeDistance;
    [SceneData] internal PrizePanel prizePanel = null!;

    /// <summary>Contains the plate.</summary>
    [SceneData] internal CanvasGroup plate = null!;

    /// <summary>The plate's scale when this isn't the next milestone.</summary>
    [SceneData] internal float restScale = 1f;

    /// <summary>The elements over the ends of the track. A plate that comes near one of them fades.</summary>
    [SceneData] internal IReadOnlyList<Rect> covers = [];

    /// <summary>The distances to the middle of a cover at which a plate is invisible, and from which it is fully visible.</summary>
    [SceneData] internal float goneAt, seenAt = 1f;

    public readonly SceneEvent OnRender = new(), OnComplete = new(), OnShowTooltip = new();

    /// <summary>Raised when the milestone has no prize.</summary>
    public readonly SceneEvent OnClose = new();

    private bool hasPrize, isNext;
    private int missing;

    /// <summary>Milestones below the current level are shown as completed.</summary>
    public void Render(int level, IReadOnlyDictionary<string, object?>? prize, int currentLevel)
    {
        id = level.ToString(CultureInfo.InvariantCulture);
        this.level.Text = (level + 1).ToString(CultureInfo.InvariantCulture);
        MarkAsNext(level == currentLevel, isAtOnce: true);

        hasPrize = prize is { Count: > 0 };
        if (!hasPrize)
        {
            OnClose.Raise();
            return;
        }

        if (level < currentLevel)
            Completed();
        else
            OnRender.Raise();
        prizePanel.Render(prize!).Forget("Showing a milestone's prize");
    }

    public void Completed()
    {
        if (hasPrize)
            OnComplete.Raise();
    }

    public void MarkAsNext(bool isNext, bool isAtOnce = false)
    {
        this.isNext = isNext;
        ShowDistance();
        plate.Transform.ScaleTo(isNext ? 1f : restScale, isAtOnce ? 0f : GROW_SECONDS, Curve.OutBack);
    }

    public void SetDistanceToMilestone(int distance, bool isLast)
    {
        missing = distance;
        placeDistance?.Invoke(isLast);
        ShowDistance();
    }

    public void ShowTooltip() => OnShowTooltip.Raise();

    public override void Update(float deltaTime)
    {
        base.Update(deltaTime);
        if (covers.Count == 0)
            return;

        Vector3 middle = FindMiddle(plate.Rect);
        float nearest = covers.Min(cover => Vector3.Distance(middle, FindMiddle(cover)));
        plate.Alpha = Math.Clamp((nearest - goneAt) / (seenAt - goneAt), 0f, 1f);
    }

    private void ShowDistance()
    {
        distanceToMilestone?.Render(missing);
        distanceToMilestone?.SetTextVisibility(isNext && missing > 0);
    }

    private Vector3 FindMiddle(Rect rect) => Rect.ToLocal(rect.ToWorld(new Vector3((new Vector2(0.5f) - rect.Pivot) * rect.Size, 0f)));
}
