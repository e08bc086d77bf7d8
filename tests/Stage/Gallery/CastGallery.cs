/*
 * Shows nine animals in a scene of their own, so the canvas layout stays empty. CastPage loads the
 * scene, places each model, starts its habit and waits a moment. CastScene gives light and camera,
 * and Destroyed starts unloading the scene.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>All characters in rows, each with its typical movement.</summary>
[Asset("cast", Label = "Gallery")]
internal sealed class CastGallery : CanvasLayout<CastPage>
{
    protected override void Build(Rect root, CastPage view) { }
}

internal sealed class CastPage : Component, ITakesItsTime
{
    /// <summary>
    /// Each name ends an asset path under Characters, and its index decides its place; a tenth
    /// would land in a fourth row, at y -1.9.
    /// </summary>
    private static readonly string[] animals = ["Fox", "Bear", "Rabbit", "Panda", "Cat", "Raccoon", "Lion", "Pig", "Frog"];

    public async Task GetReady()
    {
        await Host.Scenes.Load("Cast");
        Scene scene = Host.Scenes.Loaded[^1];
        for (int i = 0; i < animals.Length; i++)
        {
            // The column sets x and yaw, the row sets y: Cat, at index 4, stands at x 0, y 1.9,
            // yaw 180.
            Transform place = scene.Add<Transform>().Standing(i % 3 * 1.2f - 1.2f, 1.9f * (2 - i / 3), 0f, yaw: 165f + i % 3 * 15f);
            ILayout<Character> model = (await Host.Assets.Load<ILayout<Character>>($"Characters/{animals[i]}"))!;
            Character character = place.Add(model);
            character.SceneObject.Get<Figure>()!.ShowHabit();
        }

        await Clock.Delay(0.4f);
    }

    public override void Destroyed()
    {
        base.Destroyed();
        Host.Scenes.Unload("Cast").Forget("Leaving the cast");
    }
}

[Asset("Cast")]
internal sealed class CastScene : SceneLayout
{
    protected override void Build(Scene scene)
    {
        scene.Add<Light>().Transform.Angles = new Vector3(46f, 30f, 0f);
        Camera camera = scene.Add<Camera>().Standing(0f, 2.6f, -10f);
        camera.FieldOfView = 40f;
        camera.Background = new Color(124, 203, 255);
    }
}
