namespace Kestrane.Ombrix;

/// <summary>Shows a camera's picture behind a page. It moves with the page, and pauses while the page is out of sight.</summary>
public sealed class PageCamera : Component
{
    /// <summary>The share from which the page counts as out of sight, as less than a pixel of it is visible.</summary>
    private const float OUT_OF_SIGHT = 0.999f;

    [SceneData] internal Rect page = null!;
    [SceneData] internal Camera camera = null!;

    public override void LateUpdate(float deltaTime)
    {
        Vector2 window = Host.App.WindowSize;
        float left = page.FromWindow(Vector2.Zero).X, right = page.FromWindow(window with { Y = 0f }).X;
        float shift = (page.Position.X - (left + right) / 2f) / page.Size.X;

        // The page covers everything behind it, which needn't be drawn.
        if (MathF.Abs(shift) < 1f - OUT_OF_SIGHT)
            shift = 0f;

        camera.IsEnabled = page.SceneObject.IsActiveInScene && MathF.Abs(shift) < OUT_OF_SIGHT;
        camera.ViewportMin = new Vector2(shift, 0f);
        camera.ViewportMax = new Vector2(shift + 1f, 1f);
    }
}
