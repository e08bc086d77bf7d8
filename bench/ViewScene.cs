/*
 * Builds a scene with a camera and a meter, whose object also carries a viewer. The viewer loads
 * the view named in the options, waits until it is ready and has settled, and only then lets the
 * meter begin.
 */
using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Bench;

/// <summary>Shows a view as the gallery does, chosen by "board view=partnersLobby".</summary>
[Asset("View")]
internal sealed class ViewScene : SceneLayout
{
    private const float SECONDS_TO_SETTLE = 2f;

    protected override void Build(Scene scene)
    {
        scene.Add<Camera>("Camera").Background = new Color(46, 155, 230);
        scene.Add<Meter>().With<Viewer>();
    }

    private sealed class Viewer : Component
    {
        public override void Started() => Show(Meter.Options.GetText("view")!).Forget("Showing a view");

        private async Task Show(string name)
        {
            ILayout<Component> layout = await Host.Assets.Load<ILayout<Component>>(name) ?? throw new ArgumentException($"There is no view {name}");
            // Only views that take time to prepare are awaited; others go straight to the settling
            // pause.
            if (SceneObject.Scene.AddCanvas(name).Add(layout) is ITakesItsTime view)
                await view.GetReady();
            await Clock.Delay(SECONDS_TO_SETTLE);
            SceneObject.Get<Meter>()!.Begin();
        }
    }
}
