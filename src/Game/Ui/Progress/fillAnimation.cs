namespace Kestrane.Ombrix;

/// <summary>The filling part of a bar. It closes in on its new level, and tells when it has arrived and when it is full.</summary>
public sealed class fillAnimation : Component
{
    /// <summary>The size at which it is full.</summary>
    [SceneData] internal float capacity = 1f;

    /// <summary>The way to a new level takes a second divided by this at most.</summary>
    [SceneData] internal float speed = 1.6f;

    /// <summary>Its right edge moves along its parent; or its upper one, if it isn't horizontal.</summary>
    [SceneData] internal Rect? rect;
    [SceneData] internal bool horizontal = true;

    /// <summary>In place of the rectangle: for rings.</summary>
    [SceneData] internal Image? imageToFill;

    private double size;
    private double startTime;
    private float desiredFill, level;
    private bool isMoving, isReachCapacity;

    /// <summary>Once, until the bar is set anew.</summary>
    public event Action? OnReachCapacity;
    public event Action? OnReachDestination;

    /// <summary>Adds to the size, or takes from it, and moves there.</summary>
    public void Fill(double value) => FillTo(size + value);

    public void FillTo(double newSize)
    {
        SetSize(newSize);
        desiredFill = (float)(size / capacity);
        startTime = Clock.GameTime;
        isMoving = true;
    }

    /// <summary>At once. A capacity of 0 keeps the one it has.</summary>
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

            // Round as it is at both ends, it would still be seen.
            rect.SceneObject.SetActive(level > 0f);
        }
        else if (imageToFill.Exists())
            imageToFill.FillAmount = level;
    }
}
