namespace Kestrane.Ombrix;

/// <summary>Lets a bubble hang to the side on which there is room: by its left edge, its middle or its right one.</summary>
public sealed class StayOnScreen : Component
{
    private const int THIRDS = 3;

    [SceneData] internal Rect rect = null!;

    public override void Enabled()
    {
        base.Enabled();
        int third = Math.Clamp((int)(Transform.WindowPoint.X / Host.App.WindowSize.X * THIRDS), 0, THIRDS - 1);
        rect.At(Spot.BottomLeft + third);
    }
}
