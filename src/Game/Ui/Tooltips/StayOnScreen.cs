namespace Kestrane.Ombrix;

/// <summary>Places a bubble where there is room: aligned left, centered or right, and below its subject near the upper edge of the window.</summary>
public sealed class StayOnScreen : Component
{
    private const int THIRDS = 3;
    private const float TIP_DEPTH = 26f;

    /// <summary>The share of the window's height from which a bubble is placed below its subject.</summary>
    private const float HIGH = 0.72f;

    [SceneData] internal Rect rect = null!;

    /// <summary>The tip that points to the bubble's subject.</summary>
    [SceneData] internal Component? tip;

    /// <summary>What the bubble tells about. The bubble lies a little higher or lower, so its own place doesn't say where there is room.</summary>
    public Component? Subject { get; set; }

    /// <summary>Whether there is no room for a bubble above the element.</summary>
    public static bool IsHigh(Component what) => what.Transform.WindowPoint.Y > what.Host.App.WindowSize.Y * HIGH;

    public override void Enabled()
    {
        base.Enabled();
        int third = Math.Clamp((int)(Transform.WindowPoint.X / Host.App.WindowSize.X * THIRDS), 0, THIRDS - 1);
        bool isHigh = IsHigh(Subject ?? this);
        rect.At((isHigh ? Spot.TopLeft : Spot.BottomLeft) + third);
        if (!tip.Exists())
            return;

        tip.At(isHigh ? Spot.Top : Spot.Bottom, y: -TIP_DEPTH);
        tip.Transform.LocalScale = new Vector3(1f, isHigh ? -1f : 1f, 1f);
    }
}
