namespace Kestrane.Ombrix;

/// <summary>Keeps a view as high as its content, up to a limit from which it scrolls.</summary>
internal sealed class GrowingView : Component
{
    [SceneData] internal ScrollView view = null!;
    [SceneData] internal float mostHeight;

    public override void LateUpdate(float deltaTime)
    {
        float height = MathF.Min(view.Content.Size.Y, mostHeight);
        if (view.Rect.Size.Y != height)
            view.Sized(view.Rect.Size.X, height);
    }
}
