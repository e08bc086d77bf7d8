namespace Kestrane.Engine;

/// <summary>Lets nothing through: as long as it fills the window, no camera draws the world behind it.</summary>
public sealed class Curtain : Component
{
    /// <summary>A smaller visible part of the world doesn't count.</summary>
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

            // Asked in every frame: a list of all corners would have to be made anew each time.
            Vector2 min = -Rect.Pivot * Rect.Size;
            Vector2 lower = Host.Canvases.ToWindow(Rect, Rect.ToWorld(new Vector3(min, 0f)));
            Vector2 upper = Host.Canvases.ToWindow(Rect, Rect.ToWorld(new Vector3(min + Rect.Size, 0f)));
            Vector2 window = Host.App.WindowSize;
            return lower.X <= PIXEL && lower.Y <= PIXEL && upper.X >= window.X - PIXEL && upper.Y >= window.Y - PIXEL;
        }
    }
}
