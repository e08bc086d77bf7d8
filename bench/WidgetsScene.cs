using Kestrane.Ombrix;

namespace Kestrane.Bench;

/// <summary>An empty scene with everything that the game's views need.</summary>
[Asset("Widgets")]
internal sealed class WidgetsScene : SceneLayout
{
    protected override void Build(Scene scene)
    {
        scene.Add<Camera>("Camera").Background = new Color(46, 155, 230);
        scene.Add<WidgetFigures>();
    }
}
