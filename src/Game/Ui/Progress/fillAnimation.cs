namespace Kestrane.Ombrix;

/// <summary>The filling of a progress bar. It moves to a new level, and raises events when it arrives and when the bar is full.</summary>
public sealed class fillAnimation : Component
{
    [SceneData] internal float capacity = 1f;

    /// <summary>Moving to a new level takes at most one second divided by this.</summary>
    [SceneData] internal float speed = 1.6f;

    /// <summary>The filling. Its right edge moves, or the upper one in a vertical bar.</summary>
    [SceneData] internal Rect? rect;
    [SceneData] internal bool horizontal = true;

    /// <summary>Used instead of the rectangle, for round bars.</summary>
    [SceneData] internal Image? imageToFill;

    private double size;
    private double startTime;
    private float desiredFill, level;
    private bool isMoving, isReachCapacity;

    /// <summary>Raised once, until the bar is set again.</summary>
    public event Action? OnReachCapacity;
    public event Action? OnReachDestination;

    /// <summary>Adds to the size, and moves to the new level.</summary>
    public void Fill(double value) => FillTo(size + value);

    public void FillTo(double newSize)
    {
        SetSize(newSize);
        desiredFill = (float)(size / capacity);
        startTime = Clock.GameTime;
        isMoving = true;
    }

    /// <summary>Sets the size without an animation. A capacity of 0 keeps the current one.</summary>
    public void Set(double size, float capacity = 0f)
    {
        if (capacity != 0f)
            this.capacity = capacity;

        SetSize(size);
        desiredFill = (float)(this.size / this.capacity);
        Show(desiredFill);
        isReachCapacity = false;
        isMoving = true;
    }

    public override void Update(float deltaTime)
    {
        if (!isMoving)
            return;

        if (level != desiredFill)
        {
            Show(float.Lerp(level, desiredFill, (float)Math.Clamp((Clock.GameTime - startTime) * speed, 0, 1)));
            return;
        }

        isMoving = false;
        if (level >= 1f && !isReachCapacity)
        {
            isReachCapacity = true;
            OnReachCapacity.Raise();
        }
        OnReachDestination.Raise();
    }

    private void SetSize(double newSize) => size = Math.Clamp(newSize, 0, capacity);

    private void Show(float newLevel)
    {
        level = newLevel;
        if (rect.Exists())
        {
            rect.AnchorMax = horizontal ? new Vector2(level, rect.AnchorMax.Y) : new Vector2(rect.AnchorMax.X, level);

            // The filling has round ends, which would still be visible at 0.
            rect.SceneObject.SetActive(level > 0f);
        }
        else if (imageToFill.Exists())
            imageToFill.FillAmount = level;
    }
}
