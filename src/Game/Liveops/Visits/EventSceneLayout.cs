namespace Kestrane.Ombrix;

/// <summary>
/// The scene of an event: a canvas, and the world that the canvas puts behind itself.
/// <c>[Asset("Minigame-Dice")] class DiceSceneLayout() : EventSceneLayout&lt;DiceCanvas&gt;(new DiceCanvasLayout());</c>
/// </summary>
/// <param name="forms">The classes that hold the world's meshes, which take longest to make.</param>
internal abstract class EventSceneLayout<T>(ILayout<T> canvas, params Type[] forms) : SceneLayout, IPrepared where T : EventCanvas
{
    /// <summary>The order below the game's popups and clouds.</summary>
    private const int ORDER = -1;

    public void Prepare()
    {
        foreach (Type type in forms)
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
    }

    protected override void Build(Scene scene) => scene.AddCanvas("Canvas", ORDER).Add(canvas);
}
