namespace Kestrane.Ombrix;

/// <summary>
/// Lets a bubble hang to the side on which there is room: by its left edge, its middle or its right one, and downwards near the window's
/// upper end.
/// </summary>
public sealed class StayOnScreen : Component
{
    private const int THIRDS = 3;
    private const float TIP_DEPTH = 26f;

    /// <summary>Of the window's height, where a bubble above would leave it.</summary>
    private const float HIGH = 0.72f;

    [SceneData] internal Rect rect = null!;

    /// <summary>Points from the bubble to what it tells of.</summary>
    [SceneData] internal Component? tip;

    /// <summary>What is there has no room above it.</summary>
    public static bool IsHigh(Component what) => what.Transform.WindowPoint.Y > what.Host.App.WindowSize.Y * HIGH;

    public override void Enabled()
    {
        base.Enabled();
        int third = Math.Clamp((int)(Transform.WindowPoint.X / Host.App.WindowSize.X * THIRDS), 0, THIRDS - 1);
        bool isHigh = IsHigh(this);
        rect.At((isHigh ? Spot.TopLeft : Spot.BottomLeft) + third);
        if (!tip.Exists())
            return;

        tip.At(isHigh ? Spot.Top : Spot.Bottom, y: -TIP_DEPTH);
        tip.Transform.LocalScale = new Vector3(1f, isHigh ? -1f : 1f, 1f);
    }
}
