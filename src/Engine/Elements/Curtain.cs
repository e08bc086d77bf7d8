namespace Kestrane.Engine;

/// <summary>Lets nothing through: as long as it fills the window, no camera draws the world behind it.</summary>
public sealed class Curtain : Component
{
    /// <summary>Less of the world than this is none.</summary>
    private const float PIXEL = 1f;

    internal bool IsClosed
    {
        get
        {
            for (Transform? at = Transform; at is Rect; at = at.Parent)
            {
                if (at.SceneObject.Get<CanvasGroup>() is { IsEnabled: true, Alpha: < 1f })
                    return false;
            }

            Vector2 lower = Host.Canvases.ToWindow(Rect, Rect.Corners[0]), upper = Host.Canvases.ToWindow(Rect, Rect.Corners[2]);
            Vector2 window = Host.App.WindowSize;
            return lower.X <= PIXEL && lower.Y <= PIXEL && upper.X >= window.X - PIXEL && upper.Y >= window.Y - PIXEL;
        }
    }
}
