using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The clouds, half closed.</summary>
[Asset("widgetsTransition", Label = "Gallery")]
internal sealed class TransitionGallery : CanvasLayout<Animator>
{
    protected override void Build(Rect screen, Animator view)
    {
        screen.Fill().Background("sky");
        TransitionCanvas half = screen.Add(new TransitionCanvasLayout("island"));
        half.Show();
        Animator clouds = half.SceneObject.Get<Animator>()!;
        view.State("Shown", 0.46f).At(0.46f, () => clouds.Speed = 0f);
    }
}
