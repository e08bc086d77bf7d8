namespace Kestrane.Ombrix;

/// <summary>Shows what its camera sees behind a page, slides with it, and rests while the page is out of sight.</summary>
public sealed class PageCamera : Component
{
    /// <summary>Less than a pixel of it is none.</summary>
    private const float OUT_OF_SIGHT = 0.999f;

    [SceneData] internal Rect page = null!;
    [SceneData] internal Camera camera = null!;

    public override void LateUpdate(float deltaTime)
    {
        Vector2 window = Host.App.WindowSize;
        float left = page.FromWindow(Vector2.Zero).X, right = page.FromWindow(window with { Y = 0f }).X;
        float shift = (page.Position.X - (left + right) / 2f) / page.Size.X;

        // Whatever lies behind needn't be drawn then.
        if (MathF.Abs(shift) < 1f - OUT_OF_SIGHT)
            shift = 0f;

        camera.IsEnabled = page.SceneObject.IsActiveInScene && MathF.Abs(shift) < OUT_OF_SIGHT;
        camera.ViewportMin = new Vector2(shift, 0f);
        camera.ViewportMax = new Vector2(shift + 1f, 1f);
    }
}
